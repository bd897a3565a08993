import { regions } from '@/domain/address'
import type { Yuan } from '@/domain/money'
import { orderInfo } from '@/domain/order'
import { returnInfo } from '@/domain/order-return'
import { profile } from '@/domain/person'
import { byKey, type Id, maybe } from '@/domain/record'
import { type Shelf, shelfRow } from '@/domain/shelf'
import { skuRow, specNode } from '@/domain/sku-rows'
import { nearbySupplier } from '@/domain/supplier'
import { getDrag } from './drag'
import { getPage } from './page'
import { type Paging, post } from './request'

/** One of a merchant's own categories, with those below it. */
export interface SupplierShopCate {
  id: number
  title: string
  z: SupplierShopCate[]
}
const supplierShopCate: SupplierShopCate = {
  id: 0,
  title: '',
  get z() {
    return [supplierShopCate]
  },
}

/** The same, as the merchant keeps them: with a picture, and their order among those beside them. */
export interface ShopCate {
  id: number
  parent_id: number
  title: string
  piclink: string
  sort: number
  z: ShopCate[]
}
const shopCate: ShopCate = {
  id: 0,
  parent_id: 0,
  title: '',
  piclink: '',
  sort: 0,
  get z() {
    return [shopCate]
  },
}
/** `parent_id` 0: of the first level; `parent_cn`: what the one above is called. */
type ShopCateForm = Omit<ShopCate, 'id' | 'z'> & { parent_cn: string }

/** How a shop is doing. */
export const supplierFigures = {
  /** Its products, its orders, and people who have written to it. */
  resources: 0,
  order_quantity: 0,
  consultation_volume: 0,
  /** Turnover: ever, this month's, and last month's, whatever its name says. */
  all_money: '' as Yuan,
  month_money: '' as Yuan,
  today_money: '' as Yuan,
  /** Earned and still there, ever earned, and what its open orders will bring. */
  closed_payment: '' as Yuan,
  sum_supply: '' as Yuan,
  outstanding_payment: '' as Yuan,
  /** Orders to be paid, those that wait for the shop, with a return, and to be reviewed. */
  my_order_num_1: 0,
  my_order_num_2: 0,
  my_order_num_3: 0,
  my_order_num_4: 0,
}

/** What is told by whoever wants to become a merchant. An institution names its `shop_cate` and its place. */
export const supplierApplication = {
  title: '',
  ...regions,
  add: '',
  /** Who stands for the company. */
  name: '',
  supplier_company_tel: '',
  card: '',
  /** Pictures: both sides of the identity card, business licence and letter of the manufacturer; an institution's three licences. */
  cardpositive: '',
  cardnegative: '',
  license: '',
  supplier_company_check: '',
  /** Terms for payments at the counter; no form shows them. */
  xxzfintegral: '',
  xxzffxyjb: '',
  shop_cate: '',
  shop_latitude: '',
  shop_longitude: '',
}

/** What a merchant tells of the shop; where a text lists something, it is joined by "@". */
export const supplierProfile = {
  shop_logo: '',
  shop_title: '',
  /** The platform's categories that it works in. */
  shop_cate: '',
  shop_province: '',
  shop_city: '',
  shop_area: '',
  shop_town: '',
  shop_address: '',
  shop_tel: '',
  /** 0 products in two columns, 1 one below the other. */
  shop_chain_style: 0,
  /** Tags. */
  shop_recommend: '',
  /** Slides, the picture above the products, and the code of its money account. */
  shop_piclink: '',
  jg_img: '',
  shop_wechat: '',
  bx_fee: '' as Yuan,
  /** New orders ring. */
  is_voice: 0,
}

/** A product as its merchant edits it. */
export const supplierProduct = {
  id: 0,
  title: '',
  /** The main pictures. */
  piclink: [{ id: 0, piclink: '' }],
  /** Markup of the detail: text and pictures. */
  content: '',
  /** Its category of the platform and its own one of the shop, each with those above it, the first level first. */
  cate_id: 0,
  cate_father: [0],
  shop_cate_id: 0,
  shop_cate_father: [0],
  market_price: '',
  price: '',
  cost_price: '',
  stock: '',
  weight: '',
  /** "G" or "KG". */
  weight_fix: '',
  /** 1: sent for free. */
  is_mail: 0,
  delivery_address: '',
  /** What the shop promises. */
  commodity_protection: '',
  /** JSON text of rows with a title and a description. */
  pro_params: '',
  /** The template of its specifications; 0: a single one. */
  sku_id: 0,
  /** JSON text of the ticked values. */
  attr: '',
  sku_json: [skuRow],
}
/** What is sent of it: lists as JSON texts, the detail as text (`content1`) and pictures joined by "@" (`content`). */
type SupplierProductForm = Omit<
  typeof supplierProduct,
  'id' | 'piclink' | 'cate_father' | 'shop_cate_father' | 'sku_json'
