import { getMaterial } from '@/api/material'
import { parts } from '@/domain/record'
import { answers } from '~/core'
import { stored } from '~/wire'
import { kept } from './kept'

const materials = kept('material')

export default answers(getMaterial, {
  getCollectList: (page, { me }) =>
    stored(
      materials.page(me, page).map(({ id, title, piclink, video, created_time }) => ({
        id,
        title,
        types: Number(!!video),
        piclink: piclink && JSON.stringify(parts(piclink)),
        video,
        created_time,
      })),
    ),
  cancelCollectMaterial: ({ id }, { me }) => materials.cancel(me, id),
})
