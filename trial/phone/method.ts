/** What the host's methods can do with the phone. */
export type Phone = {
  /** closes the page on top */
  closePage: () => void
  emit: (event: string, payload?: unknown) => void
  /** the number on a component's icon; 0 takes it away */
  setBadge: (component: string, count: number) => void
  /** closes all pages */
  home: () => void
  /** opens another component for the same user */
  open: (component: string, details?: object) => void
  /** the user does something outside the app, and gets the company's answer */
  act: (does: string, details?: object) => Promise<any>
  /** whether somebody has told the phone to refuse this method now */
  refuses: (method: string) => boolean
}

/** Some methods tell by a promise when they are done. */
export type Method = (phone: Phone, ...args: any[]) => void | Promise<void>
