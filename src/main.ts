import './styles/base.css'
import { createApp } from 'vue'
import App from './App.vue'
import { launch, show } from './launch'
import { startApp } from './platform/app'
import { pinia } from './store/pinia'
import { connectStores } from './store/connect'
import { trackRequests } from './utils/appRequest'
import { BP } from './utils/report'

connectStores()
trackRequests(BP)
const app = createApp(App)
// an error leaves out the block that made it and not the page, during development too
app.config.errorHandler = error => console.error(error)
app.use(pinia).mount('#app')
void startApp({ launch, show, hide() {} })
