import { regions } from '@/domain/address'
import { profile } from '@/domain/person'
import type { Id } from '@/domain/record'
import { type Paging, post } from './request'

/** Who has written something; `school_cn`: the neighbourhood that they belong to. */
const writer = { uid: 0, ...profile, school_cn: '' }
const said = { ...writer, id: 0, content: '', created_time: 0, like: 0, is_like: false }

/** An answer below a comment; `y_…` and `yid`: whom it answers. */
export const trendsReply = { ...said, yid: 0, y_nickname: '', y_username: '' }
export const trendsCommentInfo = { ...said, z: [trendsReply] }

/** A post. Rows of lists have the same fields, though not all of them. */
export const trendsDetail = {
  ...writer,
  id: 0,
  /** 1: of the circle, plain text; else of a category, with markup. */
  types: 0,
  /** How the author of a post of kind 3 is shown in its discussion. */
  head: '',
  nick: '',
  cid: 0,
  cid_cn: '',
  title: '',
  content: '',
  /** Pictures joined by "@". */
  piclink: '',
  ...regions,
  add: '',
  latitude: '',
  longitude: '',
  created_time: 0,
  like: 0,
  is_like: false,
  comment: 0,
  share: 0,
  is_collect: false,
  /** 0: the user doesn't follow the author, 1: does, 2: they follow each other. */
  is_follow: 0,
  like_ar: [{ uid: 0, ...profile }],
  comment_ar: [trendsCommentInfo],
}
const posts = [trendsDetail]

export const trendsCate = { id: 0, title: '' }
export const trendsAdver = { id: 0, piclink: '', title: '', link: '' }

/** `created_time`: when it was collected; `piclink`: pictures joined by "@". Many posts have no title. */
export const topicCollectRow = { id: 0, title: '', content: '', created_time: 0, piclink: '' }

/** Somebody's own page; `im`: their messaging account. */
export const trendsHomePage = {
  id: 0,
  ...profile,
  sex: 0,
  /** 0: not told. */
  birthday: 0,
  school_cn: '',
  province: '',
  city: '',
  friend_background: '',
  is_follow: 0,
  im: '',
}

/** Somebody has commented on a post of the user (`types` 1) or likes it (2); `did_cn`: that post. */
export const trendsNotice = {
  id: 0,
  did: 0,
  types: 0,
  uid: 0,
  ...profile,
  content: '',
  created_time: 0,
  cid_cn: '',
  did_cn: { id: 0, content: '', types: 0, piclink: '', province: '' },
}

/** What both forms send. */
interface Place {
  province: string
  city: string
  area: string
  town: string
  add: string
  latitude: Id
  longitude: Id
}
interface OfCategory extends Place {
  cid: Id
  cid_cn: string
  title: string
  content: string
  piclink?: string
}
interface OfCircle extends Place {
  content: string
  piclink: string
}

// ---- these are asked for under several names
const own = post<Paging & { /** 1: of the circle, 0: of the categories. */ types: 0 | 1; title?: string }>(
  '/mobile/trends/my_lists',
).gives(posts)
const detail = post<{ id: Id }>('/mobile/trends/info').gives(trendsDetail)
const edit = post<OfCategory & { id: Id }>('/mobile/trends/edit')
const drop = post<{ id: Id }>('/mobile/trends/del')
const like = post<{ id: Id }>('/mobile/trends/like')
const unlike = post<{ id: Id }>('/mobile/trends/del_like')
/** `id`: the user. */
const follow = post<{ id: Id }>('/mobile/trends/follow')
const unfollow = post<{ id: Id }>('/mobile/trends/del_follow')
/** `pid`: the comment or answer that is answered. */
const comment = post<{ id: Id; content: string; pid?: Id }>('/mobile/trends/comment')
const dropComment = post<{ id: Id }>('/mobile/trends/del_comment')

/** What the neighbourhood writes. */
export const getTrends = {
  // ---- reading
  getTrendsCate: post('/mobile/trends/cate').gives([trendsCate]),
  /** An advert follows every `number` posts. */
  getTrendsAdver: post('/mobile/trends/ads').gives({ number: 0, ads: [trendsAdver] }),
  getTrendsHot: post('/mobile/trends/hot').gives(posts),
  /** Of the categories; `id`: only of this user. */
  getTrendsList: post<Paging & { cid?: Id; title?: string; id?: Id }>('/mobile/trends/lists').gives(posts),
  /** Of the circle; `types` 1: of those whom the user follows. */
  getTrendsList2: post<Paging & ({ types: 0 | 1 } | { id: Id })>('/mobile/trends/lists2').gives(posts),
  getMyIssueTopic: own,
  getMyTrends: own,
  getTopicDetail: detail,
  getTrendsDetail: detail,
  getUserDetail: post<{ id: Id }>('/mobile/trends/home_page').gives(trendsHomePage),
  getCollectTopic: post<Paging>('/mobile/trends/collect').gives([topicCollectRow]),
  /** What others say of the user's posts; `is_comment` 1: without likes. */
  getMyCommentList: post<Paging & { is_comment?: 1 }>('/mobile/trends/comment_lists').gives([trendsNotice]),
  getTopicComment: post<Paging & { id: Id }>('/mobile/trends/comment_ar').gives([trendsCommentInfo]),
  singleTopicComment: post<{ id: Id }>('/mobile/trends/comment_info').gives(trendsCommentInfo),
  getMyFansList: post<Paging>('/mobile/trends/fan').gives([trendsHomePage]),
  getMyFollowList: post<Paging>('/mobile/trends/follow_lists').gives([trendsHomePage]),

  // ---- writing
  addMyTrends: post<OfCategory>('/mobile/trends/add'),
  saveMyTrends: edit,
  editMyIssueTopic: edit,
  addMyTrends2: post<OfCircle>('/mobile/trends/add2'),
  saveMyTrends2: post<OfCircle & { id: Id }>('/mobile/trends/edit2'),
  deleteMyIssueTopic: drop,
  deleteMyTrends: drop,

  // ---- what readers do
  submitTopicLike: like,
  submitLikeTrendsItem: like,
  cancelTopicLike: unlike,
  cancelLikeTrendsItem: unlike,
  submitAttentionUser: follow,
  submitFollowTrendsItem: follow,
  cancelAttentionUser: unfollow,
  cancelFollowTrendsItem: unfollow,
  submitTopicCollect: post<{ id: Id }>('/mobile/trends/trends_collect'),
  cancelTopicCollect: post<{ id: Id }>('/mobile/trends/del_trends_collect').gives(''),
  shareTopicInfo: post<{ id: Id }>('/mobile/trends/share'),
  submitTopicComment: comment,
  submitTrendsComment: comment,
  deleteTopicComment: dropComment,
  deleteTrendsComment: dropComment,
  submitTopicCommentLike: post<{ id: Id }>('/mobile/trends/comment_like'),
  cancelTopicCommentLike: post<{ id: Id }>('/mobile/trends/del_comment_like'),
  submitReportTopic: post<{ id: Id; title: string; content: string }>('/mobile/trends/trends_report'),
  /** The user doesn't see this post any more. */
  trends_black: post<{ id: Id }>('/mobile/trends/trends_black'),
  deleteVoteReply: post<{ id: Id }>('/mobile/vote/delete_reply_info'),
}
