import { getCityinfo } from '@/api/cityinfo'
import { parts } from '@/domain/record'
import { answers } from '~/core'
import { stored } from '~/wire'
import { kept } from './kept'

const classified = kept('classified')

export default answers(getCityinfo, {
  getCityinfoCollect: (page, { me }) =>
    stored(
      classified.page(me, page).map(({ id: aid, title, piclink, created_time }) => ({
        aid,
        title,
        piclink: piclink && JSON.stringify(parts(piclink)),
        created_time,
      })),
    ),
  exchangeCityinfoCollect: ({ id }, { me }) => classified.toggle(me, id),
})
