import { getSupplier } from '@/api/supplier'
import { familyOf } from '@/domain/order'
import { parts, shaped } from '@/domain/record'
import { isInstitution, nearbySupplier } from '@/domain/supplier'
import type { Member } from '~/accounts/members'
import { below, categoryTree, isIn } from '~/catalogue/categories'
import { onSale } from '~/catalogue/products'
import { addSpecification, renameSpecification, templatesFor } from '~/catalogue/specifications'
import { answers, refuse } from '~/core'
import { couriers } from '~/orders/delivery'
import { ordersFor } from '~/orders/lists'
import { move, orderOf } from '~/orders/moves'
import { ship } from '~/orders/parcels'
import { recordOf } from '~/orders/record'
import { returnAsMerchant, returnsFor } from '~/orders/return-record'
import { decideReturn } from '~/orders/returns'
import { findRow, paged } from '~/rows'
import { stored } from '~/wire'
import { applyAsMerchant, merchantApplication, merchantFields } from './applications'
import { payAtCounter, pointsFor, takingsOf } from './counter-sales'
import { figuresOf } from './figures'
import { look, newOrders } from './new-orders'
import { editProduct, productToEdit, publishProduct, removePicture, removeSpecification } from './product-editor'
import { changeProducts, countsOf, productsOf, removeProducts, shelfRows } from './product-lists'
import { addCategory, editCategory, ownTree, removeCategory, treeOf } from './shop-categories'
import { saveInfo } from './shop-info'
import { around, ownShop, shops } from './shops'
import { mostFirst } from './standing'
import { collectedShops, shopRow, speaksOf } from './storefronts'
import { menuOf, takeawayShops } from './takeaway'

/** An order that the shop hands over itself; what a courier takes needs a number. */
function ownOrder(me: Member, id: string) {
  const order = orderOf(me, id, 'shop')
  return order.way === 'post' && familyOf(order.kind) === 'goods' ? refuse('请填写物流信息') : order
}
/** Sets out with it, or says that it is ready. Told once more, as the reply was lost, that is done already. */
function setOut(me: Member, id: string) {
  const order = ownOrder(me, id)
  if (order.status !== '已发货') move(order, '已发货', me)
}
/** The same at the door, for the code of its buyer; a counter, which asks for none, hands nothing out twice. */
function handOver(me: Member, id: string, code: string) {
  const order = ownOrder(me, id)
  const isDone = order.status === '已完成' && code && order.codes.rider_code === code
  if (!isDone) move(order, '已完成', me, code)
}

/** Answered with the groups that they come from. */
const { getSupplierDetails, getDataList, ...own } = getSupplier

