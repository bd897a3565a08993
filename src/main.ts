import { createApp } from 'vue'
import { connect } from '@/api/request'
import { start, top } from '@/engine'
import App from './App.vue'
import { $configInfo } from './config'
import { loadPage } from './pages'
import { routes } from './routes'
import { store } from './store'
import './styles/main.css'

connect({
  baseUrl: $configInfo.production.baseUrl,
  signFrame: '|',
  user: () => store.userInfo,
  extra: () => ({}),
  wait: (work) => top()?.wait(work) ?? work,
  answered: () => undefined,
})
const engine = start({ routes, load: loadPage, home: '/pages/home/index/index' })
createApp(App, { engine }).mount('#app')
void engine.first()
if (import.meta.env.MODE !== 'production') void import('./dev')
