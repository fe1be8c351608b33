import type {ImFrame} from './records'

/** For tests: the server's end of a socket. It says nothing by itself, and `close` is never answered. */
export class Line {
  static all: Line[] = []
  sent: ImFrame[] = []
  onopen = () => {}
  onclose = () => {}
  onmessage = (_event: {data: string}) => {}
  constructor() {
    Line.all.push(this)
  }
  close(): void {}
  send(text: string): void {
    this.sent.push(JSON.parse(text))
  }
  gives(body: object, code = 10200): void {
    this.onmessage({data: JSON.stringify({code, errorMsg: '', body})})
  }
  accepts(): void {
    this.onopen()
    this.gives({type: 9001})
  }
  /** What it was sent of one type. */
  got = (type: number) => this.sent.map(({body}) => body).filter(body => body.type === type)
}
Object.assign(globalThis, {WebSocket: Line})
