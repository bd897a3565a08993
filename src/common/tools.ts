import { setTabBarNumber } from '@/store/tabbar'
import { contentWrap, getIntDec, getOpacityColor, timeago } from './formats'
import { getImgUrl, gotoBack, gotoHome, gotoLink, urlParse } from './links'
import { copy } from './phone/copying'
import { downLoadFile } from './phone/downloads'
import { chooseLocation, getNowPosition, openMap } from './phone/position'
import { callScan } from './phone/scanning'
import { chooseImgUpload, chooseMoreImgUpload } from './phone/uploads'
import { toast } from './popups/toasts'
import { appletLogin, checkisLogin, exitLogin, getUserInfo, logout, setuserInfo } from './session/session'

/** The small shared operations that nearly every page uses. Each is at home in the file that does its work. */
export const $t = {
  toast,
  getImgUrl,
  urlParse,
  gotoLink,
  gotoBack,
  gotoHome,
  setTabBarNumber,
  checkisLogin,
  setuserInfo,
  getUserInfo,
  logout,
  exitLogin,
  appletLogin,
  /** Only recruitment asks: the app starts without it. */
  checkJobPermissions: async (side: 1 | 2) => (await import('./job/job-side')).checkJobPermissions(side),
  chooseImgUpload,
  chooseMoreImgUpload,
  callScan,
  chooseLocation,
  getNowPosition,
  openMap,
  timeago,
  getIntDec,
  getOpacityColor,
  contentWrap,
  copy,
  downLoadFile,
}
