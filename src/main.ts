import { createApp } from 'vue'
import { connect } from '@/api/request'
import { start, top } from '@/engine'
import App from './App.vue'
import { CONSENT, consentMissing } from './common/consent'
import { guard } from './common/guard'
import { answered } from './common/replies'
import { begin } from './common/start'
import { $configInfo } from './config'
import { loadPage } from './pages'
import { routes } from './routes'
import { serviceRegion, store } from './store'
import './styles/main.css'

connect({
  baseUrl: $configInfo.production.baseUrl,
  signFrame: '|',
  user: () => store.userInfo,
  extra: serviceRegion,
  wait: (work) => top()?.wait(work) ?? work,
  answered,
})
const dev = __DEV_PAGES__ ? await import('./dev') : undefined
const engine = start({
  routes: { ...routes, [CONSENT]: { title: '' }, ...dev?.devRoutes },
  load: (path) => (dev && path.startsWith('/dev/') ? dev.loadDevPage(path) : loadPage(path)),
  home: '/pages/home/index/index',
  guard,
})
createApp(App, { engine }).mount('#app')
void engine.first()
if (!consentMissing()) begin()
