import type { Path } from '@/engine'

/** What a page needs in its query to show something of the demo world; pages not named here open without one. */
export const samples: Partial<Record<Path, string>> = {
  '/pages/news/newsdetail/newsdetail': '?id=1',
  '/pages/news/newsinfo/newsinfo': '?id=2',
  '/pages/news/protocol/protocol': '?id=1',
  '/pages/setting/addressform/addressform': '?id=1',
  '/pages/shop/activity_list/activity_list': '?types=4',
  '/pages/shop/activity_list/activity_list_dz': '?types=2',
  '/pages/shop/shopdetail/shopdetail': '?id=2031',
  '/pages/shop/shopevaluate/shopevaluate': '?id=2031',
  '/pages/shop/supplier/supplier': '?id=1',
  '/pages/sub/theme/theme': '?iden=weekend',
}
