import { expect, test } from 'vitest'
import { auctionInfo, bidRange } from './promotion'
import { shaped } from './record'

test.each([
  ['up by 5 to 20', { auction_amplitude: '5', auction_amplitude_max: '20' }, [10500, 12000]],
  ['down by 5 to 20', { auction_types: 1, auction_amplitude: '5', auction_amplitude_max: '20' }, [8000, 9500]],
  ['up by 5 or more', { auction_amplitude: '5', auction_amplitude_max: '0' }, [10500, Number.POSITIVE_INFINITY]],
  ['down by 5 or more', { auction_types: 1, auction_amplitude: '5' }, [0, 9500]],
])('bids go %s', (_, terms, range) => {
  expect(bidRange(shaped({ auction_price: '100.00', ...terms }, auctionInfo))).toEqual(range)
})
