import { agreement, baseConfig, getConfig, loginConfig } from '@/api/config'
import { shaped } from '@/domain/record'
import { DAY, now } from '~/clock'
import { answers } from '~/core'
import { qrcode } from '~/outside/qrcode'
import { videoKey, videoTicket } from '~/outside/videos'
import { table } from '~/seed'
import { regionsBelow } from './regions'
import { section, setting, settingsOf } from './settings'

/** What a user accepts by signing in. */
const footer = table('agreements', agreement).filter(({ id }) => id === 1 || id === 3)
const plugin = Object.fromEntries(settingsOf('plugin').map(({ iden, value }) => [iden, { is_open: Number(value) }]))

/** Where the enterprise messenger's pages lead. */
const codes = (origin: string) =>
  Object.fromEntries(['qw_nav_ewm', 'qw_order_ewm', 'qw_rider_ewm'].map((name) => [name, qrcode(origin)]))

export default answers(getConfig, {
  getIden: ({ iden }) => setting(iden),
  getConfigInfo: ({ cate }) => settingsOf(cate),
  getAddressList: ({ pid }) => regionsBelow(pid),
  getLoginConfig: () => shaped({ ...section('login'), footer }, loginConfig),
  getBannerConfig: () => ['home/plants.webp', 'home/clean.webp'].map((piclink) => ({ piclink })),
  getAppDownConfig: () => ({
    iphoneapp: 'https://app.tavrin.example/ios',
    droidapp: 'https://app.tavrin.example/android.apk',
    update_time: now() - 3 * DAY,
  }),
  getBaseConfig: (_, { origin }) => ({
    ...shaped(
      { shop: { ...section('shop'), wx_mobile_web: origin }, sms: section('sms'), qw: codes(origin), footer },
      baseConfig,
    ),
    plugin,
  }),
  getAliyunVideoToken: ({ fileName }) => videoTicket(fileName),
  getAliyunVideoRefresh: () => ({ UploadAuth: videoKey() }),
  getAppletShortLink: () => '',
  getAppletViewConfig: () => '',
  getAppletViewSms: () => '',
  getWxSdkSign: () => ({}),
})
