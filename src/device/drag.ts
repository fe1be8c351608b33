/*
 * What drags need in a browser. On a phone a list stops scrolling by its `scrollEnabled`, and a finger that has dragged
 * something clicks nothing.
 */

/** The page below doesn't scroll with a finger in `node` as long as `isHeld` says so. The result ends it. */
export const keepTouch = (_node: unknown, _isHeld: () => boolean): (() => void) => {
  return () => undefined
}

/** For the end of a drag. */
export const dropClick = (): void => undefined
