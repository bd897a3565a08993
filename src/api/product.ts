import { cartGroup } from '@/domain/cart'
import type { Yuan } from '@/domain/money'
import { profile } from '@/domain/person'
import { productListItem, shopInfo } from '@/domain/product'
import {
  activityItem,
  auctionBid,
  auctionInfo,
  bargainInfo,
  groupBuyRecord,
  groupingGroup,
  groupingInfo,
  limitActivity,
  limitProduct,
} from '@/domain/promotion'
import { type Id, maybe, shaped } from '@/domain/record'
import { type Paging, post } from './request'

/** A category with those below it, down to the third level. */
export interface ProductCate {
  id: number
  title: string
  piclink: string
  /** A small picture before the title. */
  coin: string
  z: ProductCate[]
}
export const productCate: ProductCate = {
  id: 0,
  title: '',
  piclink: '',
  coin: '',
  get z() {
    return [productCate]
  },
}

const pictures = [{ piclink: '' }]
/** What a buyer says of a product, a merchant or a worker. */
export const productReview = {
  id: 0,
  avatar: '',
  nickname: '',
  star: 0,
  content: '',
  piclink: pictures,
  created_time: 0,
}
/** The same as a post of the community: with likes, comments, and the product it is about. */
export const circleReview = {
  ...productReview,
  username: '',
  awesome: 0,
  is_awesome: 0,
  /** 0: about no product. */
  pid: 0,
  product: maybe({ piclink: '', title: '', price: '' as Yuan }),
  reply: [{ nickname: '', username: '', reply_info: '' }],
}
const reviewFeed = post<Paging & { /** 1: the user's own. */ is_self: 0 | 1 }>(
  '/mobile/product_review/lists_all',
).gives([circleReview])

/** `id` names the entry, `aid` the product. */
export const productCollectRow = {
  id: 0,
  aid: 0,
  title: '',
  piclink: '',
  price: '' as Yuan,
  market_price: '' as Yuan,
}

/** A prepaid card on sale. */
export const giftCardItem = { id: 0, title: '', price: '' as Yuan, piclink: '' }
/** A card that the user holds or has given away; `id` then names the gift. `ly_id`: the order it comes from; 0: from a friend. */
export const myGiftCardItem = {
  id: 0,
  ly_id: 0,
  oid: '',
  title: '',
  piclink: '',
  money: '' as Yuan,
  created_time: 0,
  /** 1: recharged or claimed. */
  status: 0,
  /** Seconds left to claim it. */
  gift_time_cn: 0,
}
/** A card on its way from `uid` to whoever claims it (`ly_uid`). `status`: 0 waiting, 1 claimed, 2 and 3 too late. */
export const sendGiftCardInfo = {
  uid: 0,
  ...profile,
  money: '' as Yuan,
  piclink: '',
  status: 0,
  created_time: 0,
  ly_uid: 0,
}
export const giftCardOrderInfo = {
  id: 0,
  oid: '',
  status: '',
  is_pay: 0,
  product: [{ piclink: '', title: '' }],
  /** Face value of one card. */
  recharge_card_money: '' as Yuan,
  sum_number: 0,
  sum_price: '' as Yuan,
  pay: '',
  created_time: 0,
  pay_time: 0,
}

/** A page of products, with the videos and articles that come between them and after how many cards they do. */
export const productAdPage = {
  data: [productListItem],
  video: [{ v_id: 0, cover1: '', title1: '', volume: 0 }],
  video_num: 0,
  video_nums: 0,
  /** `link`, where there is one, opens instead of the article. */
  news: [{ news_id: 0, piclink: '', link: '' }],
  advert_num: 0,
}

/** Without one, the server's own order. */
export type ProductOrder = 'invent_sale_desc' | 'price_asc' | 'price_desc' | 'discount_px' | 'created_time_desc'

/** `1`: of the cart, the stock and the prices that members of staff have for their customers. */
interface Staff {
  is_operate?: 1
}
/** `types` 1: of the cart for the own stock instead. */
interface Carts extends Staff {
  types?: 1
}

/** The promotions that a list has brought, be it the result itself or its `data`; `came`: when, in milliseconds. */
export const activityRows = (result: unknown) =>
  shaped((result as { data?: unknown } | undefined)?.data ?? result, [activityItem]).map((row) => ({
    ...row,
    came: Date.now(),
  }))

/**
 * Every filter is optional. `types`: kinds joined by "@"; `shop_cate_id`: a merchant's own category; `receiving_uid`: what
 * a worker offers.
 */
