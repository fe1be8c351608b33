import {documents} from './documents.ts'
import {blank, cell, colours, onDisc, onTile, type Picture, type Table} from './table.ts'

const {blue, dark, grey, light, red, amber, white} = colours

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
  'Common/icon/imageloading': cell('image', '#D5D9DF'),
  'Common/blank/fail_image': cell('image-broken', light),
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

  'Common/blank/default': blank('tray'),
  'Common/blank/fail_send': blank('cloud-x'),
  'Common/blank/no_approval': blank('clipboard-text'),
  'Common/blank/no_develop': blank('traffic-cone'),
  'Common/blank/no_message': blank('chats-circle'),
  'Common/blank/no_organization': blank('buildings'),
  'Common/blank/no_page': blank('signpost'),
  'Common/blank/no_punch_card': blank('clock-user'),
  'Common/blank/no_role': blank('lock-key'),
  'Common/blank/no_schedule_today': blank('calendar-blank'),
  'Common/blank/no_search': blank('magnifying-glass'),
  'Common/blank/no_sign': blank('map-pin'),
  'Common/blank/no_work': blank('coffee'),
  'Common/blank/success_commite': blank('check-circle'),

  'FileType/icon/ai': documents.ai,
  'FileType/icon/audio': documents.audio,
  'FileType/icon/word': documents.word,
  'FileType/icon/pdf': documents.pdf,
  'FileType/icon/ppt': documents.ppt,
  'FileType/icon/psd': documents.psd,
  'FileType/icon/rar': documents.zip,
  'FileType/icon/excel': documents.excel,
  'FileType/icon/txt': documents.text,
  'FileType/icon/video': documents.video,
  'FileType/icon/xd': documents.xd,
  'FileType/icon/unknown': documents.unknown,
}
