import {documents} from './documents.ts'
import {blank, colours, onDisc, type Picture, type Table} from './table.ts'

const {blue, dark, grey, light, red, white} = colours
const green = '#19C5BD'

/** What stands in messages as a code -> what it looks like. The names are those that other phones write. */
const emojis: Record<string, string> = {
  bianzui: 'slightly-frowning-face',
  chigua: 'watermelon',
  se: 'smiling-face-with-heart-eyes',
  chuolian: 'winking-face',
  dahaqian: 'yawning-face',
  daku: 'loudly-crying-face',
  fadai: 'face-without-mouth',
  fanbaiyan: 'face-with-rolling-eyes',
  fennu: 'pouting-face',
  ganga: 'grimacing-face',
  gaoao: 'smirking-face',
  goudai: 'skull',
  daikouzhao: 'face-with-medical-mask',
  guzhang: 'clapping-hands',
  haixiu: 'flushed-face',
  hanxiao: 'grinning-face',
  huaixiao: 'smiling-face-with-horns',
  jiayou: 'flexed-biceps',
  jianxiao: 'zany-face',
  kelian: 'pleading-face',
  ku: 'crying-face',
  cool: 'smiling-face-with-sunglasses',
  jong: 'confounded-face',
  kun: 'sleepy-face',
  liubixie: 'drooling-face',
  o: 'face-with-open-mouth',
  qianqian: 'money-mouth-face',
  qiaoda: 'hammer',
  qinqin: 'face-blowing-a-kiss',
  tu: 'face-vomiting',
  tushetou: 'face-with-tongue',
  wabikong: 'nose',
  re: 'hot-face',
  weiqu: 'sad-but-relieved-face',
  wuyanxiao: 'face-with-peeking-eye',
  wuzuixiao: 'face-with-hand-over-mouth',
  xiaochulei: 'face-with-tears-of-joy',
  xiangshou: 'relieved-face',
  yiwen: 'thinking-face',
  yuyue: 'grinning-face-with-smiling-eyes',
  zhoumei: 'worried-face',
  yun: 'face-with-spiral-eyes',
  zaijian: 'waving-hand',
  zhenjing: 'astonished-face',
  zhutou: 'pig-face',
  love: 'red-heart',
  xinsui: 'broken-heart',
  bianbian: 'pile-of-poo',
  dianzan: 'thumbs-up',
  kongbu: 'ghost',
  suai: 'downcast-face-with-sweat',
}

const small = (icon: string, colour: string, weight: Picture['weight'] = 'regular'): Picture => ({size: 20, icon, weight, colour})
const onTheWhole = (icon: string): Picture => ({size: 30, icon, colour: dark, fill: 0.95})
const over = (icon: string, weight: Picture['weight'] = 'fill'): Picture => ({size: 30, icon, colour: white, weight, fill: 0.8})
const face = (icon: string, ground: string, colour = white): Picture => ({
  size: 46,
  icon,
  weight: 'fill',
  colour,
  fill: 0.62,
  ground: `<rect width="46" height="46" fill="${ground}"/>`,
})
const state = (colour: string, icon: string): Picture => onDisc(icon, 16, colour)

const into = (folder: string, table: Table): Table =>
  Object.fromEntries(Object.entries(table).map(([file, picture]) => [`${folder}/kf-${file}`, picture]))