export type ProductSearch = Partial<Paging> &
  Staff & {
    cate_id?: Id
    types?: Id
    sid?: Id
    shop_cate_id?: Id
    title?: string
    order_sn?: ProductOrder
    show_types?: 1
    is_ad?: 1
    receiving_uid?: Id
  }

export const getProduct = {
  /** `mid`: the micro-shop it was found in. With the user's position the merchant's distance is known. */
  getProductInfo: post<{ id: Id; mid?: Id; latitude?: Id; longitude?: Id } & Staff>('/mobile/product/info').gives(
    shopInfo,
  ),
  getProductList: post<ProductSearch>('/mobile/product/lists').gives(productAdPage),
  getProductRecommend: post('/mobile/news/product').gives({ product: [productListItem] }),

  // ---- cart

  /** How many things are in the cart. */
  getCartNumber: post<{ sid?: Id }>('/mobile/cart/number').gives(0),
  getCardList: post<{ sid?: Id } & Carts>('/mobile/cart/lists').gives([cartGroup]),
  /**
   * Sets how many of a product are in the cart. `group_id`: the group to join; `mid`: the micro-shop it was found in;
   * `solitaire_is_regimental`: 1 leads a team purchase; `is_buy`: 1 orders them at once, beside the cart. Gives the id of
   * the cart line; `types` "0": it is a new one.
   */
  addCartNumber: post<
    {
      pid: Id
      number: number
      sku_iden?: string
      group_id?: Id
      mid?: Id
      solitaire_is_regimental?: Id
      is_buy?: 1
    } & Carts
  >('/mobile/cart/add_cart').gives({ id: 0, types: '' }),
  editCardNumber: post<{ id: Id; number: number } & Carts>('/mobile/cart/cart_num'),
  editCartSku: post<{ id: Id; card_id: Id; pid: Id; sku_iden: string; number: number }>('/mobile/cart/edit_cart'),
  /** `id_str`: cart lines joined by "@". */
  delCardMore: post<{ id_str: string } & Carts>('/mobile/cart/del_all'),

  // ---- categories, search history and favourites

  getProductCate: post<{ is_server?: 1 }>('/mobile/page/cate').gives({ cate: [productCate] }),
  /** The strip of the home page. */
  getProductCateHome: post<{ is_home: 1; is_server?: 1 }>('/mobile/page/cate_hone').gives([
    { id: 0, title: '', description: '' },
  ]),
  getProductCateSlide: post<{ id: Id }>('/mobile/page/cate_slide').gives([{ piclink: '', links: '' }]),
  /** Newest first. */
  getProductSearchRecord: post('/mobile/product/search').gives(['']),
  /** `id`: one word; all of them without. */
  clearProductSearchRecord: post<{ id?: string }>('/mobile/product/del_search'),
  /** Puts it among the favourites or takes it out, and says which. */
  changeProductCollect: post<{ id: Id }>('/mobile/collect/product_collect').gives(''),
  getProductCollect: post<Paging>('/mobile/collect/product_collect_lists').gives([productCollectRow]),
  /** `wy_ewm`: a picture of the product's QR code. */
  getQrProduct: post<{ id: Id; mid?: Id }>('/mobile/qr/product').gives({ wy_ewm: '' }),
  getRecommendProduct: post('/mobile/order_pay/product').gives({ product: [productListItem] }),

  // ---- reviews

  /** Of a product (`id`), a merchant (`sid`) or a worker. `is_pic`: only those with pictures, or without. */
  getProductReview: post<Paging & { is_pic?: 0 | 1; id?: Id; sid?: Id; receiving_uid?: Id }>(
    '/mobile/product_review/lists',
  ).gives([productReview]),
  /** How many there are; `yes` with pictures, `no` without. */
  getReviewStatistics: post<{ id: Id }>('/mobile/product_review/statistics').gives({ all: 0, yes: 0, no: 0 }),
  getProductReviewListsAll: reviewFeed,
  getReviewLists: reviewFeed,
  getProductReviewHotelReply: post<{ id: Id; reply_info: string }>('/mobile/product_review/hotel_reply'),
  getProductReviewAwesome: post<{ id: Id }>('/mobile/product_review/awesome'),
  getProductReviewReportReview: post<{ id: Id }>('/mobile/product_review/report_review').gives(''),
  /** A post about no product; `pic`: pictures joined by "@". */
  getReviewSaveadd: post<{ content: string; pic: string }>('/mobile/product_review/saveadd'),

  // ---- bargains; `id` is the user who has started one

  getActivityCutList: post<Partial<Paging>>('/mobile/bargain/lists').gives([activityItem]),
  getActivityCutDetail: post<{ id: Id; pid: Id }>('/mobile/bargain/info').gives(bargainInfo),
  /** What this cut took off; `url`: a contact that goes with it. */
  helpActivityCutBargin: post<{ id: Id; pid: Id }>('/mobile/bargain/bargain_go').gives({
    bargain_price: '' as Yuan,
    url: '',
  }),
  getActivityCutRecentOrder: post('/mobile/bargain/recent_order'),

  // ---- group buys

  getActivityGroupingList: post<Partial<Paging>>('/mobile/group/lists').gives([activityItem]),
  getActivityGroupingBanner: post('/mobile/group/banner').gives(''),
  getActivityGroupingDetail: post<{ id: Id }>('/mobile/group/info').gives({ group: groupingInfo }),
  /** `id`: the order of a member. */
  getActivityGroupingProgress: post<{ id: Id }>('/mobile/group/detail').gives({
    groups: groupingGroup,
    product: { ...shopInfo, group_people: 0, group_face: 0 },
  }),

  // ---- presales and points

  /** A list, or a record that holds it: `activityRows` takes either. */
  getActivityPresaleList: post<Paging>('/mobile/activity/appointment_lists'),
  getActivityRedeemCates: post('/mobile/integral_cate/lists_all').gives([{ id: 0, title: '' }]),
  getActivityRedeemLists: post<Paging & { cate: Id }>('/mobile/activity/redeem_lists').gives([activityItem]),

  // ---- flash sales

  getActivityLimitList: post<Partial<Paging>>('/mobile/activity/limited_time').gives([limitActivity]),
  getLimitShop: post<Paging & { id: Id }>('/mobile/activity/limited_time_lists').gives([limitProduct]),
  /** Asks to be reminded of a sale, or no longer. */
  submitActivityLimitNoticeTip: post<{ id: Id }>('/mobile/activity/add_notice'),

  // ---- group purchases

  getGroupBuyCateList: post<{ iden: 'group_buy' }>('/mobile/group_buy/cate_lists_all').gives([
    { id: 0, title: '', sub_title: '' },
  ]),
  getGroupBuyProductList: post<Paging & { id?: Id }>('/mobile/group_buy/lists').gives([activityItem]),
  getGroupBuyRecordList: post<Paging>('/mobile/group_buy/order_lists').gives([groupBuyRecord]),

  // ---- auctions

  getActivityAuctionList: post<Paging & { cate: Id }>('/mobile/auction/lists').gives([activityItem]),
  /** Code 404: there is no such auction any more. */
  getActivityAuctionInfo: post<{ id: Id }>('/mobile/auction/info').gives(auctionInfo),
  /** Bids. The text says how it went: "竞拍成功", "请先缴纳保证金" or another. */
  getAuctionPeople: post<{ id: Id; auction_price: Id; rear_price: Id }>('/mobile/auction/order').gives(''),
  getAuctionPeopleList: post<Paging & { id: Id }>('/mobile/auction/info_more').gives([auctionBid]),
  /** Where to send what was won; 1: it can be paid now. */
  auctionSubmitPay: post<{ id: Id; address_id: Id }>('/mobile/auction/address').gives(0),

  // ---- gift cards

  /** `number`: cards that the user has not used yet. */
  getGiftCardList: post<Paging>('/mobile/recharge_card/lists').gives({ number: 0, lists: [giftCardItem] }),
  /** Gives the order to pay. */
  buyGiftCardList: post<{ id: Id; number: number }>('/mobile/recharge_card/order').gives(''),
  getGiftCardOrderDetail: post<{ id: Id }>('/mobile/recharge_card/detail').gives(giftCardOrderInfo),
  /** `status` 1: those whose value was moved to the balance. */
  myGiftCardList: post<Paging & { status: 0 | 1 }>('/mobile/recharge_card/my_lists').gives([myGiftCardItem]),
  mySendGiftCardList: post<Paging>('/mobile/recharge_card/gift_log').gives([myGiftCardItem]),
  /** Gives the id under which a friend finds it. */
  startSendGiftCard: post<{ id: Id }>('/mobile/recharge_card/gift').gives(''),
  getSendGiftCard: post<{ id: Id }>('/mobile/recharge_card/gift_info').gives(sendGiftCardInfo),
  drawSendGiftCard: post<{ id: Id }>('/mobile/recharge_card/draw'),
  useGiftCard: post<{ id: Id }>('/mobile/recharge_card/use'),
}
