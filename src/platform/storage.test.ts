import { afterEach, expect, test, vi } from 'vitest'
import { storage } from './storage'

afterEach(() => vi.unstubAllGlobals())

test('what a full phone refuses lives on, and is kept as soon as there is room', () => {
  const kept = new Map([['lifeData', '{"n":1}']])
  let full = true
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => kept.get(name) ?? null,
    setItem(name: string, text: string) {
      if (full) throw new DOMException('', 'QuotaExceededError')
      kept.set(name, text)
    },
  })
  storage.write('lifeData', { n: 2 })
  expect([storage.read('lifeData'), kept.get('lifeData')]).toEqual([{ n: 2 }, '{"n":1}'])
  full = false
  storage.write('other', 1)
  expect(kept.get('lifeData')).toBe('{"n":2}')
})

test('a damaged record, or storage that refuses everything, reads as nothing', () => {
  vi.stubGlobal('localStorage', { getItem: () => '{"n":' })
  expect(storage.read('damaged')).toBe(null)
  vi.stubGlobal('localStorage', undefined)
  expect(storage.read('refused')).toBe(null)
})
