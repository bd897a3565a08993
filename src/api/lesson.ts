import { pageModule, pageModuleItem } from '@/domain/decorated'
import type { Yuan } from '@/domain/money'
import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

export const courseCategory = { id: 0, cate_name: '' }

/** A course. Rows of lists lack what only its own page needs. */
export const courseRecord = {
  id: 0,
  cid: 0,
  title: '',
  piclink: '',
  video: '',
  price: '' as Yuan,
  market_price: '' as Yuan,
  hit: 0,
  likes: 0,
  /** Whether the user has collected it. */
  is_collect: false,
  /** 1: the user may see all of it. */
  is_pay: 0,
  /** 1: it costs something, odd as the name is. */
  is_free: 0,
  intro: '',
  /** Markup. */
  content: '',
  /** Whom it presents. */
  character_ar: maybe({ title: '', introduction: '' }),
}

/** A chapter. */
export const courseStage = {
  title: '',
  hit: 0,
  /** 1: only for buyers. */
  is_free: 0,
  /** 1: a film, else markup in `content`. */
  is_text: 0,
  video: '',
  content: '',
}

/** How the operator has composed the entrance to the courses. */
export const courseLayout = {
  /** The title of the page. */
  head: '',
  info: {
    slide: { banner: [pageModuleItem], is_show: 0 },
    background: { banner: [pageModuleItem] },
    /** `style`: how many icons stand side by side. */
    navigation: { banner: [pageModuleItem], is_show: 0, style: 0 },
    product: { is_show: 0, title: '', title_en: '', pro: [courseRecord] },
  },
  module: [{ ...pageModule, is_show: 0 }],
  /** News at the end, of this category. */
  pageis_show_new: 0,
  pageis_show_new_cate: 0,
  pageis_show_new_title: '',
}

export const getLesson = {
  getPageIndex: post<{ iden: 'course' }>('/mobile/page/index').gives(courseLayout),
  getLessonCateLists: post('/mobile/lesson/cate_lists').gives([courseCategory]),
  /** `id`: a category. */
  getLessonLessonLists: post<Partial<Paging> & { id: Id }>('/mobile/lesson/lesson_lists').gives([courseRecord]),
  getLessonXsLists: post<Paging & { title: string }>('/mobile/lesson_xs/lists').gives([courseRecord]),
  getLessonLessonCentent: post<{ id: Id }>('/mobile/lesson/lesson_centent').gives(courseRecord),
  getLessonLessonStageLists: post<{ id: Id }>('/mobile/lesson/lesson_stage_lists').gives([courseStage]),
  /** Puts it among what the user has collected, or takes it out. */
  getLessonCollect: post<{ id: Id }>('/mobile/lesson/collect').gives(''),
  /** How many like it now. */
  getLessonLessonLikes: post<{ id: Id }>('/mobile/lesson/lesson_likes').gives(0),
  /** The order that pays for it. */
  getOrderSaveLesson: post<{ id: Id }>('/mobile/order/save_lesson').gives(''),
}
