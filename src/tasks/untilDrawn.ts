/** Resolves once what has just changed is on the screen. What nobody waits for begins then: a phone does one thing at a time. */
export const untilDrawn = (): Promise<void> => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