> & {
  piclink: string
  content1: string
  cate_cn: string
  cate_father: string
  shop_cate_cn: string
  shop_cate_father: string
  sku_cn: string
  sku_json: string
}

/** `aid`: the merchant; `created_time`: when it was collected. */
export const supplierCollectRow = {
  ...{ aid: 0, title: '', piclink: '', created_time: 0 },
  /** Tell which page is the merchant's. */
  ...{ shop_is_rider: 0, receiving_number: 0 },
}

export const getSupplier = {
  /** Not empty when new orders wait for the merchant. */
  supplierVoice: post('/mobile/supplier/voice'),
  /** Merchants around a place. `sort_type`: 1 and 2 by rating, 3 and 4 by distance. */
  getSupplierAddress: post<
    Partial<Paging> & {
      province?: string
      city?: string
      latitude?: Id
      longitude?: Id
      shop_title?: string
      cate?: Id
      shop_is_rider?: 1
      sort_type?: 1 | 2 | 3 | 4
    }
  >('/mobile/supplier/page_address').gives({ info: { merchant: { pro: [nearbySupplier] } } }),
  /** `types`: for the storefront (1) or the takeaway shop (2). */
  getSupplierShopCate: post<{ id: Id; types: 1 | 2 }>('/mobile/supplier/shop_cate').gives([supplierShopCate]),
  /** Puts a merchant among the favourites or takes it out, and says which. */
  exchangeSupplierCollect: post<{ id: Id }>('/mobile/collect/shop_collect').gives(''),
  getSupplierCollectList: post<Paging>('/mobile/collect/shop_collect_lists').gives([supplierCollectRow]),

  /** Takeaway shops around a place. */
  getSupplierList: post<
    Paging & {
      shop_is_rider: 1
      order_sn?: 'distance_asc' | 'sale_desc'
      province?: string
      city?: string
      latitude?: Id
      longitude?: Id
    }
  >('/mobile/supplier/supplier_lists').gives([nearbySupplier]),

  getSupplierMember: post('/mobile/supplier/member').gives(supplierFigures),

  // ---- becoming a merchant

  /** `config`: which fields the form shows, such as "supplier_company_title". `image`: samples of the products. */
  getSupplierConfig: post('/mobile/supplier/find_apply').gives({
    config: byKey({ value: 0 }),
    protocol: maybe({ id: 0, title: '' }),
    content: maybe({
      ...supplierApplication,
      id: 0,
      /** 0 under review, 1 approved, 2 refused for the reason in `shop_remark`; left out: not yet applied. */
      is_check: undefined as Id | undefined,
      shop_remark: '',
      image: [{ piclink: '' }],
    }),
  }),
  submitSupplierApply: post<Partial<typeof supplierApplication> & { image?: string }>('/mobile/supplier/apply'),

  // ---- the merchant's products

  /** How many are on sale, in store, under review and refused. */
  getSupplierProductNumber: post<{ title?: string; cate_id?: Id }>('/mobile/supplier/product_number').gives({
    num_1: 0,
    num_2: 0,
    num_3: 0,
    num_4: 0,
  }),
  /** The platform's categories. */
  getSupplierProCate: post('/mobile/page/cate_only').gives({ cate: [supplierShopCate] }),
  editproductSupplier: post<{ id: Id }>('/mobile/supplier/editproduct').gives(supplierProduct),
  addSupplierShop: post<SupplierProductForm>('/mobile/supplier/addsave_product'),
  saveEditSupplierShop: post<SupplierProductForm & { id: Id }>('/mobile/supplier/saveedit_product'),
  /** Takes a main picture out of its product. */
  getSupplierDelimage: post<{ id: Id }>('/mobile/supplier/del_image'),

  // ---- what is on the shelf; `id_str`: ids, joined by "@"

  getSupplierProduct: post<Paging & { status: Shelf; title?: string; cate_id?: Id }>('/mobile/supplier/product').gives([
    shelfRow,
  ]),
  upProducrt: post<{ id: Id }>('/mobile/supplier/up_product'),
  downProducrt: post<{ id: Id }>('/mobile/supplier/down_product'),
  getSupplierChangeShow: post<{ id: Id; show: 0 | 1 }>('/mobile/supplier/change_show'),
  getSupplierChangePrice: post<{ id: Id; price: string }>('/mobile/supplier/change_price'),
  getSupplierChangeStock: post<{ id: Id; stock: string }>('/mobile/supplier/change_stock'),
  delSupplierShop: post<{ id: Id }>('/mobile/supplier/del_product'),
  getSupplierDelAll: post<{ id_str: string }>('/mobile/supplier/del_product_all'),

  // ---- what products can be chosen by

  /** Templates with all that is in them. `pid`: the product that is being edited. */
  getSupplierProSku: post<{ parent_id: 0; pid?: Id }>('/mobile/supplier/sku_lists').gives([specNode]),
  /** `parent_id` 0: a template. */
  getSupplierProSkuSaveadd: post<{ title: string; parent_id: Id; parent_title?: string }>(
    '/mobile/supplier/sku_saveadd',
  ),
  getSupplierProSkuSaveedit: post<{ id: Id; title: string; parent_id: Id; parent_title: string }>(
    '/mobile/supplier/sku_saveedit',
  ),
  getSupplierProSkuDel: post<{ id: Id }>('/mobile/supplier/sku_del'),

  // ---- what the merchant tells of the shop

  getSupplierShopInfo: post('/mobile/supplier/edit_info').gives(supplierProfile),
  /** `label`: the tags. */
  saveEditSupplierShopInfo: post<Omit<typeof supplierProfile, 'shop_recommend' | 'bx_fee'> & { label: string }>(
    '/mobile/supplier/saveedit_info',
  ),
  /** The platform's categories of services. */
  getShopCate: post<{ is_server: 1 }>('/mobile/page/cate').gives({ cate: [supplierShopCate] }),

  // ---- the shop's own categories

  /** For choosing the one that a product stands in. `sid`: the user's own id, whatever its name says. */
  getSupplierShopCateList: post<{ parent_id: 0; sid: Id }>('/mobile/supplier/shop_cate_lists').gives([
    supplierShopCate,
  ]),
  getSupplierCateListTree: post('/mobile/shop_cate/lists_tree_all').gives([shopCate]),
  addSupplierCateListTree: post<ShopCateForm>('/mobile/shop_cate/saveadd'),
  saveSupplierCateListTree: post<ShopCateForm & { id: Id }>('/mobile/shop_cate/saveedit'),
  deleteSupplierCateListTree: post<{ id: Id }>('/mobile/shop_cate/del'),

  // ---- orders, as the merchant sees them

  /** `status`: what a tab is called; `oid`: a part of the number. */
  getSuplierOrderList: post<Paging & { status?: string; oid?: string }>('/mobile/supplier/order').gives([orderInfo]),
  getSupplierOrderDetails: post<{ id: Id }>('/mobile/supplier/order_details').gives(orderInfo),
  /** `title_en`: the code that the tracking service knows. */
  getMailCompany: post('/mobile/order/mail_company').gives([{ title: '', title_en: '' }]),
  /** `mail_type` as in `orderInfo`; `deliver_number`: how many products are in it. */
  sendMail: post<{
    id: Id
    mail_type: string
    mail_courier: string
    mail_courier_en: string
    mail_oid: string
    deliver_number: number
  }>('/mobile/supplier/order_ship'),
  /** Calls the buyer to the counter, or confirms a booking. */
  sendServe: post<{ id: Id }>('/mobile/supplier/order_serve'),
  /** Sets out with an order that the shop brings itself. */
  getSupplierConfirmReceipt: post<{ id: Id }>('/mobile/supplier/confirm_receipt'),
  /** It was handed over: at the door with the buyer's code, at the counter without. */
  getSupplierConfirmReceive: post<{ id: Id; rider_code?: string }>('/mobile/supplier/confirm_receive'),

  // ---- returns, by their own id

  /** `status`: what a tab asks for, by `RETURN`; `oid`: a part of an order's number. */
  getOrderReturn: post<Paging & { status: Id; oid?: string }>('/mobile/supplier/reback_lists').gives({
    data: [returnInfo],
  }),
  getSupplierApplication: post<{ id: Id }>('/mobile/supplier/application').gives(returnInfo),
  /** `status`: what the merchant decides, by `RETURN`. */
  submitOrderMail: post<{
    id: Id
    status: number
    return_name?: string
    return_tel?: string
    return_address?: string
    admin_remark?: string
  }>('/mobile/supplier/confirm_order_return'),

  // ---- paid at the counter, by the shop's code

  /** What has come in today. */
  supplierOrderRecord: post('/mobile/supplier/order_record').gives([
    { id: 0, ...profile, money: '' as Yuan, pay_time: 0 },
  ]),
  /** What points can take off an amount, and how many it takes. */
  getSupplierReceiptPayInfo: post<{ id: Id; money: string }>('/mobile/supplier/pay_info').gives({
    integral_dk_money: '' as Yuan,
    integral_dk_per: '',
  }),
  /** Answers the order that is to be paid. */
  getSupplierPay: post<{ id: Id; money: string; is_integral: 0 | 1 }>('/mobile/supplier/pay').gives(''),

  // ---- the same as in other groups

  getSupplierDetails: getPage.getSupplierDetails,
  getDataList: getDrag.getDragCustomerRank,
}
