import { createPinia, setActivePinia } from 'pinia'
import { persistence } from './persistence'

/** The app's Pinia. It is made active here, so that modules outside of components can use the stores as well. */
export const pinia = createPinia()
pinia.use(persistence)
setActivePinia(pinia)
