import type * as Phone from './documents'

export const openDocument: typeof Phone.openDocument = async ({url}) => {
  if (!window.open(url, '_blank', 'noopener')) throw new Error('the browser opened nothing')
}
