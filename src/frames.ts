/** What index.html shows until the app is there. Drawn by the app's own parts while it is built. */
import { type Component, createSSRApp, h } from 'vue'
import { renderToString } from 'vue/server-renderer'
import TabBar from './common/start/tab-bar.vue'
import HomeSkeleton from './components/decorated/home/home-skeleton.vue'
import { $configInfo, home } from './config'
import { parse } from './engine/address'
import { pageKey } from './engine/hooks'
import { Page } from './engine/page'
import opening from './pages/opening.vue'

const draw = (content: Component, below?: Component) =>
  renderToString(
    createSSRApp(() =>
      h('section', { id: 'frame', class: 'page' }, [
        h('div', { class: 'page-content late' }, [h(content)]),
        below && h(below),
      ]),
    ).provide(pageKey, new Page(parse('/'), { title: '' }, opening, false)),
  )

export const { scriptHosts, tabbarList } = $configInfo
export const frames = async () => ({
  home: await draw(HomeSkeleton, () => h(TabBar, { path: home })),
  page: await draw(opening),
})
