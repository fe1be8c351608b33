import {icons} from '../../ui/icons'
import {pictures} from '../../ui/pictures/pictures'

/** The pictures of the group screens, by folder and name. */
export const GroupImages = {
  ChatRoom: pictures({
    back: icons.back,
    word: require('../../ui/Assets/office/word.png'),
    excel: require('../../ui/Assets/office/excel.png'),
    ppt: require('../../ui/Assets/office/ppt.png'),
    pdf: require('../../ui/Assets/office/pdf.png'),
    txt: require('../../ui/Assets/office/text.png'),
    rar: require('../../ui/Assets/office/zip.png'),
    otherFile: require('../../ui/Assets/office/unknow.png'),
    signName: require('./Image/ChatRoom/groupNotice/signName.png'),
    noSignName: require('./Image/ChatRoom/groupNotice/noSignName.png'),
  }),
  Group: pictures({
    groupAdd: icons.addPerson,
    groupDel: icons.removePerson,
    groupQRCode: require('./Image/Group/icon/group-qrcode.png'),
    check: icons.tickOff,
    checked: icons.tickOn,
    addNum: require('./Image/Group/icon/add-num.png'),
    groupList: require('./Image/Group/icon/grou-list.png'),
    groupPhoto: require('./Image/Group/icon/img.png'),
    groupVideo: require('./Image/Group/icon/video.png'),
    groupFiles: require('./Image/Group/icon/file.png'),
    gorupDate: require('./Image/Group/icon/date.png'),
    groupListVideo: require('./Image/Group/icon/group-video.png'),
    groupEmpty: require('./Image/Group/icon/group-notice-empty.png'),
    groupTop: require('./Image/Group/icon/top.png'),
    groupDelete: require('./Image/Group/icon/delete.png'),
    groupImageAdd: require('./Image/Group/icon/group-image-add.png'),
    groupPicClose: icons.removeBadge,
    formDel: icons.clear,
    formGood: require('./Image/Group/icon/formGood.png'),
    formBad: require('./Image/Group/icon/formBad.png'),
    up: icons.up,
    del: icons.remove,
  }),
  Common: pictures({
    letter: require('./Image/Common/icon/letter.png'),
    search: icons.search,
    navAdd: require('./Image/Common/icon/nav-add.png'),
    errorImage: require('./Image/Common/icon/errorImage.png'),
  }),
}
