import {blank, colours, onDisc, onTile, type Picture, type Table} from './table.ts'

const {blue, dark, grey, light, red, amber, white} = colours

const file = (icon: string, colour: string): Picture => ({size: 40, icon, weight: 'fill', colour, fill: 1})

/** A round button with a soft shadow inside the picture's edges. */
const floating = (icon: string): Picture => ({
  size: 60,
  icon,
  weight: 'bold',
  colour: white,
  fill: 0.4,
  ground:
    '<defs><radialGradient id="s"><stop offset="0.72" stop-color="#3770EB" stop-opacity="0.35"/>' +
    '<stop offset="1" stop-color="#3770EB" stop-opacity="0"/></radialGradient></defs>' +
    '<circle cx="30" cy="32" r="28" fill="url(#s)"/><circle cx="30" cy="30" r="24" fill="#3770EB"/>',
})

const hills =
  '<path d="M0 210 Q90 130 190 190 T375 150 V250 H0Z" fill="#FFFFFF" fill-opacity="0.10"/>' +
  '<path d="M0 240 Q120 180 230 225 T375 200 V250 H0Z" fill="#FFFFFF" fill-opacity="0.12"/>'

const sky = (from: string, to: string): string =>
  `<defs><linearGradient id="k" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/>` +
  `<stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="375" height="250" fill="url(#k)"/>`

export const circle: Table = {
  'Common/neutral': {size: 20, icon: 'circle-dashed', colour: light},

  'Common/icon-more': {size: 20, icon: 'dots-three', weight: 'bold', colour: grey},
  'Common/icon-give': {size: 20, icon: 'heart', colour: grey},
  'Common/icon/likeActive': {size: 20, icon: 'heart', weight: 'fill', colour: red},
  'Common/icon-comments': {size: 20, icon: 'chat-circle-dots', colour: grey},
  'Common/no_comment': blank('chat-circle-dots'),
  'Common/collection': {size: 20, icon: 'star', colour: grey},
  'Common/collection-active': {size: 20, icon: 'star', weight: 'fill', colour: amber},
  'Common/icon-right': {size: 20, icon: 'caret-right', colour: light, fill: 0.8},
  'Common/search-box-img': {
    size: 64,
    icon: 'users-three',
    weight: 'fill',
    colour: '#A9BFF3',
    fill: 0.6,
    ground: '<rect width="64" height="64" rx="12" fill="#EBF0FB"/>',
  },
  'Common/icon-close-img': onDisc('x', 20, 'rgba(0,0,0,0.5)'),
  'Common/icon/imageloading': {
    size: 60,
    icon: 'image',
    weight: 'light',
    colour: '#D5D9DF',
    fill: 0.42,
    ground: '<rect width="60" height="60" fill="#F0F2F5"/>',
  },
  'Common/blank/fail_image': {
    size: 60,
    icon: 'image-broken',
    weight: 'light',
    colour: '#B4B8BE',
    fill: 0.42,
    ground: '<rect width="60" height="60" fill="#F0F2F5"/>',
  },
  'Common/icon/video-play': {
    size: 60,
    icon: 'play',
    weight: 'fill',
    colour: white,
    fill: 0.42,
    ground: '<circle cx="30" cy="30" r="28" fill="rgba(0,0,0,0.4)" stroke="#FFFFFF" stroke-width="2"/>',
  },
  'Common/icon/back': {size: 30, icon: 'caret-left', weight: 'bold', colour: dark, fill: 0.66},
  'Common/icon/backWhite': {size: 30, icon: 'caret-left', weight: 'bold', colour: white, fill: 0.66},
  'Common/icon/arrowLeft': {size: 24, icon: 'arrow-left', colour: dark},
  'Common/icon/threePoint': {size: 25, icon: 'dots-three', weight: 'bold', colour: dark},
  'Common/icon/del': {size: [32, 25], icon: 'trash', colour: grey, fill: 0.8},
  'Common/icon/loading': {size: 48, icon: 'circle-notch', colour: white},
  'Common/btn-edit': floating('pencil-simple'),
  'Common/icon-pickimg': {size: 25, icon: 'image', colour: dark},
  'Common/icon_scope': {size: 25, icon: 'globe-simple', colour: dark},
  'Common/icon_self': {size: 25, icon: 'user', colour: dark},
  'Common/icon_fens': {size: 25, icon: 'users', colour: dark},
  'Common/icon_square': {size: 25, icon: 'squares-four', colour: dark},

  'Common/icon-correct': {size: 20, icon: 'check-circle', weight: 'fill', colour: blue, fill: 1},
  'Common/icon-uncorrect': {size: 20, icon: 'circle', colour: light, fill: 1},
  'Common/icon-checkbox': {size: 20, icon: 'check-square', weight: 'fill', colour: blue, fill: 1},
  'Common/icon-uncheckbox': {size: 20, icon: 'square', colour: light, fill: 1},
  'Common/icon-select-corrent': {size: 20, icon: 'check', weight: 'bold', colour: blue},
  'Common/icon-company': onTile('buildings', 36, '#6E9BF5', blue),
  'Common/btn-add': {
    size: [343, 48],
    icon: 'user-plus',
    weight: 'bold',
    colour: white,
    fill: 0.5,
    ground: '<rect width="343" height="48" rx="24" fill="#3770EB"/>',
  },
  'Common/icon-del': {size: 20, icon: 'minus-circle', weight: 'fill', colour: red, fill: 1},
  'Common/img-bg.jpg': {size: [375, 250], ground: sky('#7FA8F8', '#A7D5E8') + hills},
  'Common/head-bg.jpg': {size: [375, 250], ground: sky('#2E62D6', '#5E93F2') + hills},

  'Common/blank/no_approval': blank('clipboard-text'),
  'Common/blank/no_internet': blank('wifi-slash'),

  'FileType/icon/ai': file('file-dashed', '#F28C28'),
  'FileType/icon/audio': file('file-audio', '#9B6BF2'),
  'FileType/icon/word': file('file-doc', '#3B7BEB'),
  'FileType/icon/pdf': file('file-pdf', '#EB5151'),
  'FileType/icon/ppt': file('file-ppt', '#F2784B'),
  'FileType/icon/psd': file('file-image', '#2F9FD0'),
  'FileType/icon/rar': file('file-zip', '#D9A21B'),
  'FileType/icon/excel': file('file-xls', '#2FA866'),
  'FileType/icon/txt': file('file-text', '#7F92B2'),
  'FileType/icon/video': file('file-video', '#5A6BE0'),
  'FileType/icon/xd': file('file-svg', '#D957B6'),
  'FileType/icon/unknown': file('file', '#A3ABB7'),
}
