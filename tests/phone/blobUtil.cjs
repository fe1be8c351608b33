// Files of the phone, of which there are none in Jest.
const missing = () => Promise.reject(new Error('no files in Jest'))
module.exports = {
  __esModule: true,
  default: {fs: {dirs: {DocumentDir: '/files'}, unlink: missing}, config: () => ({fetch: missing}), android: {}},
}
