import {DeviceEventEmitter} from 'react-native'
import {storeFile} from '../http/upload'
import {overlays} from '../ui/overlays/overlays'
import type {FileRecord} from './records'
import {createFileSource} from './source'
import {storedIn, type Attachment} from './uploads'

jest.mock('../http/upload', () => ({...jest.requireActual('../http/upload'), storeFile: jest.fn()}))

const policy = {host: 'h', dir: 'd/', expire: 1, policy: 'p', accessId: 'a', callback: 'c', signature: 's'}
const permission = jest.fn()
const source = createFileSource({
  module: 'Host',
  asks: () => ({pictures: {method: 'pick', event: 'Pictures'}, files: {method: 'pick', event: 'Files'}}),
  permission,
  record: file => file,
})

/** A field and what it holds. */
function field() {
  let files: readonly Attachment<FileRecord>[] = []
  return {
    change: (next: (now: typeof files) => typeof files) => {
      files = next(files)
    },
    names: () => storedIn(files).map(({fileName, fileType}) => [fileName, fileType]),
  }
}

beforeEach(() => {
  jest.spyOn(overlays, 'toast').mockClear().mockReturnValue()
  permission.mockResolvedValue({done: true, code: 10200, data: policy})
  jest
    .mocked(storeFile)
    .mockImplementation(async (_, {path}, fields) =>
      path.includes('refused') ? undefined : {url: `https://h/${fields?.key}`, filename: fields?.key},
    )
})

test('picked files go to the field that asked last, whichever is on screen', async () => {
  const [first, second] = [source.pick('pictures'), source.pick('pictures')]
  DeviceEventEmitter.emit('Pictures', {images: [{uri: '/1/my photo.JPG'}, {filePath: '/2.png', fileName: 'a b.png'}]})
  expect(await first).toEqual([])
  expect((await second).map(({name}) => name)).toEqual(['myphoto.JPG', 'ab.png'])
})

test('files that can’t be stored are told of and leave the others alone', async () => {
  const {change, names} = field()
  const lost = jest.fn()
  const picked = [
    {path: '/a', name: 'report.PDF'},
    {path: '', name: ''},
    {path: '/refused', name: 'b.png'},
    {path: '/c', name: 'report.PDF'},
  ]
  await source.add(picked, change, lost)
  expect(names()).toEqual([
    ['report.PDF', '.pdf'],
    ['report.PDF', '.pdf'],
  ])
  expect(lost).toHaveBeenCalledTimes(2)
  expect(jest.mocked(overlays.toast).mock.calls.flat()).toEqual(
    expect.arrayContaining(['第2张图片上传失败，请重试', '上传失败，请重试']),
  )
  const keys = jest.mocked(storeFile).mock.calls.map(([, , fields]) => fields?.key)
  expect(new Set(keys).size).toBe(3)
})

test('a file that was taken out while it was on its way is missed by nobody', async () => {
  const {change} = field()
  const lost = jest.fn()
  const adding = source.add([{path: '/refused', name: 'b.png'}], change, lost)
  change(() => [])
  await adding
  expect(lost).not.toHaveBeenCalled()
})

test('a file that the server doesn’t permit is told of', async () => {
  permission.mockResolvedValue({done: false, code: 1, data: null})
  await source.add([{path: '/a', name: 'a.pdf'}], field().change)
  expect(overlays.toast).toHaveBeenCalledWith('上传失败，请重试')
})
