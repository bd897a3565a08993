import { expect, test } from 'vitest'
import { SECTORS, turnTo } from './wheel'

test('the wheel stops within a sector of the prize that was drawn, after three turns', () => {
  for (const level of [0, 1, 2, 3])
    for (const share of [0, 0.3, 0.7, 0.999]) {
      const angle = -turnTo(level, () => share) - 1080
      expect(SECTORS[Math.floor(angle / 45)]).toBe(level)
      expect(angle % 45).toBeGreaterThanOrEqual(10)
      expect(angle % 45).toBeLessThanOrEqual(35)
    }
})
