import { getLottery } from '@/api/lottery'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { draw, drawsOf, lotteriesNamed, lotteryFor } from './lottery'

export default answers(getLottery, {
  getNineLotteryIndex: () => '',
  getNineLotteryInfo: ({ id }) => stored(lotteryFor(id)),
  getNineLotteryList: ({ title, ...page }) => stored(paged(lotteriesNamed(title), page)),
  getNineLotteryRecord: ({ status, ...page }, { me }) => stored(paged(drawsOf(me, status), page)),
  startNineLottery: ({ id }, { me }) => draw(me, id),
})
