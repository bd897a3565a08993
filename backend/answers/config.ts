import { appDownInfo, baseConfig, getConfig, loginConfig } from '@/api/config'
import { empty } from '@/domain/record'
import { answers, refuse } from '../core'
import { videoKey, videoTicket } from '../videos'

const later = () => refuse('演示后端还不会这个')

answers(getConfig, {
  getIden: () => '',
  getConfigInfo: () => [],
  getAddressList: () => [],
  getLoginConfig: () => empty(loginConfig),
  getBannerConfig: () => [],
  getAppDownConfig: () => appDownInfo,
  getBaseConfig: () => ({ ...empty(baseConfig), plugin: {} }),
  getAliyunVideoToken: ({ fileName }) => videoTicket(fileName),
  getAliyunVideoRefresh: () => ({ UploadAuth: videoKey() }),
  getAppletShortLink: later,
  getAppletViewConfig: later,
  getAppletViewSms: later,
  getWxSdkSign: later,
})
