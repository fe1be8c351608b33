export const colours = {
  /** the ground of every screen */
  screen: '#F6F7F9',
  main: '#3770EB',
  title: '#353739',
  content: '#7F848B',
  tips: '#B4B8BE',
  /** thin lines between rows */
  line: '#E6E8EB',
}
