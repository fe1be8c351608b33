import {mediaOf} from './media'

const jpg = {url: 'https://a.example.com/1.jpg', width: 10, height: 20}
const mp4 = {url: 'https://a.example.com/1.mp4'}
const film = {url: 'https://a.example.com/1.3gp', duration: 6000}

test.each([
  ['missing', undefined, 0, undefined],
  ['null', null, 0, undefined],
  ['empty', '', 0, undefined],
  ['JSON null', 'null', 0, undefined],
  ['unreadable', '[{', 0, undefined],
  ['a document', '[{"url":"a.pdf"},null,3]', 0, undefined],
  ['pictures beside a video', JSON.stringify([mp4, jpg]), 1, undefined],
  ['pictures of all kinds', JSON.stringify(['a.JPG', 'b.webp', 'c.gif', 'd', 'e.heic', ''].map(url => ({url}))), 4, undefined],
  ['a video', JSON.stringify([mp4]), 0, mp4.url],
  ['a video with another ending', JSON.stringify([film]), 0, film.url],
])('media that are %s', (_, fileList, pictures, video) => {
  const media = mediaOf(fileList)
  expect([media.pictures.length, media.video?.url]).toEqual([pictures, video])
})
