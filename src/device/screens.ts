/** Lets the trial phone open any screen of a page, also those that no control leads to. A real phone never does. */
export function offerScreens(_open: (name: string, parameters?: object) => void): () => void {
  return () => undefined
}
