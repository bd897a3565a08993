import { setTabBarNumber } from '@/store/tabbar'
import { downLoadFile } from './downloads'
import { contentWrap, getIntDec, getOpacityColor, timeago } from './formats'
import { checkJobPermissions } from './job-side'
import { getImgUrl, gotoBack, gotoHome, gotoLink, urlParse } from './links'
import { toast } from './notices'
import { chooseLocation, getNowPosition, openMap } from './place'
import { callScan } from './scanning'
import { appletLogin, checkisLogin, exitLogin, getUserInfo, logout, setuserInfo } from './session'
import { chooseImgUpload, chooseMoreImgUpload } from './uploads'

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
  checkJobPermissions,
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
  downLoadFile,
}
