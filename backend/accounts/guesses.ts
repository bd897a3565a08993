import { now } from '~/clock'
import { refuse } from '~/core'

/** Nobody gets far by guessing: after ten wrong ones in a row a secret rests for some minutes. */
export function guesses(secret: string, minutes: number) {
  let wrong = 0
  let until = 0
  const rests = () => until > now()
  function checkRest() {
    if (rests()) refuse(`${secret}错误次数过多，请${Math.ceil((until - now()) / 60)}分钟后再试`)
  }
  /** While it rests nothing counts: that it rests longer would tell a wrong one from a right one. */
  function missed() {
    if (!rests() && ++wrong % 10 === 0) until = now() + minutes * 60
  }
  return {
    rests,
    missed,
    checkRest,
    /** Refuses what is wrong, and while it rests everything. */
    judge(isRight: boolean, why: string) {
      checkRest()
      if (isRight) wrong = 0
      else {
        missed()
        checkRest()
        refuse(why)
      }
    },
  }
}
