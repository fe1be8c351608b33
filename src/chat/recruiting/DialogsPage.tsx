import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {PagePanel} from '../parts/PagePanel'
import {TopBar} from '../parts/TopBar'

/** The page of a list of dialogs: a white panel on a tinted ground. */
export const DialogsPage = ({back, head, children}: {back: () => void; head?: ReactNode; children: ReactNode}) => (
  <View style={styles.page}>
    <TopBar title="消息" clear back={back} />
    {head}
    <PagePanel>{children}</PagePanel>
  </View>
)

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.recruitingBand},
})
