import { expect, test } from 'vitest'
import { charged, queried } from './gateways'

const wechat = (result_code: string, more = {}) => ({ return_code: 'SUCCESS', result_code, ...more })
const state = (trade_state: string, trade_state_desc = '') => wechat('SUCCESS', { trade_state, trade_state_desc })
const alipay = (response: object) => ({ alipay_trade_pay_response: response, alipay_trade_query_response: response })

test.each([
  [charged('wechat', wechat('SUCCESS')), 'paid'],
  [charged('wechat', wechat('FAIL', { err_code: 'USERPAYING', err_code_des: '请输入密码' })), 'waiting', '请输入密码'],
  [charged('wechat', wechat('FAIL', { err_code: 'NOTENOUGH', err_code_des: '余额不足' })), 'refused', '余额不足'],
  [charged('wechat', { return_code: 'FAIL' }), 'failed'],
  [charged('wechat', undefined), 'failed'],
  [queried('wechat', state('SUCCESS')), 'paid'],
  [queried('wechat', state('USERPAYING')), 'waiting'],
  [queried('wechat', state('REVOKED', '已撤销')), 'refused', '已撤销'],
  [queried('wechat', { return_code: 'FAIL', return_msg: '签名错误' }), 'refused', '签名错误'],
  [charged('alipay', alipay({ code: 10000 })), 'paid'],
  [charged('alipay', alipay({ code: '10003' })), 'waiting'],
  [charged('alipay', alipay({ code: '40004', sub_msg: '付款码无效' })), 'refused', '付款码无效'],
  [charged('alipay', {}), 'refused', '支付失败'],
  [queried('alipay', alipay({ code: '10000', trade_status: 'TRADE_SUCCESS' })), 'paid'],
  [queried('alipay', alipay({ code: '10000', trade_status: 'TRADE_CLOSED' })), 'refused', '支付失败'],
])('%o is %s', (charge, is, text = '') => {
  expect(charge).toEqual({ is, text })
})
