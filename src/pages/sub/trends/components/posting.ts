import { getTrends, trendsDetail } from '@/api/trends'
import { useRecord } from '@/common'
import { useStoredForm } from '@/common/forms/leaving'
import { backTo } from '@/common/links'
import type { Id } from '@/domain/record'
import { replace } from '@/engine'

const OWN = '/pages/sub/trends/trends_my'
/** Shows what the user has posted, in the categories or (1) in the circle; where the form was opened from there, that list. */
export const showOwn = async (types?: 1) =>
  (await backTo(OWN, (query) => (query.types === '1') === (types === 1))) || replace(OWN, { types })

/** What both forms send of a post. */
const formOf = ({ title, content, piclink, cid, ...post }: typeof trendsDetail) => {
  const { province, city, area, town, add, latitude, longitude } = post
  const place: { latitude: Id; longitude: Id } = { latitude, longitude }
  return { title, content, piclink, cid, province, city, area, town, add, ...place }
}
export type PostForm = ReturnType<typeof formOf>

/** A new post, or with `id` a stored one that is changed. */
export function usePosting(id: Id | undefined) {
  const stored = useRecord(() => (id ? getTrends.getTrendsDetail({ id }) : undefined), trendsDetail)
  const { form, keep } = useStoredForm(stored, formOf)
  /** What is asked, and what is said once it is there. */
  const publishing = {
    confirm: { content: '是否确认发布该动态', confirmText: '立即发布' },
    also: keep,
    done: id ? '保存成功' : '发布成功',
    after: 1000,
  }
  return { stored, form, publishing, title: id ? '编辑动态' : '发布动态' }
}
