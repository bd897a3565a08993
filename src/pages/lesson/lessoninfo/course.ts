import { computed, nextTick, ref, shallowRef, watch } from 'vue'
import { type courseStage, getLesson } from '@/api/lesson'
import { getUser } from '@/api/user'
import { ahead, fromRow, show, toast, toggle, usePagedList, useRecord, useSubmit } from '@/common'
import { glide } from '@/common/phone/motion'
import { isOpen, mayWatch } from '@/domain/course'
import { fen, yuan } from '@/domain/money'
import { type Id, same } from '@/domain/record'
import { onReturn, push, usePage } from '@/engine'
import { store } from '@/store'

type Chapter = typeof courseStage
interface Player {
  play(): unknown
  pause(): unknown
}
const chapterSheet = ahead(() => import('../components/chapter-sheet.vue'))

/** A course, what of it the user may see, and what plays. `player` stands there while something can be played. */
export function useCourse(id: Id, player: () => Player | null) {
  const page = usePage()
  const course = fromRow(useRecord(() => getLesson.getLessonLessonCentent({ id })))
  const chapters = usePagedList(() => getLesson.getLessonLessonStageLists({ id }), { last: () => true })
  const related = usePagedList(() => getLesson.getLessonLessonLists({ id: course.record.cid }), {
    rows: (found) => found.filter((one) => !same(one.id, id)),
    last: () => true,
    auto: false,
  })
  // it may have been paid for meanwhile
  onReturn(() => Promise.all([course.reload(), chapters.refresh()]))

  watch(
    () => course.state === 'ready',
    () => {
      void related.reload()
      const { title, piclink } = course.record
      if (store.isLogin) void getUser.addUserFootPrint.quietly({ title, piclink, types: '内容付费', pid: id })
    },
  )

  /** Stays as it is when the course is loaded anew. */
  const chosen = shallowRef<Chapter>()
  const ready = computed(() => course.state === 'ready')
  const open = computed(() => ready.value && isOpen(course.record))
  /** The address of what plays: the chosen chapter, else the course's own film. */
  const film = computed(() => chosen.value?.video || (open.value ? course.record.video : ''))

  const buy = useSubmit(() => ({
    confirm: {
      content: `是否确认花费${yuan(fen(course.record.price))}购买\n${course.record.title}`,
      cancelText: '取消',
    },
    send: () => getLesson.getOrderSaveLesson({ id }),
    next: (order) => push('/pages/pay/payment/payment', { id: order }),
  }))

  async function pick(chapter: Chapter) {
    player()?.pause()
    if (!mayWatch(course.record, chapter)) return buy()
    if (chapter.is_text !== 1) {
      if (!chapter.content) return toast({ title: '暂无内容可以阅读', duration: 3000 })
      return show(chapterSheet, { chapter })
    }
    if (!chapter.video) return toast({ title: '暂无视频源可以播放', duration: 3000 })
    chosen.value = chapter
    await nextTick()
    player()?.play()
    page.scroller?.scrollTo({ top: 0, behavior: glide() })
  }

  const collect = () =>
    toggle({ row: course.record, mark: 'is_collect', send: () => getLesson.getLessonCollect({ id }) })
  /** Once in a visit. */
  const isLiked = ref(false)
  const like = useSubmit(() => ({
    send: async () => (isLiked.value ? undefined : getLesson.getLessonLessonLikes({ id })),
    next: (likes) => {
      isLiked.value = true
      course.record.likes = likes
    },
  }))

  return { course, chapters, related, ready, open, film, buy, pick, collect, isLiked, like }
}
