/** Prepared answers: some are sent at a tap, others are read out on the phone. */
import { type callScript, quickScript } from '@/api/qw'
import { parts } from '@/domain/record'
import { says } from '@/domain/search'
import type { Member } from '~/accounts/members'
import office from '~/data/office.json'
import { sheet } from '~/outside/documents'
import { findRow } from '~/rows'
import { table } from '~/seed'
import { actAs } from '~/staff/roles'
import { below, isOn, titleOf } from './shelves'

const scripts = table('scripts', { ...quickScript, cid: 0 }).map((one) => ({ ...one, file: sheet(one.file) }))

/** Those that are sent. Where only one level is shown, a category has what lies below it. */
export const quickShelves = office.scripts
export const quickScripts = (me: Member, { cid, title, types }: Record<'cid' | 'title' | 'types', string>) => {
  actAs(me, '0')
  return scripts
    .filter((one) => one.types && isOn(quickShelves, cid, one.cid))
    .filter((one) => says(title, one.title) && (!types || one.types === Number(types)))
    .map(({ cid, ...script }): typeof quickScript => script)
}

/** The messenger takes what belongs to a script, and nothing else. */
export function mediaIdOf(me: Member, address: string) {
  actAs(me, '0')
  const files = scripts.flatMap(({ piclink, file, video }) => [...parts(piclink), file, video]).filter(Boolean)
  const at = files.findIndex((file) => address.endsWith(file))
  return at < 0 ? '' : `media-${at + 1}`
}

const asCall = ({ id, cid, title, content }: (typeof scripts)[number]): typeof callScript => ({
  id,
  cid: titleOf(office.calls, cid),
  title,
  answer: content,
})
export const callShelves = (parent: string) => below(office.calls, parent)
export function callScripts(me: Member, { cid, title }: Record<'cid' | 'title', string>) {
  actAs(me, '0')
  const calls = scripts.filter(({ types }) => !types)
  return calls.filter((one) => says(title, one.title) && isOn(office.calls, cid, one.cid)).map(asCall)
}
export function callScriptOf(me: Member, id: string) {
  actAs(me, '0')
  return asCall(findRow(scripts, id))
}
