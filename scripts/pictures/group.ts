import {blank, cell, colours, onDisc, onTile, type Picture, type Table} from './table.ts'

const {blue, dark, grey, light, white} = colours

const small = (icon: string, colour: string, weight: Picture['weight'] = 'regular'): Picture => ({
  size: 20,
  icon,
  weight,
  colour,
  fill: 1,
})

/** The mark of a notice that somebody has signed, or is still to sign. */
const stamp = (icon: string, colour: string): Picture => ({
  size: 80,
  icon,
  weight: 'duotone',
  colour,
  fill: 0.5,
  ground:
    `<circle cx="40" cy="40" r="34" fill="none" stroke="${colour}" stroke-opacity="0.5" stroke-width="2"/>` +
    `<circle cx="40" cy="40" r="29" fill="${colour}" fill-opacity="0.08"/>`,
})

export const group: Table = {
  'ChatRoom/groupNotice/signName': stamp('signature', blue),
  'ChatRoom/groupNotice/noSignName': stamp('pen-nib', '#FF9D2E'),

  'Group/icon/group-qrcode': small('qr-code', grey),
  'Group/icon/add-num': small('plus-circle', blue),
  'Group/icon/grou-list': onTile('users', 44, '#6E9BF5', blue),
  'Group/icon/img': onTile('image', 44, '#5FD0B5', '#1FB893'),
  'Group/icon/video': onTile('film-strip', 44, '#A28BF2', '#7B5CE6'),
  'Group/icon/file': onTile('file-text', 44, '#FFC46B', '#FF9D2E'),
  'Group/icon/date': onTile('calendar-blank', 44, '#F59A9A', '#EB6161'),
  'Group/icon/group-video': {size: 16, icon: 'video-camera', weight: 'fill', colour: white, fill: 1},
  'Group/icon/group-notice-empty': blank('megaphone'),
  'Group/icon/top': onDisc('push-pin', 44, blue),
  'Group/icon/delete': onDisc('trash', 44, '#F36550'),
  'Group/icon/group-image-add': {
    size: 96,
    icon: 'plus',
    colour: light,
    fill: 0.36,
    ground: '<rect width="96" height="96" rx="8" fill="#F3F4F7"/>',
  },
  'Group/icon/formGood': {size: 34, icon: 'check-circle', colour: white, fill: 1},
  'Group/icon/formBad': {size: 34, icon: 'warning-circle', colour: white, fill: 1},

  'Common/icon/letter': {
    size: [58, 46],
    ground: '<path d="M23 0a23 23 0 1 0 17 38.5L58 23 40 7.5A23 23 0 0 0 23 0z" fill="#B4B8BE"/>',
  },
  'Common/icon/nav-add': {size: 25, icon: 'plus-circle', colour: dark},
  'Common/icon/errorImage': cell('image-broken', light),
}
