import { getLive } from '@/api/live'
import { memberById, publicProfileOf } from '~/accounts/members'
import { answers, refuse } from '~/core'
import { articles } from '~/news/articles'
import { paged } from '~/rows'
import { stored } from '~/wire'
import {
  clipsFor,
  comment,
  commentsOn,
  commentsTo,
  drop,
  dropComment,
  fans,
  follow,
  followedBy,
  follows,
  like,
  likesOf,
  recommended,
  release,
} from './clips'
import { gifts, give } from './gifts'
import { application, apply } from './hosts'
import { audience, begin, claim, end, figures, invite, onAir, replay, roomRecord, saveRoom, viewersOf } from './rooms'

export default answers(getLive, {
  // ---- rooms
  getLiverRoomInfo: ({ tshare }, { me }) => stored(roomRecord(me, tshare)),
  saveLiverRoomInfo: (form, { me }) => {
    saveRoom(me, form)
    return '保存成功'
  },
  getLiveOpenInfo: () => ({ live_url: 'live' }),
  noticeStartLiving: (_, { me }) => {
    begin(me)
    return ''
  },
  noticeStopLiving: (_, { me }) => {
    end(me)
    return ''
  },
  submitLiveSendNotice: (_, { me }) => invite(me),
  getLiverDataInfo: ({ id }) => stored(figures(id)),
  getLiveReceive: ({ id }, { me }) => {
    claim(me, id)
    return '领取成功'
  },
  getLivePresent: () => stored(gifts),
  sendLivePresent: ({ id, sid, number }, { me }) => give(me, id, sid, number),
  getLiveReplayInfo: ({ id }, { me }) => stored(replay(me, id)),
  getLiveViewers: ({ id, page }) => viewersOf(id, page),

  // ---- videos
  getHomeLiveVideo: (wanted, { user }) => stored(clipsFor(user, wanted)),
  /** The rooms that are on air, the latest replay, and what the neighbourhood reads. */
  getLiveVideoHot: ({ collect, ...page }, { user }) => {
    const [first] = clipsFor(user, { ...page, page_size: '1' })
    if (!first) return []
    const rooms = onAir().filter(({ host }) => collect !== '1' || follows(user, host))
    const [article] = articles
    return stored(
      paged(
        [
          ...rooms.map((room) => ({
            ...first,
            ...publicProfileOf(room.host),
            id: room.id,
            uid: room.host.id,
            title1: room.title,
            cover: room.cover,
            live: { ...publicProfileOf(room.host), cover: room.cover },
            status: 1,
            is_replay: '',
            virtual_playback: 86,
            now_playback: audience(room).size,
            attention: fans(room.host),
          })),
          ...(collect !== '1' && article
            ? [
                {
                  ...first,
                  id: article.id,
                  types: 2,
                  title1: article.title,
                  imgs: article.piclink,
                  like_number: article.like,
                  is_replay: '',
                  live: { nickname: article.author, username: '', avatar: '', cover: '' },
                },
              ]
            : []),
        ],
        page,
      ),
    )
  },
  getLiveVideoFeatureds: ({ id, types, ...page }, { user }) => stored(recommended(user, types === '1' ? '' : id, page)),
  deleteHomeLiveVideo: ({ id }, { me }) => {
    drop(me, id)
    return '删除成功'
  },
  submitVideoLike: ({ id }, { me }) => like(me, id),
  releaseVideo: (form, { me }) => {
    release(me, form)
    return '提交成功'
  },

  // ---- what is said about them
  getReplyCommentList: (wanted, { me }) => stored(commentsOn(me, wanted)),
  submitComment: ({ id, content, pid }, { me }) => {
    comment(me, id, content, pid)
    return '评论成功'
  },
  deleteComemnt: ({ id }, { me }) => {
    dropComment(me, id)
    return '删除成功'
  },
  getMyCommentList: (page, { me }) => stored(paged(commentsTo(me), page)),

  // ---- their authors
  getLiveRoomInfo: ({ id }, { user }) => {
    const who = memberById(id) ?? refuse('用户不存在')
    return stored({
      ...publicProfileOf(who),
      id: who.id,
      uid: who.id,
      title: '',
      grjj: who.signature,
      attention: fans(who),
      my_collect: followedBy(who).length,
      my_like: likesOf(who),
      collect: Number(follows(user, who)),
      im2: who.im,
    })
  },
  submitAttention: ({ id }, { me }) => follow(me, id),
  getMyAttention: (page, { me }) =>
    stored(
      paged(followedBy(me), page).map((who) => ({ ...publicProfileOf(who), uid: who.id, rating_cn: who.rating_cn })),
    ),
  getLiveApplyConfig: (_, { me }) => application(me),
  submitLiveApply: (form, { me }) => apply(me, form),
})
