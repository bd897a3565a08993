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
const dev = __DEV_PAGES__ ? await import('./dev') : undefined
const engine = start({
  routes: { ...routes, ...dev?.devRoutes },
  load: (path) => (dev && path.startsWith('/dev/') ? dev.loadDevPage(path) : loadPage(path)),
  home: '/pages/home/index/index',
})
createApp(App, { engine }).mount('#app')
void engine.first()
