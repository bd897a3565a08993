import { expect, test } from 'vitest'
import { sign } from './work'

test('an address is signed without what follows its "#"', async () => {
  const signed = await sign('ticket-1', 'https://shop.example/pages/qw/index/index?a=1#top', 'nonce', 1_414_587_457)
  expect(signed).toEqual({
    nonceStr: 'nonce',
    timestamp: 1_414_587_457,
    signature: 'e00c6eb7184eefe974b80bc74fe83e517daeb3c7',
  })
})
