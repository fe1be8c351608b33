import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {Pressable, Word} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {Text} from '../ui/Text'

type Props = {words: readonly string[]; search: (word: string) => void; clear: () => void}

/** The words that the user has searched for. */
export const SearchHistory = ({words, search, clear}: Props) => (
  <View style={styles.history}>
    <View style={styles.head}>
      <Text style={styles.heading}>历史搜索</Text>
      <Pressable accessibilityLabel="清空历史" hitSlop={10} onPress={clear}>
        <Image source={icons.forget} style={styles.icon} />
      </Pressable>
    </View>
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.words}>
      {words.map(word => (
        <Word key={word} hitSlop={4} place={styles.place} style={styles.word} numberOfLines={1} onPress={() => search(word)}>
          {word}
        </Word>
      ))}
    </ScrollView>
  </View>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  history: {
    width: '93.6%',
    maxHeight: '50%',
    alignSelf: 'center',
    padding: scaleSize(24),
    borderRadius: scaleSize(16),
    backgroundColor: colours.white,
  },
  head: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center'},
  icon: {width: scaleSize(36), height: scaleSize(36)},
  heading: {fontSize: scaleSize(24), color: colours.quiet},
  words: {flexDirection: 'row', flexWrap: 'wrap', gap: scaleSize(16), paddingTop: scaleSize(20)},
  place: {maxWidth: '100%'},
  word: {
    paddingHorizontal: scaleSize(24),
    lineHeight: scaleSize(56),
    borderRadius: scaleSize(8),
    overflow: 'hidden',
    backgroundColor: colours.reports,
    fontSize: scaleSize(28),
    color: colours.grey,
  },
})
