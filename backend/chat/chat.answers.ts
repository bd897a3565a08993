import { getChat } from '@/api/chat'
import { answers } from '~/core'
import { stateOf } from '~/money/payments'
import { settingsOf } from '~/platform/settings'
import { paged } from '~/rows'
import { table } from '~/seed'
import { askedOf, friendsOf } from './friends'

const groups = table('groups', { id: 0, title: '', avatar: '', members: '' }).map(({ members, ...group }) => ({
  ...group,
  im: `g${group.id}`,
  members: members.split('@'),
}))

export default answers(getChat, {
  checkPayment: ({ oid }, { me }) => stateOf(me, oid),
  getNowRedStatus: () => [],
  getBuddyList: (page, { me }) => paged(friendsOf(me), page),
  getGroupList: (page, { me }) =>
    paged(
      groups
        .filter(({ members }) => members.includes(String(me.id)))
        .map(({ members, ...group }) => ({ ...group, remark: '', is_disturb: 0 })),
      page,
    ),
  getFriendAddList: (page, { me }) => paged(askedOf(me), page),
  getConfigInfo: ({ cate }) => settingsOf(cate),
})
