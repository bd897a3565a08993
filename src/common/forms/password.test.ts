import { expect, test } from 'vitest'
import { decrypted } from '../../../backend/accounts/key'
import { rsaEncrypt } from './password'

test.each(['', '123456', 'pässwörd 密码 🍓', 'x'.repeat(107)])('the backend reads %j', (password) => {
  const secrets = Array.from({ length: 20 }, () => rsaEncrypt(password))
  expect(new Set(secrets).size).toBe(20)
  expect(secrets.map((secret) => secret && decrypted(secret))).toEqual(secrets.map(() => password))
  expect(secrets.every((secret) => secret && secret.length === 172)).toBe(true)
})

test('what does not fit gives nothing to send', () => {
  expect(rsaEncrypt('x'.repeat(108))).toBe(false)
})