export default answers(own, {
  supplierVoice: (_, { me }) => (me.is_voice ? newOrders(me) : []), // also on phones that don't know yet
  getSupplierAddress: (form) => {
    const { city, shop_title, cate, shop_is_rider, sort_type, page } = form
    // who turns pages looks for a service, or for somebody to work for; the home page shows any shop near by
    const chosen = shops.filter(
      (shop) =>
        (!city || shop.shop_city === city) &&
        speaksOf(shop, shop_title) &&
        (shop_is_rider ? shop.shop_is_rider : !page || isInstitution(shop) || shop.shop_cate) &&
        (!cate || parts(shop.shop_cate).includes(cate) || sellsIn(shop.id, cate)),
    )
    const near = around(form, chosen)
    if (sort_type === '1' || sort_type === '2') mostFirst(near, 'shop_score')
    if (sort_type === '2' || sort_type === '4') near.reverse()
    return {
      info: {
        merchant: { pro: stored(paged(near, form).map((shop) => shaped(shopRow(shop, shop_title), nearbySupplier))) },
      },
    }
  },
  getSupplierShopCate: ({ id, types }) => {
    const shop = findRow(shops, id)
    return types === '2' ? menuOf(shop.id) : treeOf(shop.id)
  },
  exchangeSupplierCollect: ({ id }, { me }) => collectedShops.toggle(me, findRow(shops, id).id),
  getSupplierCollectList: (page, { me }) =>
    stored(
      paged(collectedShops.among(me, shops), page).map(({ row, created_time }) => {
        const { id: aid, shop_title: title, shop_logo: piclink, shop_is_rider, receiving_number } = row
        return { aid, title, piclink, created_time, shop_is_rider, receiving_number }
      }),
    ),
  getSupplierList: (form) =>
    stored(paged(takeawayShops(form), form).map((shop) => shaped(shopRow(shop), nearbySupplier))),

  getSupplierMember: (_, { me }) => figuresOf(me),
  getSupplierConfig: (_, { me }) => ({
    config: merchantFields,
    protocol: { id: 8, title: '商家入驻协议' },
    content: merchantApplication(me),
  }),
  submitSupplierApply: (form, { me }) => applyAsMerchant(me, form),

  getSupplierProductNumber: (form, { me }) => countsOf(me, form),
  getSupplierProCate: () => ({ cate: below(0) }),
  editproductSupplier: ({ id }, { me }) => productToEdit(me, id),
  addSupplierShop: (form, { me }) => publishProduct(me, form),
  saveEditSupplierShop: (form, { me }) => editProduct(me, form),
  getSupplierDelimage: ({ id }, { me }) => removePicture(me, id),

  getSupplierProduct: ({ status, title, cate_id, ...page }, { me }) =>
    stored(shelfRows(paged(productsOf(me, { status, title, cate_id, order_by: '' }), page))),
  upProducrt: ({ id }, { me }) => changeProducts(me, [id], { show: '1' }),
  downProducrt: ({ id }, { me }) => changeProducts(me, [id], { show: '0' }),
  getSupplierChangeShow: ({ id, show }, { me }) => changeProducts(me, [id], { show }),
  getSupplierChangePrice: ({ id, price }, { me }) => changeProducts(me, [id], { price }),
  getSupplierChangeStock: ({ id, stock }, { me }) => changeProducts(me, [id], { stock }),
  delSupplierShop: ({ id }, { me }) => removeProducts(me, String(ownShop(me).id), [id]),
  getSupplierDelAll: ({ id_str }, { me }) => removeProducts(me, String(ownShop(me).id), parts(id_str)),

  getSupplierProSku: (_, { me }) => templatesFor(me),
  getSupplierProSkuSaveadd: (form, { me }) => addSpecification(me, form),
  getSupplierProSkuSaveedit: (form, { me }) => renameSpecification(me, form),
  getSupplierProSkuDel: ({ id }, { me }) => removeSpecification(me, id),

  getSupplierShopInfo: (_, { me }) => ownShop(me),
  saveEditSupplierShopInfo: (form, { me }) => saveInfo(me, form),
  getShopCate: categoryTree,

  getSupplierShopCateList: (_, { me }) => ownTree(me),
  getSupplierCateListTree: (_, { me }) => ownTree(me),
  addSupplierCateListTree: (form, { me }) => addCategory(me, form),
  saveSupplierCateListTree: (form, { me }) => editCategory(me, form),
  deleteSupplierCateListTree: ({ id }, { me }) => removeCategory(me, id),

  getSuplierOrderList: ({ status, oid, ...page }, { me }) => look(paged(ordersFor(me, 'shop', { status, oid }), page)),
  getSupplierOrderDetails: ({ id }, { me }) => look([recordOf(orderOf(me, id, 'shop'), me)])[0]!,
  getMailCompany: () => couriers,
  sendMail: (form, { me }) => ship(me, form),
  sendServe: ({ id }, { me }) => setOut(me, id),
  getSupplierConfirmReceipt: ({ id }, { me }) => setOut(me, id),
  getSupplierConfirmReceive: ({ id, rider_code }, { me }) => handOver(me, id, rider_code),

  getOrderReturn: (form, { me }) => ({ data: returnsFor(me, form) }),
  getSupplierApplication: ({ id }, { me }) => returnAsMerchant(me, id),
  submitOrderMail: ({ id, ...form }, { me }) => decideReturn(me, id, form),

  supplierOrderRecord: (_, { me }) => takingsOf(me),
  getSupplierReceiptPayInfo: ({ id, money }, { user }) => pointsFor(id, money, user),
  getSupplierPay: ({ id, money, is_integral }, { me }) => payAtCounter(me, id, money, is_integral === '1'),
})
const sellsIn = (shop: number, cate: string) => onSale().some(({ sid, cate_id }) => sid === shop && isIn(cate_id, cate))
