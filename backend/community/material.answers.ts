import { getMaterial } from '@/api/material'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { collect, collectionOf, like, materialsFor, publish, shelves } from './library'

export default answers(getMaterial, {
  getMaterialCate: () => stored(shelves),
  getMaterialList: ({ title, cate_id, ...page }, { user }) => stored(paged(materialsFor(user, title, cate_id), page)),
  getCollectList: (page, { me }) => stored(paged(collectionOf(me), page)),
  submitCollectMaterial: ({ id }, { me }) => collect(me, id, true),
  cancelCollectMaterial: ({ id }, { me }) => collect(me, id, false),
  submitLikeMaterialList: ({ id }, { me }) => like(me, id, true),
  cancelLikeMaterial: ({ id }, { me }) => like(me, id, false),
  submitMaterial: (form, { me }) => publish(me, form),
})
