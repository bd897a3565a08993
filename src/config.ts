const env = import.meta.env

declare global {
  /** What tests of the phone app set: its pages lie on the phone, the server is elsewhere. */
  var trial: { server: string; push?: boolean } | undefined
}
const tried = env && __DEV_PAGES__ ? globalThis.trial : undefined

/** What index.html itself needs to know, before the app is there. */
export const baseUrl: string = tried?.server || (env?.VITE_BASE_URL ?? '/api')
/** Stands around the text that is signed in every request; the backend knows it too. */
export const signFrame = env?.VITE_SIGN_FRAME ?? '|'
export const home = '/pages/home/index/index'

const host = baseUrl.startsWith('http') ? new URL(baseUrl).origin : ''
/** A file of the server by the path that the server gives: the phone app has to name its host. */
export const atServer = (path: string) => (path.startsWith('/api/') ? host + path : path)
/** Stored files are named with or without their folder. */
export const fileUrl = (path: string) => atServer(/data|img|api|http/.test(path) ? path : `/api/${path}`)

/** What is built into the app. Hosts, keys and pictures are settings of the deployment; the values here are for development. */
export const $configInfo = {
  name: 'Tavrin',
  version: '1.1.1',
  production: { baseUrl },
  /** The tab pages, in tab order. */
  tabbarList: [home, '/pages/home/shopcard/shopcard', '/pages/home/notice/notice', '/pages/home/userinfo/userinfo'],
  signFrame,
  /** Passwords leave the phone encrypted with this key; only the backend has its counterpart. */
  publicKey:
    env?.VITE_RSA_KEY ??
    '-----BEGIN PUBLIC KEY-----MIGfMA0GCSqGSIb3DQEBAQUAA4GNADCBiQKBgQDe//Hi7DeG0DOw7ULHfxbiKz0LYQTeXRI6byKDH/9DayCkRFwHvntCAj+1JaP+PgbeI1CfzRYOO02rTyizsJObojwJXBQ85AL3lbvCMgqBcTjGt6P0zFwj2HKZslyFhgweZ//RbVruBN4Xn+zD/EuP3yZW0gzin2BrD4qE2EweZQIDAQAB-----END PUBLIC KEY-----',
  /** Shown where the server names no picture. */
  defaultPicture: env?.VITE_DEFAULT_PICTURE ?? '/api/img/default.webp',
  maleDefaultAvatar: env?.VITE_MALE_AVATAR ?? '/api/img/avatar/male.webp',
  femaleDefaultAvatar: env?.VITE_FEMALE_AVATAR ?? '/api/img/avatar/female.webp',
  /** Move over the welcome to the login. */
  loginPictures: (env?.VITE_LOGIN_PICTURES ?? 'article/24.webp,article/27.webp,article/5.webp').split(','),
  /** Lets visitors look around as this user; by default there is none. */
  demonstrationAccount: { username: env?.VITE_DEMO_USER ?? '', password: env?.VITE_DEMO_PASSWORD ?? '' },
  customerServiceAvatar: env?.VITE_SERVICE_AVATAR ?? '/api/img/avatar/service.webp',
  groupDefaultAvatar: env?.VITE_GROUP_AVATAR ?? '/api/img/avatar/group.webp',
  /** Of the notices about registration, orders, reviews and funds, where the server sends none. */
  noticePictures: (env?.VITE_NOTICE_PICTURES ?? 'notice/1.webp,notice/2.webp,notice/3.webp,notice/4.webp').split(','),
  /** Stand above the trainings for jobs, the application for work and the invitation to suppliers. */
  trainingPicture: env?.VITE_TRAINING_PICTURE ?? 'job/slide-learn.webp',
  workPicture: env?.VITE_WORK_PICTURE ?? 'page/work.webp',
  supplyPicture: env?.VITE_SUPPLY_PICTURE ?? 'page/supply.webp',
  /** The operator's certificates: business, food, copyright, and the one that needs no name. */
  certificatePictures: (
    env?.VITE_CERTIFICATE_PICTURES ?? 'paper/licence.webp,paper/food.webp,paper/copyright.webp,paper/network.webp'
  ).split(','),
  imOpen: true,
  autoImLogin: true,
  /** Pages that need the messaging service. */
  autoImLoginPath: [
    '/pages/chat/chat_page/chat_page',
    '/pages/chat/customer_service/customer_service',
    '/pages/live/live_pull/live_pull',
    '/pages/live/live_push/live_push',
    '/pages/live/live_obs/live_obs',
    '/pages/chat/wechat/index',
    '/pages/chat/wechat/buddy',
    '/pages/chat/wechat/usercard',
    '/pages/chat/wechat/groupcard',
    '/pages/chat/wechat/chatinfo',
    '/pages/chat/wechat/member',
    '/pages/chat/wechat/choosefriend',
    '/pages/chat/message_assistant/compose_message',
    '/pages/chat/message_assistant/new_send',
  ],
  pushOpen: !!tried?.push,
  /** Rings for merchants; the app has a sound of its own. */
  newOrderSound: env?.VITE_NEW_ORDER_SOUND ?? '',
  /** The streets under maps; without a key they have a plain ground. */
  gaoDeKey: env?.VITE_GAODE_KEY ?? '',
  gaoDeAes: env?.VITE_GAODE_AES ?? '',
  mapScript: env?.VITE_MAP_SCRIPT ?? 'https://webapi.amap.com/maps',
  /** Whose scripts run beside the app's own; index.html lets in no others. The map's loads more from its neighbours. */
  scriptHosts: env?.VITE_SCRIPT_HOSTS ?? 'https://*.amap.com https://wwcdn.weixin.qq.com',
  tencentMaPKey: env?.VITE_TENCENT_MAP_KEY ?? '',
  /** Where that key's web services answer: addresses of positions, places. */
  mapServices: env?.VITE_MAP_SERVICES ?? baseUrl,
  /** Shows a place outside the app, with the way there. */
  mapPage: env?.VITE_MAP_PAGE ?? 'https://apis.map.qq.com/uri/v1/marker',
  /** Shows a contact in the messenger's app; the encoded link to that person follows. Without it the link opens here. */
  messengerProfile: env?.VITE_MESSENGER_PROFILE ?? '',
  /** The enterprise messenger, in whose side bar staff use the app. */
  work: {
    /** Through it pages speak with the messenger. */
    script: env?.VITE_WORK_SCRIPT ?? 'https://wwcdn.weixin.qq.com/node/open/js/wecom-jssdk-2.0.2.js',
    /** Whose chat counts as open where the messenger can't be asked. */
    contact: env?.VITE_WORK_CONTACT ?? '',
    /** Products and coupons are sent as cards of this mini-program; without one as links to their pages. */
    miniProgram: env?.VITE_WORK_MINI_PROGRAM ?? '',
  },
  /** Shows documents as web pages. */
  documentPreview: env?.VITE_DOCUMENT_PREVIEW ?? baseUrl,
  /** Stands for a coupon that has no picture, and on the card with which one is given. */
  couponPicture: env?.VITE_COUPON_PICTURE ?? '/api/level/ticket.webp',
  /** Functions that run beside the carrier's one-tap sign-in. */
  cloudFunctions: env?.VITE_CLOUD_FUNCTIONS ?? `${baseUrl}/cloud`,
  /** The streaming network; its keys sign the addresses under which streams are sent and watched. */
  stream: {
    pushHost: env?.VITE_PUSH_HOST ?? 'push.localhost',
    playHost: env?.VITE_PLAY_HOST ?? '',
    pushKey: env?.VITE_PUSH_KEY ?? 'demopush01',
    playKey: env?.VITE_PLAY_KEY ?? 'demoplay01',
  },
}
