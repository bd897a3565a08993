import { createApp, watch } from 'vue'
import { connect } from '@/api/request'
import { type Options, start, top } from '@/engine'
import App from './App.vue'
import { HOME } from './common/links'
import { CONSENT, consentMissing } from './common/session/consent'
import { guard } from './common/session/guard'
import { answered } from './common/session/replies'
import { fetchFront } from './common/start/front'
import { handOver } from './common/start/hand-over'
import { begin, splash } from './common/start/start'
import { $configInfo } from './config'
import * as dev from './dev'
import { after } from './domain/after'
import { fetchAhead, loadPage, notLoaded } from './pages'
import failure from './pages/failure.vue'
import opening from './pages/opening.vue'
import { shell } from './platform/shell'
import { routes } from './routes'
import { serviceRegion, store } from './store'
import './styles/main.css'

connect({
  baseUrl: $configInfo.production.baseUrl,
  signFrame: $configInfo.signFrame,
  user: () => store.userInfo,
  extra: serviceRegion,
  page: top,
  answered,
})
const options: Options = {
  routes: { ...routes, [CONSENT]: { title: '' } },
  load: loadPage,
  home: HOME,
  guard,
  failed: notLoaded,
  failure,
  opening,
}
const engine = start(__DEV_PAGES__ ? dev.extended(options) : options)
if (shell) void import('./common/start/in-shell').then(({ obeyKeys }) => obeyKeys(engine))
if (!consentMissing()) fetchFront()
const app = createApp(App, { engine })
app.config.errorHandler = reportError // a fault in one page is told, and stops no other
// until there is something to draw, index.html shows the app
watch(
  () => engine.pages.length > 0 || splash.value,
  () => app.mount('#app'),
  { once: true, flush: 'sync' },
)
// in steps: what is tapped meanwhile waits for one of them, not for all
if (!consentMissing()) void after(0).then(begin)
void after(0)
  .then(engine.first)
  .then(handOver)
  .then(() => fetchAhead(engine.fetchCode))
