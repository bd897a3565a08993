import { expect, test } from 'vitest'
import { type Fen, fen } from './money'
import {
  allowedBid,
  auctionInfo,
  auctionStage,
  bargainInfo,
  bargainStage,
  bidRange,
  flashOffer,
  groupBuyRecord,
  limitActivity,
  nextCut,
  purchaseState,
} from './promotion'
import { shaped } from './record'

test.each([
  ['up by 5 to 20', { auction_amplitude: '5', auction_amplitude_max: '20' }, [10500, 12000]],
  ['down by 5 to 20', { auction_types: 1, auction_amplitude: '5', auction_amplitude_max: '20' }, [8000, 9500]],
  ['up by 5 or more', { auction_amplitude: '5', auction_amplitude_max: '0' }, [10500, Number.POSITIVE_INFINITY]],
  ['down by 5 or more', { auction_types: 1, auction_amplitude: '5' }, [1, 9500]],
  ['down to a cent', { auction_types: 1, auction_amplitude: '200', auction_amplitude_max: '300' }, [1, 1]],
])('bids go %s', (_, terms, range) => {
  expect(bidRange(shaped({ auction_price: '100.00', ...terms }, auctionInfo))).toEqual(range)
})

test.each([
  [0, 101, 105],
  [0, 130, 120],
  [0, 110.5, 110.5],
  [1, 99, 95],
  [1, 70, 80],
])('with the price at 100 and steps of 5 to 20, down %i: %d becomes %d', (auction_types, typed, allowed) => {
  const terms = { auction_types, auction_price: '100', auction_amplitude: '5', auction_amplitude_max: '20' }
  expect(allowedBid(shaped(terms, auctionInfo), fen(typed))).toBe(fen(allowed))
})

test.each([
  ['未开始', 60, 'coming'],
  ['拍卖中', 60, 'open'],
  ['拍卖中', 0, 'over'],
  ['已成交', 0, 'over'],
])('an auction that is said to be %s for %i s', (auction_title, auction_countdown, stage) => {
  expect(auctionStage(shaped({ auction_title, auction_countdown }, auctionInfo))).toBe(stage)
})

const cuts = (number: number) => Array.from({ length: number }, () => ({ money: '1' }))
test.each([
  ['before the first cut', { flag: 0 }, 'new'],
  ['with friends missing', { flag: 1, my_time: 60, my_time2: 90, bargain_ar: cuts(3) }, 'running'],
  ['at its floor', { flag: 1, my_time2: 90, bargain_ar: cuts(5) }, 'ready'],
  ['when the time to bargain is over', { flag: 2, my_time2: 90, bargain_ar: cuts(3) }, 'unpaid'],
  ['when nobody has paid in time', { flag: 2, bargain_ar: cuts(3) }, 'over'],
  ['at its floor, when nobody has paid in time', { flag: 1, bargain_ar: cuts(5) }, 'over'],
])('a bargain %s', (_, fields, stage) => {
  expect(bargainStage(shaped({ bargain_number: 5, ...fields }, bargainInfo))).toBe(stage)
})

test.each([0, 0.5, 0.999])('cuts end exactly at the floor, with luck %d', (luck) => {
  let left = 49_99
  const taken = [5, 4, 3, 2, 1].map((missing) => {
    const cut = nextCut(left as Fen, missing, luck)
    left -= cut
    return cut
  })
  expect(Math.min(...taken)).toBeGreaterThan(0)
  expect(left).toBe(0)
})

test.each([
  ['runs', { types: '已开始', distance_end_time: 60 }, 7, [true, '80.00', 70, 3, 60]],
  ['has sold more than there was', { types: '已开始' }, 12, [true, '80.00', 100, 0, 0]],
  ['is to come', { types: '未开始', distance_begin_time: 90, distance_end_time: 990 }, 0, [false, '80.00', 0, 10, 90]],
])('a flash sale that %s', (_, fields, real_sale, offer) => {
  const product = { price: '100', discount_rob: 8, discount_limit: 10, real_sale }
  const { runs, price, sold, left, seconds } = flashOffer(shaped({ ...fields, product }, limitActivity))
  expect([runs, price, sold, left, seconds]).toEqual(offer)
})

test('how a group purchase went', () => {
  const said = [[0, 0], [0, '1'], [0, 2], [2, 1], [0]].map(([status, user_status]) =>
    purchaseState(shaped({ status, user_status }, groupBuyRecord.group_buy)),
  )
  expect(said).toEqual(['拼购中', '已拼中', '未拼中', '活动取消', undefined])
})
