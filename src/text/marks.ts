type Piece = {text: string; marked: boolean}

/** Cuts a text so that each place where the word stands can be drawn in another colour. */
export function markWord(text: string, word: string): Piece[] {
  if (!word) return [{text, marked: false}]
  return text
    .split(word)
    .flatMap((between, place) => [
      ...(place > 0 ? [{text: word, marked: true}] : []),
      ...(between ? [{text: between, marked: false}] : []),
    ])
}
