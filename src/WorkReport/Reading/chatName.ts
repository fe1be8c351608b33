const longest = 16
const shortened = 14

/** What a report's group chat is called: as typed, or by its members, of whom only whole names are shown. */
export function chatNameOf(typed: string, members: readonly {name: string}[]): string {
  if (typed.trim()) return typed.trim()
  const names = members.map(({name}) => name).join('、')
  if (names.length <= longest) return names
  return `${names.slice(0, shortened).split('、').slice(0, -1).join('、')}...`
}
