import { constants, privateDecrypt } from 'node:crypto'
import { isFresh } from '~/clock'

/** The counterpart of the key that development builds encrypt passwords with. It opens nothing else. */
const KEY = `-----BEGIN PRIVATE KEY-----
MIICdQIBADANBgkqhkiG9w0BAQEFAASCAl8wggJbAgEAAoGBAN7/8eLsN4bQM7Dt
Qsd/FuIrPQthBN5dEjpvIoMf/0NrIKREXAe+e0ICP7Ulo/4+Bt4jUJ/NFg47TatP
KLOwk5uiPAlcFDzkAveVu8IyCoFxOMa3o/TMXCPYcpmyXIWGDB5n/9FtWu4E3hef
7MP8S4/fJlbSDOKfYGsPioTYTB5lAgMBAAECgYBR0RwBQuOYfdkJR/OhWDqgHncW
LrFnmEQw1keWTm4MYUinnEEbwkJc1JBlOPszM7S3WcOh7c/yxsVXXgKz8swktTV0
rWjW+8KtEsVMyhrCdDjQjCbmQHru9SfIH3/oS6JJ0I9wc2iLS4vo48j779W0q3Uv
JRyqJ8UJPpVcttxjIQJBAP5OTJU6DHSUOKHk9W4qmXegmj0axm/lB1eWtHLOEHzl
G0DEyxPTfNuYDNvgJ/hWCYTqrqWObptmAENBPh0PjE0CQQDgfEFiBcMQ4gJHCgEp
9cS+x3gHLI+lkEaGYytoNIxFkPPw0r1+9oL44dSkJy/C/yebD/eS4qV/LghBkxN5
zQZ5AkBBnNgbhG+kQH3gH1/Hfcw81j4VV+wtAI2FZsfF+y672qzOaDfxNJa5XaCr
tkj5xNEN7zMCWh5lj8qvj4zEGLfdAkBmaCjHl8tSA1h4odbAFo8HXSWjWC+7nqKd
odXmdrpa7fJqtSifJ8O91//SVtISCaY+tb0CNAS9jPlVOMwUr3Q5AkB9ITrJpORd
DXywVdI1X7f9wBoMUGgLSbLFavYMnRjneuuWHag3hqtbRbPmzBVIoYAwdLEmPvSc
szngIc3TNM8c
-----END PRIVATE KEY-----`

/** The password that the app has encrypted with the time behind it; nothing when it is no such text, or an old one. */
export function decrypted(text: string): string | undefined {
  try {
    // Node refuses to take this padding off, since it can't do it in constant time
    const block = privateDecrypt({ key: KEY, padding: constants.RSA_NO_PADDING }, Buffer.from(text, 'base64'))
    const end = block.indexOf(0, 2)
    const message = block.toString('utf8', end + 1)
    if (block[0] === 0 && block[1] === 2 && end >= 10 && isFresh(Number(message.slice(-10))))
      return message.slice(0, -10)
  } catch {
    // not even of the right length
  }
}
