import { renderSVG } from 'uqr'

/** Where the picture of a code with this text is. */
export const qrcode = (text: string) => `/api/ewm?text=${encodeURIComponent(text)}`
export const drawCode = (text: string) =>
  new Response(renderSVG(text, { border: 4 }), { headers: { 'content-type': 'image/svg+xml' } })
