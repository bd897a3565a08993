import { getDrag } from '@/api/drag'
import { getPage } from '@/api/page'
import type { Reply } from '@/api/request'
import { getUser } from '@/api/user'
import type { Id } from '@/domain/record'
import { usePage } from '@/engine'
import { configured, store } from '@/store'

interface Seen {
  id: Id
  title: string
  piclink: string
}
/** How the merchant's own tracking is told of a view. */
interface Tracking {
  begin(tshare: string): Promise<Reply<number>>
  goesOn(tshare: string): unknown
}

/**
 * Keeps what a signed-in user looks at in the history, and tells whoever shared the page how long the user stays. Call
 * what it gives each time the thing has been loaded: only somebody else begins a new view. All of it ends with the page
 * and rests while that is covered.
 */
export function useViews(types: '资讯' | '商品' | '商家店铺') {
  const page = usePage()
  const { tshare = '' } = page.query
  let stops: (() => void)[] = []
  let viewer = ''

  return async ({ id, title, piclink }: Seen, tracking?: Tracking) => {
    const { uid } = store.userInfo
    if (viewer === uid) return
    viewer = uid
    for (const stop of stops) stop()
    const mine: (() => void)[] = []
    stops = mine
    /** Nothing goes on for a view that another has followed. */
    const later = (run: () => void, ms: number, again = false) =>
      mine === stops && mine.push(page.timer(run, ms, again))

    const track = async ({ begin, goesOn }: Tracking) => {
      await configured() // the link may have started the app
      if (store.pluginInfo.zyfh !== 1) return
      const begun = await begin(tshare)
      if (begun.code === 200 && begun.result) later(() => goesOn(tshare), 10_000, true)
    }

    if (!store.isLogin) return
    void getUser.addUserFootPrint.quietly({ title, piclink, types, pid: id })
    if (tshare === store.userInfo.username) return
    if (tshare && tracking) void track(tracking)
    const begun = await getPage.getBrowseRecordsIndex.quietly({
      pid: id,
      tshare,
      types: types === '商品' ? '产品' : types,
    })
    const stay = async () => {
      const counted = await getPage.getBrowseRecordsViewTime.quietly({ id: begun.result as number })
      if (counted.code === 200 && counted.result === 1) later(stay, 5000)
    }
    if (begun.code === 200 && begun.result > 0) later(stay, 5000)
  }
}

/** For articles; products have more to tell. */
export const newsTracking = (nid: Id): Tracking => ({
  begin: (tshare) => getDrag.submitNewsDragAdd({ nid, tshare }),
  goesOn: (tshare) => getDrag.submitNewsDragKeep({ nid, tshare }),
})
