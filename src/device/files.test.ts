import {localAddress} from './files'

test.each([
  ['/photos/team #1.jpg', 'file:///photos/team %231.jpg'],
  ['/photos/50%25?.jpg', 'file:///photos/50%2525%3F.jpg'],
  ['content://media/7', 'content://media/7'],
])('the file %s is found at %s', (path, address) => expect(localAddress(path)).toBe(address))
