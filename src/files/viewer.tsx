import {useState} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'
import {savePicture} from '../device/album'
import {colours, faded} from '../ui/colours'
import {icons} from '../ui/icons'
import {useMenu} from '../ui/overlays/menu'
import {useOverlays} from '../ui/overlays/overlays'
import {PictureViewer} from '../ui/pictures/PictureViewer'
import {Text} from '../ui/Text'

type Settings = {ground?: string; saves?: boolean}

/** `showPictures(addresses, index)`: full screen, to be swiped, enlarged and saved. A tap closes them. */
export function useViewer({ground = faded(colours.line, 0.91), saves = true}: Settings = {}): (
  addresses: readonly string[],
  index: number,
) => void {
  const overlays = useOverlays()
  const menu = useMenu()

  async function offerToSave(address: string): Promise<void> {
    if ((await menu('保存图片')) !== '保存图片') return
    const [whole = ''] = address.split('?x-oss-process')
    const saved = await savePicture(whole).then(
      () => true,
      () => false,
    )
    overlays.toast(saved ? '已保存到相册' : '保存失败，请重试')
  }

  return (addresses, index) =>
    void overlays.open({
      side: 'centre',
      ground: 'clear',
      fills: true,
      draw: close => (
        <Pictures addresses={addresses} first={index} ground={ground} close={close} save={saves ? offerToSave : undefined} />
      ),
    })
}

type Props = {
  addresses: readonly string[]
  first: number
  ground: string
  close: () => void
  save?: (address: string) => void
}

function Pictures({addresses, first, ground, close, save}: Props) {
  const {width} = useWindowDimensions()
  const [shown, setShown] = useState(first)
  return (
    <View style={[styles.page, {width}]}>
      <PictureViewer
        pictures={addresses.map(url => ({url}))}
        index={first}
        ground={ground}
        failedPicture={icons.pictureLost}
        onPress={close}
        onLongPress={save}
        onTurn={setShown}
      />
      {addresses.length > 1 && (
        <View style={styles.count}>
          <Text style={styles.number}>{`${shown + 1}/${addresses.length}`}</Text>
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1},
  count: {
    position: 'absolute',
    top: 16,
    alignSelf: 'center',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 12,
    backgroundColor: faded(colours.black, 0.45),
    pointerEvents: 'none',
  },
  number: {fontSize: 13, color: colours.white},
})
