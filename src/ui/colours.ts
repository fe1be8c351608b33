/** Every colour of the app, by what it is for. */
export const colours = {
  main: '#3770EB',
  white: '#FFFFFF',
  black: '#000000',

  // texts, from dark to pale
  title: '#353739',
  /** the titles of the chats */
  chatTitle: '#34363B',
  /** names of tools and links */
  tool: '#51555D',
  /** what is read beside the titles, down to the smallest line */
  content: '#6D7279',
  remark: '#757A82',
  grey: '#7F848B',
  quiet: '#959BA6',
  /** answers that can be chosen in a chat */
  answer: '#A6B1BF',
  /** what a field waits for, and what can't be used */
  tips: '#B4B8BE',

  // grounds
  screen: '#F6F7F9',
  approvals: '#F7F7FB',
  reports: '#F7F8FA',
  /** forms, and choosing people */
  form: '#F6F6F8',
  /** the title bar of the chats and groups */
  bar: '#F3F3F3',
  /** the title bar of an approval or a report */
  band: '#E1ECFA',
  /** behind the phone's status bar, from left to right */
  sky: ['#D0E8F8', '#E1EEFA', '#EDF0FB'],
  /** a row or a card under the finger */
  touched: '#F3F4F7',
  /** where a picture or a word will stand */
  blank: '#EDEEF0',

  // lines and frames
  /** between rows */
  line: '#E6E8EB',
  frame: '#EEEEEE',
  border: '#DDE0E5',
  /** the line of an approval's way */
  way: '#C9D7F8',

  // what is chosen or stands out
  chosen: '#DFE8FC',
  marked: '#E4ECFC',
  hint: '#EEF3FE',
  chosenAnswer: '#6993FF',
  link: '#5A7DC8',
  search: '#4FB7F1',
  initials: '#5384EE',

  // warnings
  alert: '#F85757',
  alertGround: '#FEEEEE',
  /** what is wrong in a form, said in a small line */
  fault: '#D63B3B',
  danger: '#FF5B60',
  /** behind a row that is swiped */
  remove: '#F36550',

  // how far something is
  pending: '#FF7024',
  passed: '#88AAF3',
  refused: '#FB9B9B',
  done: '#15DBC3',
  add: '#00B171',
  late: '#F7B500',
  lateGround: '#FEF7E0',
  important: '#FF9B00',
  urgent: '#FF6A68',
  liked: '#FA6400',
  rating: '#FFA21A',
  /** the second of two rings in the statistics */
  ring: '#FBBA3D',
  ringGround: '#FFFAF0',
  filter: '#DF8542',
  filterGround: '#FDF8EB',

  // who somebody is
  owner: '#FF7866',
  admin: '#FDA95C',
  manager: '#1FB893',

  // recruiting
  recruiting: '#2EC7B8',
  recruitingBand: '#DDF5F1',
  unread: '#19C5BD',
}

/** The colour with what lies under it shining through. */
export const faded = (colour: string, opacity: number): string =>
  colour +
  Math.round(opacity * 255)
    .toString(16)
    .padStart(2, '0')
    .toUpperCase()
