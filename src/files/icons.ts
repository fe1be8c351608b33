import {pictures} from '../ui/pictures/pictures'

export const fileIcons = pictures({
  text: require('../ui/Assets/office/text.png'),
  word: require('../ui/Assets/office/word.png'),
  zip: require('../ui/Assets/office/zip.png'),
  pdf: require('../ui/Assets/office/pdf.png'),
  ppt: require('../ui/Assets/office/ppt.png'),
  excel: require('../ui/Assets/office/excel.png'),
  audio: require('../ui/Assets/office/audio.png'),
  xd: require('../ui/Assets/office/xd.png'),
  un_know: require('../ui/Assets/office/unknow.png'),
})

const table: [icon: keyof typeof fileIcons, ...texts: string[]][] = [
  ['text', '.txt', '.rft', '.log'],
  ['word', '.doc'],
  ['zip', '.zip', '.rar'],
  ['pdf', '.pdf', '.pptx'],
  ['ppt', '.ppt'],
  ['excel', '.xls'],
  ['audio', '.mp3', '.wma', '.ai'],
  ['xd', '.xd'],
]

/** The picture for a file, by the first text that its path has anywhere. */
export const fileIcon = (path: string) =>
  fileIcons[table.find(([, ...texts]) => texts.some(text => path.includes(text)))?.[0] ?? 'un_know']
