import type * as Phone from './documents'

export const openDocument: typeof Phone.openDocument = async ({url}) => {
  const page = window.open(url, '_blank')
  if (!page) throw new Error('the browser opened nothing')
  page.opener = null
}
