import { createPinia, setActivePinia } from 'pinia'
import { persistence } from './persistence'

/** The one store of the app, which modules that are no components use as well. */
export const pinia = createPinia()
pinia.use(persistence)
setActivePinia(pinia)
