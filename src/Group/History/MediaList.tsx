import {useEffect, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {PagedList} from '../../ui/lists/PagedList'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {CompImage} from '../Components/CompImage'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupPage} from '../page'
import {keyOf, mediaRows, type MediaRow, type Message} from './messages'
import {createSearch, useFound} from './search'

type Props = {
  title: string
  kind: 'pictures' | 'films'
  /** the address of what a tile shows */
  thumbnail: (url: string) => string
  /** stands over a tile's lower edge */
  caption?: (message: Message) => ReactNode
  /** gets all that can be opened, too */
  open: (message: Message, all: readonly Message[]) => void
}

/** A message with a wrong time parts its month in two, and both have the same title. */
const rowKey = (row: MediaRow, place: number): string => ('title' in row ? `${place} ${row.title}` : keyOf(row.media[0]!))

/** Pictures or films of a chat, by months. */
export function MediaList({title, kind, thumbnail, caption, open}: Props) {
  const page = useGroupPage()
  const [search] = useState(() => createSearch(page, kind))
  const found = useFound(search)
  const readable = found.filter(({file}) => file.url)
  useEffect(() => void search.pager.first(), [search])

  const tile = (message: Message) => {
    const {url} = message.file
    return (
      <Pressable
        key={keyOf(message)}
        accessibilityRole="imagebutton"
        accessibilityLabel={url ? `${title}，${message.sender}` : `无法显示的${title}`}
        disabled={!url}
        style={styles.tile}
        onPress={() => open(message, readable)}>
        <CompImage url={url && thumbnail(url)} style={styles.picture} />
        {url !== '' && caption?.(message)}
      </Pressable>
    )
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar title={title} />
      <PagedList
        pager={search.pager}
        rows={mediaRows(found)}
        keyOf={rowKey}
        draw={row =>
          'title' in row ? <Text style={styles.title}>{row.title}</Text> : <View style={styles.row}>{row.media.map(tile)}</View>
        }
        empty={<Blank text="暂无内容" />}
      />
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  title: {
    paddingHorizontal: scaleSize(12),
    paddingTop: scaleSize(16),
    paddingBottom: scaleSize(6),
    fontSize: scaleSize(14),
    color: colours.content,
  },
  row: {flexDirection: 'row', paddingHorizontal: scaleSize(7.5)},
  tile: {width: scaleSize(80), height: scaleSize(80), margin: scaleSize(5), borderRadius: scaleSize(6), overflow: 'hidden'},
  picture: {width: '100%', height: '100%', backgroundColor: colours.line},
})
