import './styles/base.css'
import { createApp } from 'vue'
import App from './App.vue'
import { launch, show } from './launch'
import { startApp } from './platform/app'
import { pinia } from './store/pinia'
import { requestSession } from './store/requestSession'
import { trackRequests } from './utils/appRequest'
import { connectSession } from './utils/appRequest/session'
import { BP } from './utils/report'

connectSession(requestSession)
trackRequests(BP)
createApp(App).use(pinia).mount('#app')
void startApp({ launch, show, hide() {} })
