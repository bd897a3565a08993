import { reactive } from 'vue'
import { $configInfo } from '@/config'

const PATHS = { shopcard: '/pages/home/shopcard/shopcard', notice: '/pages/home/notice/notice' }

/** The tab bar under the tab pages: whether it shows, and the badge text of each tab by its path. */
export const tabBar = reactive({ shown: true, badges: {} as Record<string, string> })

/** Puts a number on a tab's icon; 0 takes it away. */
export function setTabBarNumber(count: number, kind: keyof typeof PATHS) {
  const path = PATHS[kind]
  if (!$configInfo.tabbarList.includes(path)) return
  tabBar.badges[path] = count > 99 ? '99+' : count > 0 ? String(count) : ''
}
