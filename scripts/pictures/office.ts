import {documents} from './documents.ts'
import {blank, colours, onDisc, onTile, place, type Picture, type Table} from './table.ts'

const {blue, dark, grey, light, red, white} = colours

const pale = (width: number, height: number, from: string, to: string): Picture => ({
  size: [width, height],
  ground:
    `<defs><linearGradient id="p" x1="0" y1="0" x2="1" y2="0"><stop stop-color="${from}"/>` +
    `<stop offset="1" stop-color="${to}"/></linearGradient>` +
    '<linearGradient id="f" x1="0" y1="0" x2="0" y2="1"><stop offset="0.4" stop-color="#F7F7FB" stop-opacity="0"/>' +
    '<stop offset="1" stop-color="#F7F7FB"/></linearGradient></defs>' +
    `<rect width="${width}" height="${height}" fill="url(#p)"/>` +
    `<rect width="${width}" height="${height}" fill="url(#f)"/>`,
})

const medal = (colour: string, edge: string, rank: string): Picture => ({
  size: 24,
  ground:
    `<path d="M7 2h4l3 8h-4zM17 2h-4l-3 8h4z" fill="${edge}"/><circle cx="12" cy="15" r="7.5" fill="${colour}" ` +
    `stroke="${edge}"/>${rank}`,
})
const digit = (path: string): string =>
  `<path d="${path}" fill="none" stroke="#FFFFFF" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>`

const small = (icon: string, colour: string, weight: Picture['weight'] = 'regular'): Picture => ({
  size: 20,
  icon,
  weight,
  colour,
})

/** With an exclamation mark at each of these places, for those who can't tell the colours apart. */
const markedFlag = (colour: string, ...marks: number[]): Picture => ({
  ...small('flag', colour, 'fill'),
  over: marks
    .map(x => `<path d="M${x} 5.6V9M${x} 11.3V11.4" stroke="${white}" stroke-width="1.6" stroke-linecap="round"/>`)
    .join(''),
})

const badge = onDisc('x', 20, 'rgba(0,0,0,0.5)')
const arrow = small('caret-right', light)
const way = (icon: string, colour: string): Picture => ({size: 28, icon, colour})

