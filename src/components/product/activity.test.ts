import { expect, test } from 'vitest'
import { KIND } from '@/domain/product'
import { activityItem } from '@/domain/promotion'
import { shaped } from '@/domain/record'
import { pitchOf } from './activity'

const flash = { types: KIND.flashSale, price: '69', limit_price: '45', limit_types: '未开始' }

test.each([
  ['points', { types: '2', price: '25.9', score_rob: '650' }, '积分 650.00 立即下单'],
  ['bargain', { types: 3, price: '10.1', bargain_price: '0.3' }, '最低砍至 ￥9.80 ￥10.1 速抢'],
  ['group', { types: 4, price: '100', group_discount: '8', real_sale: 12 }, '已拼12件 ￥80.00 单买价 ￥100 去拼团'],
  ['flash sale to come', { ...flash, limit_time: 86400 }, 'HH:mm:ss ￥45 预估到手价 预约'],
  ['flash sale later than tomorrow', { ...flash, limit_time: 86401 }, 'DD天HH:mm:ss ￥45 预估到手价 预约'],
  ['flash sale with a reminder', { ...flash, limit_is_notice: '1' }, 'HH:mm:ss ￥45 预估到手价 已预约'],
  ['flash sale that runs', { ...flash, limit_types: '已开始' }, 'HH:mm:ss ￥45 预估到手价 抢购'],
  ['flash sale whose state nobody knows', { ...flash, limit_types: '' }, '￥69 立即购买'],
  ['auction without a bid', { types: 18, starting_price: '39' }, /起拍价: 39 .* ￥0 去竞拍/],
  ['places left', { types: 19, price: '9', group_buy_number: 5, group_buy_join: 3 }, /差 2 个名额开团.* 原价 ￥9 /],
  ['all places taken', { types: 19, group_buy_number: 5, group_buy_join: 5 }, /差 5 个名额开团/],
  ['free', { types: 24, price: '19.9' }, '￥0 ￥19.9 零元购'],
  ['any other kind', { types: 21, price: '300' }, '￥300 立即购买'],
])('%s', (_, fields, said) => {
  const { facts, format, lead, points, price, tip, formerly, former, action } = pitchOf(
    shaped(fields, activityItem),
    '积分',
  )
  const money = (amount?: string) => amount && `￥${amount}`
  const words = [facts, format, lead, points, money(price), tip, formerly, money(former), action]
  expect(words.filter(Boolean).join(' ')).toMatch(typeof said === 'string' ? new RegExp(`^${said}$`) : said)
})
