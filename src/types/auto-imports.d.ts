// written by scripts/names.mjs
import type { UnwrapRef } from 'vue'

declare global {
  const computed: typeof import('vue').computed
  const nextTick: typeof import('vue').nextTick
  const reactive: typeof import('vue').reactive
  const ref: typeof import('vue').ref
  const shallowRef: typeof import('vue').shallowRef
  const useTemplateRef: typeof import('vue').useTemplateRef
  const watch: typeof import('vue').watch
  const watchEffect: typeof import('vue').watchEffect
  const ask: typeof import('@/engine').ask
  const emit: typeof import('@/engine').emit
  const onBackPressed: typeof import('@/engine').onBackPressed
  const onEvent: typeof import('@/engine').onEvent
  const onHide: typeof import('@/engine').onHide
  const onPageScroll: typeof import('@/engine').onPageScroll
  const onReachBottom: typeof import('@/engine').onReachBottom
  const onReady: typeof import('@/engine').onReady
  const onReturn: typeof import('@/engine').onReturn
  const onShow: typeof import('@/engine').onShow
  const onUnload: typeof import('@/engine').onUnload
  const perPage: typeof import('@/engine').perPage
  const push: typeof import('@/engine').push
  const pushTab: typeof import('@/engine').pushTab
  const replace: typeof import('@/engine').replace
  const replaceAll: typeof import('@/engine').replaceAll
  const useInterval: typeof import('@/engine').useInterval
  const usePage: typeof import('@/engine').usePage
  const useQuery: typeof import('@/engine').useQuery
  const useTimeout: typeof import('@/engine').useTimeout
  const $t: typeof import('@/common').$t
  const confirm: typeof import('@/common').confirm
  const loading: typeof import('@/common').loading
  const pickOne: typeof import('@/common').pickOne
  const preview: typeof import('@/common').preview
  const show: typeof import('@/common').show
  const useChoice: typeof import('@/common').useChoice
  const usePagedList: typeof import('@/common').usePagedList
  const useRecord: typeof import('@/common').useRecord
  const useSubmit: typeof import('@/common').useSubmit
  const $imSdk: typeof import('@/common/chat/im').$imSdk
  const ensureImReady: typeof import('@/common/chat/im').ensureImReady
  const $api: typeof import('@/api')
  const $uStore: typeof import('@/store').$uStore
  const store: typeof import('@/store').store
}
declare module 'vue' {
  interface ComponentCustomProperties {
    readonly computed: UnwrapRef<typeof import('vue').computed>
    readonly nextTick: UnwrapRef<typeof import('vue').nextTick>
    readonly reactive: UnwrapRef<typeof import('vue').reactive>
    readonly ref: UnwrapRef<typeof import('vue').ref>
    readonly shallowRef: UnwrapRef<typeof import('vue').shallowRef>
    readonly useTemplateRef: UnwrapRef<typeof import('vue').useTemplateRef>
    readonly watch: UnwrapRef<typeof import('vue').watch>
    readonly watchEffect: UnwrapRef<typeof import('vue').watchEffect>
    readonly ask: UnwrapRef<typeof import('@/engine').ask>
    readonly emit: UnwrapRef<typeof import('@/engine').emit>
    readonly onBackPressed: UnwrapRef<typeof import('@/engine').onBackPressed>
    readonly onEvent: UnwrapRef<typeof import('@/engine').onEvent>
    readonly onHide: UnwrapRef<typeof import('@/engine').onHide>
    readonly onPageScroll: UnwrapRef<typeof import('@/engine').onPageScroll>
    readonly onReachBottom: UnwrapRef<typeof import('@/engine').onReachBottom>
    readonly onReady: UnwrapRef<typeof import('@/engine').onReady>
    readonly onReturn: UnwrapRef<typeof import('@/engine').onReturn>
    readonly onShow: UnwrapRef<typeof import('@/engine').onShow>
    readonly onUnload: UnwrapRef<typeof import('@/engine').onUnload>
    readonly perPage: UnwrapRef<typeof import('@/engine').perPage>
    readonly push: UnwrapRef<typeof import('@/engine').push>
    readonly pushTab: UnwrapRef<typeof import('@/engine').pushTab>
    readonly replace: UnwrapRef<typeof import('@/engine').replace>
    readonly replaceAll: UnwrapRef<typeof import('@/engine').replaceAll>
    readonly useInterval: UnwrapRef<typeof import('@/engine').useInterval>
    readonly usePage: UnwrapRef<typeof import('@/engine').usePage>
    readonly useQuery: UnwrapRef<typeof import('@/engine').useQuery>
    readonly useTimeout: UnwrapRef<typeof import('@/engine').useTimeout>
    readonly $t: UnwrapRef<typeof import('@/common').$t>
    readonly confirm: UnwrapRef<typeof import('@/common').confirm>
    readonly loading: UnwrapRef<typeof import('@/common').loading>
    readonly pickOne: UnwrapRef<typeof import('@/common').pickOne>
    readonly preview: UnwrapRef<typeof import('@/common').preview>
    readonly show: UnwrapRef<typeof import('@/common').show>
    readonly useChoice: UnwrapRef<typeof import('@/common').useChoice>
    readonly usePagedList: UnwrapRef<typeof import('@/common').usePagedList>
    readonly useRecord: UnwrapRef<typeof import('@/common').useRecord>
    readonly useSubmit: UnwrapRef<typeof import('@/common').useSubmit>
    readonly $imSdk: UnwrapRef<typeof import('@/common/chat/im').$imSdk>
    readonly ensureImReady: UnwrapRef<typeof import('@/common/chat/im').ensureImReady>
    readonly $api: UnwrapRef<typeof import('@/api')>
    readonly $uStore: UnwrapRef<typeof import('@/store').$uStore>
    readonly store: UnwrapRef<typeof import('@/store').store>
  }
  interface GlobalComponents {
    CartLine: typeof import('../../src/components/cart/cart-line.vue')['default']
    ShoppingCart: typeof import('../../src/components/cart/shopping-cart.vue')['default']
    BlockHead: typeof import('../../src/components/decorated/block-head.vue')['default']
    IndexDoctor: typeof import('../../src/components/decorated/index-doctor.vue')['default']
    IndexMenu: typeof import('../../src/components/decorated/index-menu.vue')['default']
    IndexModuleBanner: typeof import('../../src/components/decorated/index-module-banner.vue')['default']
    IndexModuleText: typeof import('../../src/components/decorated/index-module-text.vue')['default']
    IndexModuleWechat: typeof import('../../src/components/decorated/index-module-wechat.vue')['default']
    IndexNews: typeof import('../../src/components/decorated/index-news.vue')['default']
    IndexProduct: typeof import('../../src/components/decorated/index-product.vue')['default']
    ModuleList: typeof import('../../src/components/decorated/module-list.vue')['default']
    ProductBig: typeof import('../../src/components/decorated/product-big.vue')['default']
    SearchEntry: typeof import('../../src/components/decorated/search-entry.vue')['default']
    SlideShow: typeof import('../../src/components/decorated/slide-show.vue')['default']
    ThemeActivity: typeof import('../../src/components/decorated/theme-activity.vue')['default']
    ThemeSelectAddress: typeof import('../../src/components/decorated/theme-select-address.vue')['default']
    ThemeSupplier: typeof import('../../src/components/decorated/theme-supplier.vue')['default']
    ThemeText: typeof import('../../src/components/decorated/theme-text.vue')['default']
    ThemeTop: typeof import('../../src/components/decorated/theme-top.vue')['default']
    ThemedPage: typeof import('../../src/components/decorated/themed-page.vue')['default']
    CodeButton: typeof import('../../src/components/form/code-button.vue')['default']
    FieldBox: typeof import('../../src/components/form/field-box.vue')['default']
    FormArea: typeof import('../../src/components/form/form-area.vue')['default']
    FormCard: typeof import('../../src/components/form/form-card.vue')['default']
    FormChoice: typeof import('../../src/components/form/form-choice.vue')['default']
    FormPictures: typeof import('../../src/components/form/form-pictures.vue')['default']
    FormRegion: typeof import('../../src/components/form/form-region.vue')['default']
    FormRow: typeof import('../../src/components/form/form-row.vue')['default']
    FormSubmit: typeof import('../../src/components/form/form-submit.vue')['default']
    FormSwitch: typeof import('../../src/components/form/form-switch.vue')['default']
    FormText: typeof import('../../src/components/form/form-text.vue')['default']
    FormTime: typeof import('../../src/components/form/form-time.vue')['default']
    IdCardBox: typeof import('../../src/components/form/id-card-box.vue')['default']
    PictureBox: typeof import('../../src/components/form/picture-box.vue')['default']
    TextInput: typeof import('../../src/components/form/text-input.vue')['default']
    UploadVeil: typeof import('../../src/components/form/upload-veil.vue')['default']
    ClLoading: typeof import('../../src/components/frame/cl-loading.vue')['default']
    ClNavbar: typeof import('../../src/components/frame/cl-navbar.vue')['default']
    CustomRefresher: typeof import('../../src/components/frame/custom-refresher.vue')['default']
    LoadingBalls: typeof import('../../src/components/frame/loading-balls.vue')['default']
    PageFrame: typeof import('../../src/components/frame/page-frame.vue')['default']
    FilterTabs: typeof import('../../src/components/list/filter-tabs.vue')['default']
    NearColumns: typeof import('../../src/components/list/near-columns.vue')['default']
    PagedList: typeof import('../../src/components/list/paged-list.vue')['default']
    SearchField: typeof import('../../src/components/list/search-field.vue')['default']
    SearchLink: typeof import('../../src/components/list/search-link.vue')['default']
    SideTabs: typeof import('../../src/components/list/side-tabs.vue')['default']
    WaterColumns: typeof import('../../src/components/list/water-columns.vue')['default']
    AppletLogin: typeof import('../../src/components/login/applet-login.vue')['default']
    ProfileFields: typeof import('../../src/components/login/profile-fields.vue')['default']
    NewsFigures: typeof import('../../src/components/news/news-figures.vue')['default']
    NewsItem: typeof import('../../src/components/news/news-item.vue')['default']
    NewsRecommend: typeof import('../../src/components/news/news-recommend.vue')['default']
    FanGroup: typeof import('../../src/components/pay/fan-group.vue')['default']
    PayChannels: typeof import('../../src/components/pay/pay-channels.vue')['default']
    PayPassword: typeof import('../../src/components/pay/pay-password.vue')['default']
    PayResult: typeof import('../../src/components/pay/pay-result.vue')['default']
    PromisedCoupon: typeof import('../../src/components/pay/promised-coupon.vue')['default']
    VoucherSheet: typeof import('../../src/components/pay/voucher-sheet.vue')['default']
    CartControl: typeof import('../../src/components/product/cart-control.vue')['default']
    ProductActivity: typeof import('../../src/components/product/product-activity.vue')['default']
    ProductItemLine: typeof import('../../src/components/product/product-item-line.vue')['default']
    ProductItemVerticalWater: typeof import('../../src/components/product/product-item-vertical-water.vue')['default']
    ProductLabel: typeof import('../../src/components/product/product-label.vue')['default']
    ProductLine: typeof import('../../src/components/product/product-line.vue')['default']
    ProductShoplist: typeof import('../../src/components/product/product-shoplist.vue')['default']
    ProductWaterAd: typeof import('../../src/components/product/product-water-ad.vue')['default']
    ProductWater: typeof import('../../src/components/product/product-water.vue')['default']
    ShopdetailRecommend: typeof import('../../src/components/product/shopdetail-recommend.vue')['default']
    PosterPopup: typeof import('../../src/components/share/poster-popup.vue')['default']
    PupopDownloadTips: typeof import('../../src/components/share/pupop-download-tips.vue')['default']
    ShareMenu: typeof import('../../src/components/share/share-menu.vue')['default']
    ShareSheet: typeof import('../../src/components/share/share-sheet.vue')['default']
    Sharepainter: typeof import('../../src/components/share/sharepainter.vue')['default']
    BarIcon: typeof import('../../src/components/show/bar-icon.vue')['default']
    CountBadge: typeof import('../../src/components/show/count-badge.vue')['default']
    PersonLine: typeof import('../../src/components/show/person-line.vue')['default']
    Pic: typeof import('../../src/components/show/pic.vue')['default']
    Price: typeof import('../../src/components/show/price.vue')['default']
    RichText: typeof import('../../src/components/show/rich-text.vue')['default']
    SectionCard: typeof import('../../src/components/show/section-card.vue')['default']
    SkeletonRows: typeof import('../../src/components/show/skeleton-rows.vue')['default']
    StarRow: typeof import('../../src/components/show/star-row.vue')['default']
    StateBlock: typeof import('../../src/components/show/state-block.vue')['default']
    StatePicture: typeof import('../../src/components/show/state-picture.vue')['default']
    Tick: typeof import('../../src/components/show/tick.vue')['default']
    SkuSheet: typeof import('../../src/components/sku/sku-sheet.vue')['default']
    SupplierItem: typeof import('../../src/components/supplier/supplier-item.vue')['default']
    AddressFrame: typeof import('../../src/components/decorated/home/address-frame.vue')['default']
    AddressSheet: typeof import('../../src/components/decorated/home/address-sheet.vue')['default']
    AdviserFrame: typeof import('../../src/components/decorated/home/adviser-frame.vue')['default']
    AnnouncementFrame: typeof import('../../src/components/decorated/home/announcement-frame.vue')['default']
    CouponFrame: typeof import('../../src/components/decorated/home/coupon-frame.vue')['default']
    GreetingFrame: typeof import('../../src/components/decorated/home/greeting-frame.vue')['default']
    HomeList: typeof import('../../src/components/decorated/home/home-list.vue')['default']
    HomePage: typeof import('../../src/components/decorated/home/home-page.vue')['default']
    HomeProducts: typeof import('../../src/components/decorated/home/home-products.vue')['default']
    HomeSkeleton: typeof import('../../src/components/decorated/home/home-skeleton.vue')['default']
    IndexModuleIsPay: typeof import('../../src/components/decorated/home/index-module-is-pay.vue')['default']
    IndexModuleKf: typeof import('../../src/components/decorated/home/index-module-kf.vue')['default']
    IndexModuleTop: typeof import('../../src/components/decorated/home/index-module-top.vue')['default']
    UnservedFrame: typeof import('../../src/components/decorated/home/unserved-frame.vue')['default']
    PopFrame: typeof import('../../src/common/popups/pop-frame.vue')['default']
    PopSheet: typeof import('../../src/common/popups/pop-sheet.vue')['default']
    MapView: typeof import('../../src/common/map/map-view.vue')['default']
  }
}
