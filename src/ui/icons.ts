import {pictures} from './pictures/pictures'

/** The pictures that more than one sub-app draws. Add one here when a second user appears. */
export const icons = pictures({
  back: require('./Assets/office/back_black.png'),
  close: require('./Assets/office/cancelCuiBan.png'),
  reset: require('./Assets/office/refresh.png'),
  nothing: require('./Assets/office/default_unnews.png'),
  noNetwork: require('./Assets/office/no_internet.png'),
  failed: require('./Assets/office/load_failed.png'),
  search: require('./Assets/office/search_gray.png'),
  clear: require('./Assets/office/ic_search_close_grey.png'),
  company: require('./Assets/office/ic_head_company.png'),
  friends: require('./Assets/office/friends.png'),
  department: require('./Assets/office/department.png'),
  tree: require('./Assets/office/tree.png'),
  up: require('./Assets/office/contact_up.png'),
  /** the red mark of what must be filled in */
  required: require('./Assets/office/starIcon.png'),
  upload: require('./Assets/office/upLoadIcon.png'),
  /** on the corner of what can be taken out, and at the end of a row for it */
  removeBadge: require('./Assets/office/icon_upload_del.png'),
  remove: require('./Assets/office/contactDeleImg.png'),
  /** as wide as a tile */
  addPerson: require('./Assets/office/add_person.png'),
  removePerson: require('./Assets/office/delete_person.png'),
  more: require('./Assets/office/more_oprat.png'),
  right: require('./Assets/office/icon_arrow_righ.png'),
  /** beside what offers other choices */
  down: require('./Assets/office/triangle_gray.png'),
  forget: require('./Assets/office/delete_history.png'),
  fold: require('./Assets/office/show_more.png'),
  unfold: require('./Assets/office/show_more2.png'),
  radioOn: require('./Assets/office/radio_checked.png'),
  boxOn: require('./Assets/office/checkedIcon.png'),
  boxOff: require('./Assets/office/boxOff.png'),
  tickOn: require('./Assets/office/check_selected.png'),
  tickOff: require('./Assets/office/global_ic_round_check_n.png'),
  pictureLost: require('./Assets/office/pictureLost.png'),
})
