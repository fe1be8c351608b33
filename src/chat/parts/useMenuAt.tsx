import type {ComponentRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {usePopover} from '../../ui/overlays/popover'
import {Word} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'

type Deed = readonly [name: string, act: () => unknown]

/** Offers a few deeds in a dark strip beside a view. */
export function useMenuAt() {
  const openAt = usePopover()
  return (anchor: ComponentRef<typeof View> | null, deeds: readonly Deed[]): void => {
    if (deeds.length === 0) return
    openAt(anchor, close => (
      <View style={styles.menu}>
        {deeds.map(([name, act]) => (
          <Word key={name} place={styles.deed} style={styles.name} onPress={() => close() && void act()}>
            {name}
          </Word>
        ))}
      </View>
    ))
  }
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  menu: {
    maxWidth: scaleSize(355),
    flexDirection: 'row',
    flexWrap: 'wrap',
    borderRadius: scaleSize(8),
    overflow: 'hidden',
    backgroundColor: colours.title,
  },
  deed: {height: scaleSize(46), paddingHorizontal: scaleSize(16), justifyContent: 'center'},
  name: {fontSize: scaleSize(14), color: colours.white},
})
