import { profile } from '@/domain/person'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** An article. Rows of lists lack what only its own page needs. */
export const newsInfo = {
  id: 0,
  title: '',
  cate_cn: '',
  author: '',
  description: '',
  /** Markup. */
  content: '',
  /** Pictures joined by "@"; the first is the cover. */
  piclink: '',
  /** The cover of an article without pictures. */
  logo: '',
  hit: 0,
  like: 0,
  comment: 0,
  /** 0: not among the user's favourites. */
  collect: 0,
  created_time: 0,
  /** Layout of the row in lists: 0 a picture beside the title, 2 a large one, 3 all of them; else the title alone. */
  style: undefined as Id | undefined,
  /** 1: comments are open. */
  is_show_news_pl: 0,
  /** 1: recommended articles follow. */
  is_news_show_news: 0,
}
const articles = { data: [newsInfo] }

/** The category with the id 0 is the recommended list. */
export const newsCate = { id: 0, title: '' }
export const newsComment = { ...profile, content: '', created_time: 0 }
/** `aid`: the article. */
export const newsCollectRow = { aid: 0, title: '', created_time: 0 }
/** An agreement or an explanation of the platform. `content` is markup. */
export const protocolText = { title: '', content: '' }

export const getNews = {
  getNewsCate: post('/mobile/news/news_cate').gives([newsCate]),
  /** Without a page: the few that a block shows. `is_ad`: for the list of large pictures. */
  getNewsList: post<Partial<Paging> & { cate_id?: Id; title?: string; is_ad?: 1 }>('/mobile/news/news_lists').gives(
    articles,
  ),
  getNewsRecommend: post<Partial<Paging> & { title?: string }>('/mobile/news/news_tj').gives(articles),
  getNewsDetails: post<{ id: Id }>('/mobile/news/news_info').gives(newsInfo),
  /** 0: the user has not liked it yet. */
  getNewsIsLike: post<{ id: Id }>('/mobile/news/is_news_like').gives(0),
  /** How many like it now. */
  submitNewsLike: post<{ id: Id }>('/mobile/news/news_like').gives(0),
  /** Puts it among the favourites or takes it out; "收藏成功": it is one now. */
  changeNewsCollect: post<{ id: Id }>('/mobile/collect/news_collect').gives(''),
  getNewsCollect: post<Paging>('/mobile/collect/news_collect_lists').gives([newsCollectRow]),
  getNewsComment: post<Paging & { id: Id }>('/mobile/news/news_comment').gives([newsComment]),
  submitNewsComment: post<{ id: Id; content: string }>('/mobile/news_comment/saveadd'),
  /** One slice of a long text, which may end inside a tag; an empty one follows the last. */
  getPageProtocol: post<Paging & { id: Id }>('/mobile/power/contact2').gives(protocolText),
  getProtocol: post<{ id: Id }>('/mobile/power/contact').gives(protocolText),
}
