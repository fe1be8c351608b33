import {NavigationRouteContext} from '@react-navigation/native'
import {Image} from 'react-native'
import {act, create, type ReactTestRenderer} from 'react-test-renderer'
import {ImMessageType} from '../../chat/records'
import {OpenConversation} from '../../chat/talk/pictures'
import {CirclePreviewFile} from './CirclePreviewFile'

const messages = ['a', 'b', 'c'].map(flowId => ({
  flowId,
  type: ImMessageType.PICTURE_MESSAGE,
  body: JSON.stringify({url: `${flowId}.jpg`}),
}))

test('the picture of the tapped message shows first', async () => {
  let screen: ReactTestRenderer | undefined
  await act(async () => {
    screen = create(
      <NavigationRouteContext value={{key: 'preview', name: 'PreviewFile', params: {flowId: 'b'}}}>
        <OpenConversation value={messages}>
          <CirclePreviewFile />
        </OpenConversation>
      </NavigationRouteContext>,
    )
  })
  expect(screen?.root.findAllByType(Image)[0]?.props.source).toEqual({uri: 'b.jpg'})
  await act(async () => screen?.unmount())
})
