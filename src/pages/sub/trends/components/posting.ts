import { ref, watch } from 'vue'
import { getTrends, trendsDetail } from '@/api/trends'
import { useRecord } from '@/common'
import { useKept } from '@/common/forms/leaving'
import type { Id } from '@/domain/record'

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
  const form = ref(formOf(stored.record))
  const keep = useKept(() => form.value)
  watch(
    () => stored.state === 'ready',
    () => {
      form.value = formOf(stored.record)
      keep()
    },
  )
  /** What is asked, and what is said once it is there. */
  const publishing = {
    confirm: { content: '是否确认发布该动态', confirmText: '立即发布' },
    also: keep,
    done: id ? '保存成功' : '发布成功',
    after: 1000,
  }
  return { stored, form, publishing, title: id ? '编辑动态' : '发布动态' }
}
