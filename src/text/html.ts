const references: Record<string, string> = {amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: ' '}

/** A text as HTML, fit for an attribute in double quotes too. */
export const toHtml = (text: string): string =>
  text.replace(/[&<>"]/g, sign => `&${Object.keys(references).find(name => references[name] === sign)};`)

function signOf(whole: string, name: string): string {
  const code = name.startsWith('#x') ? parseInt(name.slice(2), 16) : Number(name.slice(1))
  if (!name.startsWith('#')) return references[name] ?? whole
  return code <= 0x10ffff ? String.fromCodePoint(code) : whole
}

const plain = (html: string): string => html.replace(/&(#?\w+);/g, signOf)

/** What HTML says in plain lines, and the addresses of its pictures. */
export function readHtml(html: string): {text: string; pictures: string[]} {
  const pictures = (html.match(/<img\s[^<>]*>/gi) ?? [])
    .map(tag => /\ssrc\s*=\s*(?:"([^"]*)"|'([^']*)')/i.exec(tag))
    .map(found => plain(found?.[1] ?? found?.[2] ?? ''))
  const text = html.replace(/<br\b[^<>]*>|<\/(?:p|div|li|h\d)>/gi, '\n').replace(/<[^<>]*>/g, '')
  return {text: plain(text).trim(), pictures: pictures.filter(Boolean)}
}
