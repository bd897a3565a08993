import { getShareholder, knownMember } from '@/api/shareholder'
import { useSubmit } from '@/common'
import type { Check } from '@/common/forms/submits'
import { maybe } from '@/domain/record'

interface Search {
  tel: string
  checks: Check[]
  found: (member: typeof knownMember) => unknown
}
const ALL = { is_all: 1 } as const
const { findUserByTel, regByTel } = getShareholder

/** Finds out whose phone number it is. Who is no member yet can become one on the spot; else nobody is found. */
export function useMemberSearch(plan: () => Search) {
  const register = useSubmit((tel: string, found: Search['found']) => ({
    confirm: {
      content: `手机号：${tel}，\n尚未注册，是否注册并进入下一步？`,
      confirmText: '立即注册',
    },
    send: () => regByTel.gives(knownMember)({ tel, ...ALL }),
    next: found,
  }))
  return useSubmit(() => {
    const { tel, checks, found } = plan()
    return {
      checks,
      send: () => findUserByTel.gives(maybe(knownMember))({ tel, ...ALL }),
      next: (member) => (member ? found(member) : register(tel, found)),
    }
  })
}