/** What approvals and reports draw. */
export const office: Table = {
  neutral: {size: 20, icon: 'circle-dashed', colour: light},

  backgroundTop: pale(375, 180, '#D0E8F8', '#EDF0FB'),
  staticBackgroundTop: pale(375, 180, '#D0E8F8', '#EDF0FB'),
  staticNavBackground: {
    size: [351, 160],
    ground:
      '<rect width="351" height="160" fill="#FFFFFF"/>' +
      '<circle cx="318" cy="18" r="70" fill="#3770EB" fill-opacity="0.05"/>' +
      '<circle cx="280" cy="0" r="44" fill="#3770EB" fill-opacity="0.05"/>',
  },
  back_black: {size: 25, icon: 'caret-left', weight: 'bold', colour: dark, fill: 0.8},
  shouye_del: small('x-circle', light, 'fill'),
  search_delet_grey: small('x-circle', light, 'fill'),
  search_gray: small('magnifying-glass', '#959BA7'),
  triangle_gray: {size: 10, icon: 'caret-down', weight: 'fill', colour: '#959BA7', fill: 1},
  search_close: small('x', grey),
  delete_history: small('trash', '#959BA6'),
  toTopTriangle: {
    size: 13,
    ground:
      '<path d="M0 0H13L0 13Z" fill="#3770EB"/>' +
      '<path d="M3 6V2.6M1.6 4L3 2.6L4.4 4" fill="none" stroke="#FFFFFF" stroke-width="1"/>',
  },
  showUnread: small('circle', light),
  showUnreadActive: small('check-circle', blue, 'fill'),
  batch: small('checks', grey),
  refresh: small('arrow-counter-clockwise', grey),
  show_more: small('caret-up', light),
  show_more2: small('caret-down', light),
  default_unnews: blank('clipboard-text'),
  no_internet: blank('wifi-slash'),
  load_failed: blank('cloud-slash'),

  shenpi_faqi: onTile('paper-plane-tilt', 36, '#6E9BF5', '#3770EB'),
  shenpi_tijiao: onTile('file-arrow-up', 36, '#5FD0B5', '#1FB893'),
  shenpi_shenpi: onTile('envelope-simple', 36, '#A28BF2', '#7B5CE6'),
  shenpi_tongji: onTile('chart-pie-slice', 36, '#FFC46B', '#FF9D2E'),

  shujuzonglan: {size: 20, icon: 'chart-bar', weight: 'fill', colour: blue},
  wofaqi: onTile('paper-plane-tilt', 28, '#6E9BF5', '#3770EB'),
  daishenpi: onTile('hourglass-medium', 28, '#FFC46B', '#FF9D2E'),
  yishenpi: onTile('check-fat', 28, '#5FD0B5', '#1FB893'),
  chaosong: onTile('envelope-simple', 28, '#A28BF2', '#7B5CE6'),
  approval_rate: {size: 20, icon: 'chart-donut', weight: 'fill', colour: blue},
  approval_time: {size: 20, icon: 'clock', weight: 'fill', colour: '#FBBA3D'},
  approval_type_account: {size: 20, icon: 'list-numbers', weight: 'bold', colour: blue},
  rank1: medal('#FBC02D', '#E8A400', digit('M11 13l1.5-1.2V18.5')),
  rank2: medal('#B0BEC5', '#90A4AE', digit('M10.2 13a1.9 1.9 0 0 1 3.6 .6c0 1.6-3.6 2.7-3.6 4.9h3.8')),
  rank3: medal('#D7955B', '#B9763C', digit('M10.3 12h3.4l-2 2.4c2.6 0 2.6 4.1 0 4.1-.9 0-1.4-.4-1.7-1')),

  approval_nav_back_white: {size: 25, icon: 'caret-left', weight: 'bold', colour: white, fill: 0.8},

  // people and their selection
  people: {
    size: 48,
    icon: 'user',
    weight: 'fill',
    colour: white,
    fill: 0.6,
    ground: '<rect width="48" height="48" fill="#A9BFF3"/>',
  },
  ic_head_company: onTile('buildings', 36, '#6E9BF5', blue),
  addImg: {
    size: 44,
    icon: 'plus',
    weight: 'bold',
    colour: blue,
    fill: 0.45,
    ground: '<rect width="44" height="44" rx="6" fill="#EEF3FE"/>',
  },
  shenpi_close: badge,
  icon_upload_del: badge,
  contactDeleImg: small('x-circle', grey),
  friends: onTile('users', 36, '#FFC46B', '#FF9D2E'),
  department: onTile('tree-structure', 36, '#5FD0B5', '#1FB893'),
  tree: small('tree-structure', '#5A7DC8'),
  contact_up: small('caret-up', blue, 'bold'),
  global_ic_round_check_n: small('circle', light),
  check_selected: small('check-circle', blue, 'fill'),
  radio_checked: small('radio-button', blue, 'fill'),
  checkedIcon: small('check-square', blue, 'fill'),
  boxOff: small('square', light),
  ic_search_close_grey: small('x-circle', light, 'fill'),

  // forms and rows
  starIcon: {size: 10, icon: 'asterisk', weight: 'bold', colour: red, fill: 1},
  upLoadIcon: small('upload-simple', blue),
  pictureLost: {size: 60, icon: 'image-broken', colour: light},
  icon_arrow_righ: arrow,
  ic_more_line_grey: arrow,
  sel_peo_rightIcon: arrow,
  right_icon: arrow,

  // an approval and its way through the approvers
  bigDownIcon: small('caret-down', grey),
  bigUpIcon: small('caret-up', grey),
  moreDetail: small('article', '#3B73ED'),
  last: small('caret-left', dark),
  next: small('caret-right', dark),
  approval_header: onDisc('user', 40, '#DCE6FD', blue),
  approval_pass: onDisc('check', 40, blue),
  reject: onDisc('x', 40, red),
  cexiao: onDisc('arrow-u-up-left', 40, '#5B6270'),
  approval_end: onDisc('flag', 40, light),
  approval_zhuanjiao: {size: 24, icon: 'arrow-elbow-down-right', colour: light},
  circuit_btn_del: onDisc('minus', 40, red),
  add_smail: small('plus-circle', blue, 'fill'),

  // sheets
  cancelCuiBan: small('x', grey),
  ic_approval_popup_delete: small('x', grey),
  notice: way('bell', dark),
  notice_white: way('bell', white),
  sms: way('chat-text', dark),
  sms_white: way('chat-text', white),
  yuyin: way('phone-call', dark),
  yuYin_white: way('phone-call', white),

  // teams and their rules
  add_person: place('plus'),
  delete_person: place('minus'),
  task_icon1: small('tag', '#8FA9DD'),
  task_icon2: small('arrows-clockwise', '#8FA9DD'),
  task_icon3: small('clock', '#8FA9DD'),
  task_icon4: small('calendar-x', '#8FA9DD'),
  task_icon5: small('calendar-plus', '#8FA9DD'),
  more_oprat: small('dots-three', grey, 'bold'),

  // reports
  reportStatus1: small('flag', '#7FA2F0', 'fill'),
  reportStatus2: markedFlag('#FF9B00', 10.3),
  reportStatus3: markedFlag('#FF6A68', 8.4, 12.2),
  ic_shaixuan: small('funnel-simple', grey),
  group_omit: small('dots-three', '#959BA6', 'bold'),
  more_detail: small('dots-three', dark, 'bold'),
  icons_share: small('share-fat', '#959BA6'),
  comment: small('chat-circle-dots', '#959BA6'),
  ic_unlike: small('heart', '#959BA6'),
  ic_like: small('heart', '#FA6400', 'fill'),
  btn_write_hb: onDisc('pencil-simple-line', 56, blue, white, 0.46),
  Report_schedule: onTile('calendar-dots', 36, '#6E9BF5', '#3770EB'),
  team_manager: onTile('users-three', 36, '#5FD0B5', '#1FB893'),
  statictics: onTile('chart-bar', 36, '#FFC46B', '#FF9D2E'),
  setting: onTile('gear-six', 36, '#A28BF2', '#7B5CE6'),
  ic_tab_xhb: onTile('pencil-line', 36, '#7CC4F5', '#2E97E0'),
  ic_add_list: small('plus-circle', blue, 'fill'),
  ic_delete_list: small('minus-circle', red, 'fill'),
  ic_list_td: small('list', light),
  icons_qingli: small('trash', '#959BA6'),
  bg_team_head: {size: 44, ground: '<rect width="44" height="44" rx="10" fill="#E3ECFE"/>'},
  icon_left: small('caret-left', blue, 'bold'),
  icon_right: small('caret-right', blue, 'bold'),
  read: onDisc('check', 16, '#1FB893', white, 0.66),
  addIcon: small('plus-circle', blue),

  text: documents.text,
  word: documents.word,
  zip: documents.zip,
  pdf: documents.pdf,
  ppt: documents.ppt,
  excel: documents.excel,
  audio: documents.audio,
  xd: documents.xd,
  unknow: documents.unknown,
}