export const chat: Table = {
  ...into('emoji', Object.fromEntries(Object.entries(emojis).map(([name, emoji]) => [name, {size: 32, emoji, fill: 0.94}]))),
  ...into('emoji', {'del-emoji': {size: 28, icon: 'backspace', colour: dark}}),

  ...into('Common', {
    global_black: {size: 25, icon: 'caret-left', weight: 'bold', colour: dark, fill: 0.8},
    global_close: {size: 25, icon: 'x', colour: dark, fill: 0.8},
    close: small('x', grey),
    blueinfo: small('info', blue, 'fill'),
    clean_gray: small('x-circle', light, 'fill'),
    delall_gray16: small('trash', grey),
    global_bluecheck: small('check', blue, 'bold'),
    zp_phone: {size: 24, icon: 'phone', weight: 'fill', colour: blue},
    arrowRight: small('caret-right', light),
    up_blue: small('caret-up', blue, 'bold'),
    triangle_down_gray: {size: 12, icon: 'caret-down', weight: 'fill', colour: '#959BA7', fill: 1},
  }),

  ...into('ChatWindow', {
    smiley: onTheWhole('smiley'),
    add: onTheWhole('plus-circle'),
    keyboard: onTheWhole('keyboard'),
    'inline-alert-success': {size: 16, icon: 'check-circle', weight: 'fill', colour: green, fill: 1},
    'inline-alert-error': {size: 16, icon: 'x-circle', weight: 'fill', colour: red, fill: 1},
    'video-play': {size: 32, icon: 'play-circle', weight: 'fill', colour: white, fill: 1},
    PPT: documents.ppt,
    DOC: documents.word,
    PDF: documents.pdf,
    RAR: documents.zip,
    XLS: documents.excel,
    unknown: documents.unknown,
    'img-failed': {size: 40, icon: 'image-broken', colour: light},
    'alert-circle': {size: 20, icon: 'warning-circle', weight: 'fill', colour: red},
    videoClose: over('x', 'bold'),
    videoMore: over('dots-three', 'bold'),
    videoStart: over('play'),
    videoStop: over('pause'),
  }),

  ...into('Service', {
    matter: small('question', blue, 'fill'),
    refurbish: small('arrows-clockwise', blue),
    'finger-down': small('thumbs-down', '#A6B1BF'),
    'finger-down-active': small('thumbs-down', '#6993FF', 'fill'),
    'finger-up': small('thumbs-up', '#A6B1BF'),
    'finger-up-active': small('thumbs-up', '#6993FF', 'fill'),
    'star-gray': {size: 36, icon: 'star', weight: 'fill', colour: '#DDE1E6'},
    'star-yellow': {size: 36, icon: 'star', weight: 'fill', colour: '#FFB020'},
  }),

  ...into('MorePanel', {
    'h5-pic': onTheWhole('image'),
    'h5-photograph': onTheWhole('camera'),
    'h5-file': onTheWhole('folder'),
    'h5-evaluate': onTheWhole('star'),
    'h5-msg': onTheWhole('envelope-simple'),
    'h5-end': onTheWhole('power'),
    'h5-archive': onTheWhole('archive'),
  }),

  ...into('Avatar', {
    client: face('user', '#A9BFF3'),
    customer: face('headset', '#6E9BF5'),
    'group-face': face('users-three', '#5FD0B5'),
    'zp-user-image-devult': face('user', '#8AD9CE'),
    'system-msg': face('bell', '#F5B45F'),
  }),

  ...into('MessageCard', {
    clock: small('tag', grey),
    clockActive: small('tag', green, 'fill'),
    phone: small('phone', grey),
    phoneActive: small('phone', green, 'fill'),
    stars: small('star', grey),
    starsActive: small('star', '#FFB020', 'fill'),
  }),

  ...into('List', {
    warning: {size: 16, icon: 'warning-circle', weight: 'fill', colour: '#FF9D2E'},
    transfer: {size: 16, icon: 'arrows-left-right', weight: 'bold', colour: blue},
    'zp-sex-man': onDisc('gender-male', 14, '#4C9BF5'),
    'zp-sex-woman': onDisc('gender-female', 14, '#F5779B'),
  }),

  ...into('OnlineState', {
    onlineStatus: state('#28C28B', 'check'),
    offlineStatus: state('#B4B8BE', 'minus'),
    handleStatus: state('#FF9D2E', 'pause'),
    restStatus: state('#7B8BEB', 'coffee'),
  }),

  ...into('EmptyState', {
    no_group: blank('users-three'),
    not_talk_list: blank('chat-circle-dots'),
    offline: blank('moon-stars'),
    not_auth: blank('lock-key'),
    hrmunnews: blank('chat-circle-dots', '#6FD3C6'),
  }),
}
