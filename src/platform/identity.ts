import type { Answer } from './answer'
import { callCloud } from './cloud'
import { decided, sandbox } from './sandbox'

/** Whether somebody is who they say, by their face: the phone looks at it, the cloud judges. */
export async function verifyFace(): Promise<Answer<true>> {
  const metaInfo = navigator.userAgent
  const asked = await callCloud('getFaceCertifyId', { realName: '', idCard: '', metaInfo }, { certifyId: '' })
  // only a phone's own app can look; a browser knows what the sandbox panel says
  if (!asked?.certifyId || !decided(sandbox.face ?? 'failed', true).value) return { failed: '唤起实人认证失败' }
  const judged = await callCloud('getFaceResult', asked, { errCode: -1, authState: '' })
  if (!judged) return { failed: '获取认证结果失败' }
  return judged.errCode === 0 && judged.authState === 'SUCCESS' ? { value: true } : { failed: '认证失败' }
}
