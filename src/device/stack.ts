/** How the screens of a stack lie on one another. */
export const presentation: 'card' | 'transparentModal' = 'card'
