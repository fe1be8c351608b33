import {SUCCESS} from '../http/envelope'
import {isRecord, parseJson} from '../text/json'
import {ImMessageType, type ImFrame} from './records'

/** `none`: nobody is logged in, or the login has ended. `connected`: the server has accepted the token. */
export type Connection = 'none' | 'connecting' | 'connected' | 'lost'

type Settings = {
  address: () => string
  /** ms from a heartbeat's answer to the next heartbeat, and the longest that any answer may take */
  pace: number
  tokenCheck: () => ImFrame
  heartCheck: () => ImFrame
  onFrame: (frame: ImFrame) => void
  onChange: (connection: Connection) => void
}

/** After how many ms a lost line is first tried again. */
const soon = 2000

/** Phones drop lines without a word while nobody looks. Whoever comes back waits so long for a sign of life, in ms. */
const signOfLife = 8000

/**
 * The line to the chat server. A lost one is opened again as long as the login holds and somebody is looking: at
 * once when he sends something or comes back, otherwise soon, and then less and less often, down to the heartbeat's pace.
 */
export function createSocket({address, pace, tokenCheck, heartCheck, onFrame, onChange}: Settings) {
  let socket: WebSocket | undefined
  let connection: Connection = 'none'
  let watched = false
  let timer: ReturnType<typeof setTimeout> | undefined

  /** Only one thing is ever due: the next heartbeat, the end of waiting for an answer, or another try. */
  function next(step: () => void, wait = pace): void {
    clearTimeout(timer)
    timer = setTimeout(step, wait)
  }

  function become(now: Connection): void {
    connection = now
    onChange(now)
  }

  /** Doesn't wait for the socket's end: a silent one never reports it. */
  function drop(now: 'none' | 'lost'): void {
    clearTimeout(timer)
    const old = socket
    socket = undefined
    old?.close()
    if (connection !== now) become(now)
  }

  /** When the next try is due. Those that the user calls for in between don't put it off. */
  let due = 0
  /** how long the try after that waits; a line that has carried a heartbeat begins anew */
  let pause = soon
  function closed(): void {
    drop('lost')
    const now = Date.now()
    // The phone's clock may have been set back.
    if (due <= now || due > now + pace) {
      due = now + pause
      pause = Math.min(2 * pause, pace)
    }
    if (watched) next(connect, due - now)
  }

  /** No answer came in time. That was long enough, so another try is due already. */
  function silent(): void {
    drop('lost')
    retry()
  }

  function connect(): void {
    const mine = new WebSocket(address())
    socket = mine
    const whileMine =
      <Event>(step: (event: Event) => void) =>
      (event: Event) => {
        if (socket === mine) step(event)
      }
    mine.onopen = whileMine(() => write(tokenCheck()))
    mine.onmessage = whileMine(({data}: {data?: unknown}) => hear(parseJson(data)))
    mine.onerror = whileMine(closed)
    mine.onclose = whileMine(closed)
    next(silent)
    become('connecting')
  }

  const write = (frame: ImFrame): void => socket?.send(JSON.stringify(frame))

  function beat(patience = pace): void {
    write(heartCheck())
    next(silent, patience)
  }

  function hear(frame: unknown): void {
    if (!isRecord(frame)) return
    const {code, body} = frame as ImFrame
    const answers = code === SUCCESS ? body?.type : undefined
    // Nothing but the token check has been asked yet, and its refusal may come without a body that says so.
    if (connection === 'connecting' && code !== SUCCESS) drop('none')
    if (connection === 'connecting' && answers === ImMessageType.TOKEN_CHECK) become('connected')
    onFrame(frame as ImFrame)
    if (connection !== 'connected') return
    if (answers === ImMessageType.TOKEN_CHECK) beat()
    if (answers === ImMessageType.HEART_CHECK) {
      pause = soon
      next(beat)
    }
  }

  const retry = (): void => {
    if (connection === 'lost' && watched) connect()
  }

  function isUp(): boolean {
    retry()
    return connection === 'connected'
  }

  return {
    /** After a login: leaves the old line and opens a new one. */
    start(): void {
      drop('none')
      connect()
    },

    /** Until the next login. */
    end: (): void => drop('none'),

    /** Whether something can go out. The user wants to send, so a lost line is opened again at once. */
    isUp,

    /** False when the frame couldn't go out. */
    send(frame: ImFrame): boolean {
      const goes = isUp()
      if (goes) write(frame)
      return goes
    },

    /** Whether a page is there and the app in front. */
    watch(now: boolean): void {
      if (now === watched) return
      watched = now
      if (!now && connection === 'lost') clearTimeout(timer)
      if (now) retry()
      // Timers rest while another app or a page of the host is in front, so nobody has asked since.
      if (now && connection === 'connected') beat(signOfLife)
    },
  }
}

export type Line = ReturnType<typeof createSocket>
