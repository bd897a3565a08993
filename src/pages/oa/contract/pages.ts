/** The pages of a contract on their way from paper to pictures that the server keeps. */
import { uploadPicture } from '@/common/phone/uploads'
import { drawPaper } from '@/platform/paper'

/** The code that a number has got last, and when it can get another (in ms). */
export interface SentCode {
  ticket: string
  again: number
}

/** A picture of each page; nothing when one can't be drawn. */
export async function drawn(papers: readonly HTMLElement[]): Promise<string[] | undefined> {
  const pictures: string[] = []
  try {
    await import('@/components/show/markup') // without it the texts are still missing
    await new Promise((done) => setTimeout(done))
    // one by one: phones have little memory
    for (const paper of papers) {
      const { value } = await drawPaper(paper)
      if (!value) return undefined
      pictures.push(value)
    }
    return pictures
  } catch {
    return undefined
  }
}

/** Where the server keeps the pictures, in their order; nothing unless it has them all. */
export async function kept(pictures: readonly string[]): Promise<string[] | undefined> {
  const paths: string[] = []
  for (const picture of pictures) {
    const { value } = await uploadPicture(await (await fetch(picture)).blob())
    if (!value) return undefined
    paths.push(value)
  }
  return paths
}
