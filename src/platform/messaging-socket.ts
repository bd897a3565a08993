/** The messaging client of a service that speaks JSON over a WebSocket. */
import { after } from '@/domain/after'
import type { MessagingClient, MessagingEvents, MessagingService } from './messaging'

/** What the client says. */
export interface Call {
  id: number
  call: 'login' | 'ping' | keyof MessagingService
  args: unknown[]
}
/** What the service says: its answer to a call, or an event. */
export type Word = Answer | News
interface Answer {
  id: number
  result?: unknown
  error?: string
}
export type News = {
  [K in keyof MessagingEvents]: { event: K; what: Parameters<MessagingEvents[K]> }
}[keyof MessagingEvents]

const PATIENCE = 8000
/** Nobody tells when a network has gone: so often the service is asked whether it is still there. */
const PULSE = 30_000
const UPLOAD_PATIENCE = 120_000
const FIRST_PAUSE = 1000
const LONGEST_PAUSE = 30_000
const LOST = '网络异常，请稍后重试'

/** One connection, until it breaks. */
class Line {
  over = false
  onEnd = () => {}
  private readonly socket: WebSocket
  private readonly opened: Promise<unknown>
  private readonly waiting = new Map<number, (answer: Omit<Answer, 'id'>) => void>()
  private calls = 0
  private readonly pulse = setInterval(() => void this.call('ping').catch(() => {}), PULSE)

  constructor(address: string, heard: (news: News) => void) {
    this.socket = new WebSocket(address)
    this.opened = new Promise((resolve) => {
      this.socket.onopen = resolve
    })
    this.socket.onclose = () => this.end()
    this.socket.onmessage = ({ data }) => {
      const word = JSON.parse(data) as Word
      if ('event' in word) heard(word)
      else this.waiting.get(word.id)?.(word)
    }
  }

  async call<T>(call: Call['call'], ...args: unknown[]): Promise<T> {
    if (this.over) throw new Error(LOST)
    return new Promise((resolve, reject) => {
      const id = ++this.calls
      // without an answer the line is dead, whatever the phone believes
      const timer = setTimeout(() => this.end(), PATIENCE)
      this.waiting.set(id, ({ result, error }) => {
        clearTimeout(timer)
        this.waiting.delete(id)
        if (error === undefined) resolve(result as T)
        else reject(new Error(error))
      })
      void this.opened.then(() => this.socket.send(JSON.stringify({ id, call, args } satisfies Call)))
    })
  }

  end() {
    if (this.over) return
    this.over = true
    clearInterval(this.pulse)
    this.socket.onmessage = null
    this.socket.close()
    for (const answer of this.waiting.values()) answer({ error: LOST })
    this.onEnd()
  }
}

interface Session {
  userID: string
  userSig: string
  line?: Line
}

/** `address`: where the service is reached by HTTP; files are stored there, all else goes over the socket. */
export function connectMessaging(address: string, events: MessagingEvents): MessagingClient {
  /** Who is signed in, or about to be. */
  let session: Session | undefined

  async function open(mine: Session) {
    const line = new Line(address.replace(/^http/, 'ws'), ({ event, what }) =>
      (events[event] as (...what: unknown[]) => void)(...what),
    )
    mine.line = line
    try {
      await line.call('login', mine.userID, mine.userSig)
    } catch (error) {
      if (!line.over && session === mine) {
        session = undefined // refused: trying again takes another signature
        events.notReady()
      }
      line.end()
      throw error
    }
    line.onEnd = () => {
      if (session !== mine) return
      events.notReady()
      void comeBack(mine)
    }
    events.ready()
  }

  /** While there is no connection the client tries again by itself, as long as it isn't signed out. */
  async function comeBack(mine: Session, pause = FIRST_PAUSE): Promise<void> {
    await after(pause)
    if (!navigator.onLine) await new Promise((resolve) => addEventListener('online', resolve, { once: true }))
    if (session === mine) await open(mine).catch(() => comeBack(mine, Math.min(pause * 2, LONGEST_PAUSE)))
  }

  function logout() {
    const line = session?.line
    session = undefined
    line?.end()
  }

  const call =
    (name: keyof MessagingService) =>
    <T>(...args: unknown[]) =>
      session?.line?.call<T>(name, ...args) ?? Promise.reject<T>(new Error('聊天服务未连接，请稍后重试'))

  return {
    async login(userID, userSig) {
      logout()
      const mine: Session = { userID, userSig }
      session = mine
      try {
        await open(mine)
      } catch (error) {
        if (session === mine) void comeBack(mine)
        throw error
      }
    },
    logout,
    upload: (file, told) => store(`${address}/file`, session, file, told),
    getConversationList: call('getConversationList'),
    getConversationProfile: call('getConversationProfile'),
    deleteConversation: call('deleteConversation'),
    setMessageRead: call('setMessageRead'),
    getMessageList: call('getMessageList'),
    sendMessage: call('sendMessage'),
    revokeMessage: call('revokeMessage'),
    modifyMessage: call('modifyMessage'),
    updateMyProfile: call('updateMyProfile'),
    updateGroupProfile: call('updateGroupProfile'),
    joinRoom: call('joinRoom'),
    leaveRoom: call('leaveRoom'),
    getGroupMemberList: call('getGroupMemberList'),
    setGroupMemberRole: call('setGroupMemberRole'),
  }
}

/** `fetch` doesn't tell how much has been sent. */
const store = (to: string, session: Session | undefined, file: Blob, told?: (share: number) => void) =>
  new Promise<string>((resolve, reject) => {
    const lost = () => reject(new Error(LOST))
    const request = new XMLHttpRequest()
    request.open('POST', to)
    request.timeout = UPLOAD_PATIENCE
    request.upload.onprogress = ({ loaded, total }) => told?.(loaded / total)
    request.onload = () => {
      if (request.status === 200) resolve(request.responseText)
      else if (request.status < 500) reject(new Error(request.responseText))
      else lost()
    }
    request.onerror = request.ontimeout = lost
    const form = new FormData()
    form.set('account', session?.userID ?? '')
    form.set('signature', session?.userSig ?? '')
    form.set('file', file)
    request.send(form)
  })
