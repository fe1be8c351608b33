import type * as Phone from './clipboard'

export const copyText: typeof Phone.copyText = text => void navigator.clipboard?.writeText(text).catch(() => undefined)
