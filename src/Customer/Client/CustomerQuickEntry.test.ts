import {pageAt} from './CustomerQuickEntry'

test.each([
  ['https://help.example.com/faq?id=1#top', 'https://help.example.com/faq?id=1#top'],
  ['help.example.com', 'https://help.example.com'],
  ['FTP://files.example.com/list', 'FTP://files.example.com/list'],
  ['192.168.1.20:8080/help', 'https://192.168.1.20:8080/help'],
  ['javascript:alert(1)', undefined],
  ['file:///sdcard/notes.txt', undefined],
  ['intent://example.com', undefined],
  ['帮助中心', undefined],
  ['', undefined],
])('a shortcut with the address %s opens %s', (written, page) => expect(pageAt(written)).toBe(page))
