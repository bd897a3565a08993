/**
 * The main key of the phone's keyboard leads from field to field: `v-bind="mainKey"`. At the last one of a form it sends
 * that; elsewhere it puts the keyboard away.
 */
export const mainKey = {
  onFocus({ target }: Event) {
    const field = target as HTMLInputElement
    field.enterKeyHint = following(field) ? 'next' : field.form ? 'go' : 'done'
  },
  onKeydown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.keyCode === 229) return // 229: still choosing characters
    const field = event.target as HTMLInputElement
    const next = following(field)
    if (next || !field.form) event.preventDefault()
    if (next) next.focus()
    else if (!field.form) field.blur()
  },
}

/** The main key sends a text of several lines: `v-bind="sendKey(send)"`. Not heard as a key, which also chooses characters. */
export const sendKey = (send: () => unknown) => ({
  enterkeyhint: 'send' as const,
  onBeforeinput(event: Event) {
    if ((event as InputEvent).inputType !== 'insertLineBreak') return
    event.preventDefault()
    void send()
  },
})

/** The field that follows in the same form, pop-up or page. */
function following(field: HTMLInputElement) {
  const around = field.closest('form, [role=dialog], main')
  const fields = [...(around?.querySelectorAll<HTMLInputElement>('input, textarea') ?? [])]
  return fields.slice(fields.indexOf(field) + 1).find((one) => !one.disabled && one.offsetParent)
}
