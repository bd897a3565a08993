import { type Answer, reason } from './answer'

/** A part of a page as a picture, just as it is seen; gives its address. */
export async function drawPaper(paper: HTMLElement): Promise<Answer<string>> {
  try {
    const { domToJpeg } = await import('modern-screenshot')
    return { value: await domToJpeg(paper, { scale: 3, quality: 0.92, backgroundColor: '#fff' }) }
  } catch (error) {
    return { failed: reason(error) }
  }
}
