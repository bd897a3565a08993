const BLOCKS = 'p, div, section, article, h1, h2, h3, h4, h5, h6, ul, ol, li, table, tr, td, th, blockquote, figure'

/** Text and pictures of a stored detail; each paragraph is a line. It is only read: nothing in it runs or is loaded. */
export function readDetail(markup: string) {
  const { body } = new DOMParser().parseFromString(markup.replace(/[ \t\r\n]+/g, ' '), 'text/html')
  for (const unseen of body.querySelectorAll('script, style, template')) unseen.remove()
  for (const end of body.querySelectorAll('br')) end.replaceWith('\n')
  const photos: string[] = []
  for (const image of body.querySelectorAll('img')) {
    photos.push(image.getAttribute('src') ?? '')
    const box = image.closest('p')
    image.remove()
    if (!box?.textContent.trim() && !box?.querySelector('img')) box?.remove()
  }
  return { text: linesOf(body).join('\n'), photos: photos.filter(Boolean) }
}

function linesOf(node: Element): string[] {
  const lines: string[] = []
  let line = ''
  const end = () => {
    if (line.trim()) lines.push(...line.split('\n').map((text) => text.replace(/^ +| +$/g, '')))
    line = ''
  }
  for (const child of node.childNodes)
    if (child instanceof Element && (child.matches(BLOCKS) || child.querySelector(BLOCKS))) {
      end()
      lines.push(...linesOf(child))
    } else line += child.textContent
  end()
  return lines.length || !node.matches('p') ? lines : ['']
}
