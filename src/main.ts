import './styles/base.css'
import { createApp } from 'vue'
import App from './App.vue'
import { startApp } from './platform/app'

createApp(App).mount('#app')
void startApp({ launch() {}, show() {}, hide() {} })
