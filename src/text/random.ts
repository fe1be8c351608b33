/** Texts that only have to differ from one another; nothing secret is made of them. */
export function randomText(length: number, alphabet: string): string {
  return Array.from({length}, () => alphabet[Math.floor(Math.random() * alphabet.length)]).join('')
}

export const uniqueId = (): string =>
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, letter => {
    const digit = Math.floor(Math.random() * 16)
    return (letter === 'x' ? digit : (digit & 3) | 8).toString(16)
  })
