import { getTrends } from '@/api/trends'
import { follow, followedBy, followersOf } from '~/accounts/follows'
import { type Answers as AnswersTo, answers, refuse } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import {
  adverts,
  circleFor,
  collect,
  collectionOf,
  comment,
  drop,
  dropComment,
  hide,
  homeOf,
  hotPosts,
  like,
  likeComment,
  noticesOf,
  ownPosts,
  postFor,
  postsFor,
  publish,
  report,
  rewrite,
  share,
  subjects,
  thread,
} from './posts'

type Answers = AnswersTo<typeof getTrends>

// several names ask for the same
const own: Answers['getMyTrends'] = ({ types, title, ...page }, { me }) =>
  stored(paged(ownPosts(me, types, title), page))
const detail: Answers['getTopicDetail'] = ({ id }, { user }) => stored(postFor(user, id))
const edit: Answers['saveMyTrends'] = (form, { me }) => rewrite(me, form)
const remove: Answers['deleteMyTrends'] = ({ id }, { me }) => drop(me, id)
const liking =
  (on: boolean): Answers['submitTopicLike'] =>
  ({ id }, { me }) =>
    void like(me, id, on)
const following =
  (on: boolean): Answers['submitAttentionUser'] =>
  ({ id }, { me }) =>
    void follow(me, id, on)
const say: Answers['submitTopicComment'] = ({ id, content, pid }, { me }) => comment(me, id, content, pid)
const unsay: Answers['deleteTopicComment'] = ({ id }, { me }) => dropComment(me, id)

export default answers(getTrends, {
  getTrendsCate: () => stored(subjects),
  getTrendsAdver: () => stored(adverts),
  getTrendsHot: (_, { user }) => stored(hotPosts(user).slice(0, 10)),
  getTrendsList: ({ cid, title, id: by, ...page }, { user }) => stored(paged(postsFor(user, { cid, title, by }), page)),
  getTrendsList2: (wanted, { user }) => {
    const { types = '', id: by = '', ...page } = wanted as typeof wanted & { types?: string; id?: string }
    return stored(paged(circleFor(user, { by, followed: types === '1' }), page))
  },
  getMyIssueTopic: own,
  getMyTrends: own,
  getTopicDetail: detail,
  getTrendsDetail: detail,
  getUserDetail: ({ id }, { user }) => stored(homeOf(user, id)),
  getCollectTopic: (page, { me }) => stored(paged(collectionOf(me), page)),
  getMyCommentList: ({ is_comment, ...page }, { me }) => stored(paged(noticesOf(me, is_comment === '1'), page)),
  getTopicComment: ({ id, ...page }, { user }) => stored(paged(postFor(user, id).comment_ar.reverse(), page)),
  singleTopicComment: ({ id }, { user }) => stored(thread(user, id)),
  getMyFansList: (page, { me }) => stored(paged(followersOf(me), page).map(({ id }) => homeOf(me, id))),
  getMyFollowList: (page, { me }) => stored(paged(followedBy(me), page).map(({ id }) => homeOf(me, id))),

  addMyTrends: (form, { me }) => publish(me, form, 0),
  saveMyTrends: edit,
  editMyIssueTopic: edit,
  addMyTrends2: (form, { me }) => publish(me, form, 1),
  saveMyTrends2: (form, { me }) => rewrite(me, form),
  deleteMyIssueTopic: remove,
  deleteMyTrends: remove,

  submitTopicLike: liking(true),
  submitLikeTrendsItem: liking(true),
  cancelTopicLike: liking(false),
  cancelLikeTrendsItem: liking(false),
  submitAttentionUser: following(true),
  submitFollowTrendsItem: following(true),
  cancelAttentionUser: following(false),
  cancelFollowTrendsItem: following(false),
  submitTopicCollect: ({ id }, { me }) => collect(me, id, true),
  cancelTopicCollect: ({ id }, { me }) => collect(me, id, false),
  shareTopicInfo: ({ id }, { me }) => void (me && share(id)),
  submitTopicComment: say,
  submitTrendsComment: say,
  deleteTopicComment: unsay,
  deleteTrendsComment: unsay,
  submitTopicCommentLike: ({ id }, { me }) => likeComment(me, id, true),
  cancelTopicCommentLike: ({ id }, { me }) => likeComment(me, id, false),
  submitReportTopic: ({ id, ...form }, { me }) => void (me && report(id, form)),
  trends_black: ({ id }, { me }) => hide(me, id),
  deleteVoteReply: () => refuse('评论不存在或已删除'),
})
