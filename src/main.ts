import { createApp, watchEffect } from 'vue'
import { connect } from '@/api/request'
import { toast } from '@/common/notices'
import { start, top } from '@/engine'
import App from './App.vue'
import { $configInfo } from './config'
import { loadPage } from './pages'
import FailedPage from './pages/failed.vue'
import { routes } from './routes'
import { serviceRegion, setTheme, store } from './store'
import './styles/main.css'

connect({
  baseUrl: $configInfo.production.baseUrl,
  signFrame: '|',
  user: () => store.userInfo,
  extra: serviceRegion,
  wait: (work) => top()?.wait(work) ?? work,
  answered: () => undefined,
})
watchEffect(() => setTheme(store.baseColor))
const dev = __DEV_PAGES__ ? await import('./dev') : undefined
const engine = start({
  routes: { ...routes, ...dev?.devRoutes },
  load: (path) => (dev && path.startsWith('/dev/') ? dev.loadDevPage(path) : loadPage(path)),
  home: '/pages/home/index/index',
  failed: () => toast('加载失败，请检查网络后重试'),
  failure: FailedPage,
})
createApp(App, { engine }).mount('#app')
void engine.first()
