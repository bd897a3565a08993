import { getCityinfo } from '@/api/cityinfo'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { categoriesBelow, fieldsOf, tree } from './classes'
import {
  alike,
  collect,
  collectionOf,
  comment,
  commentsOn,
  detailFor,
  drop,
  like,
  listFor,
  pin,
  pinning,
  publish,
  refresh,
  repliesOf,
  reservationsOf,
  reserve,
  rewrite,
} from './classifieds'

export default answers(getCityinfo, {
  getParentCateList: () => stored(tree()),
  getParentCateList2: () => stored(tree()),
  getSonCateList: ({ id }) => stored(categoriesBelow(id)),
  getCityinfoField: ({ id }) => stored(fieldsOf(id)),

  getCityinfoList: ({ page, page_size, ...wanted }, { user }) =>
    stored(paged(listFor(user, wanted), { page, page_size })),
  getCityinfoDetail: ({ id }, { user }) => stored(detailFor(user, id)),
  getCityinfoRecommend: ({ id }) => stored(alike(id)),
  getCityinfoComment: ({ id, ...page }) => stored(paged(commentsOn(id), page)),

  submitAddCityinfo: (form, { me }) => publish(me, form),
  submitEditCityinfo: (form, { me }) => rewrite(me, form),
  deleteCityinfo: ({ id }, { me }) => drop(me, id),
  refreshCityinfo: ({ id }, { me }) => refresh(me, id),
  topCityinfo: ({ id }, { me }) => pin(me, id),
  getCityinfoSetting: () => stored(pinning),
  getMyCommentList: ({ title, ...page }, { me }) => stored(paged(repliesOf(me, title), page)),
  getMyReserveList: ({ title, ...page }, { me }) => stored(paged(reservationsOf(me, title), page)),

  submitLikeCityinfo: ({ id }, { me }) => like(me, id),
  exchangeCityinfoCollect: ({ id }, { me }) => collect(me, id),
  getCityinfoCollect: (page, { me }) => stored(paged(collectionOf(me), page)),
  submitReserveForm: ({ id, ...form }, { me }) => reserve(me, id, form),
  submitCommentForm: ({ id, reply_info }, { me }) => comment(me, id, reply_info),
})
