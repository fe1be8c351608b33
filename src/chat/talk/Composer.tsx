import {useRef, useState, type ComponentRef, type ReactNode, type RefObject} from 'react'
import {
  Image,
  Keyboard,
  ScrollView,
  StyleSheet,
  TextInput,
  View,
  type ImageSourcePropType,
  type TextInputContentSizeChangeEvent,
} from 'react-native'
import {focusAt} from '../../device/focus'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Input, Text, textScale} from '../../ui/Text'
import {ChatImages} from '../images'
import {useRoom} from '../room'
import {emojis} from './emojis'
import {Growing} from './Growing'

export type Tool = {name: string; icon: ImageSourcePropType; act: () => void}
export type Panel = 'emoji' | 'more' | undefined

type Props = {
  text: string
  change: (text: string) => void
  /** where the next emoji goes, also while the field has no cursor; what lies behind the text means its end */
  cursorRef: RefObject<number>
  send: () => void
  /** the user turns to what he wants to say */
  onUse: () => void
  tools: readonly Tool[]
  /** what stands in place of the tools */
  instead?: ReactNode
  panel: Panel
  setPanel: (panel: Panel) => void
}

const modifiers = '[\\ufe0f\\u20e3\\u{1f3fb}-\\u{1f3ff}]*'
/** One character as the user sees it: a flag is two for the phone, a family up to eleven. */
const lastCharacter = new RegExp(
  `(?:[\\u{1f1e6}-\\u{1f1ff}]{2}|[^\\u200d]${modifiers}(?:\\u200d[^\\u200d]${modifiers})*|\\u200d)$`,
  'u',
)

/** Takes out what stands before the cursor: a whole emoji, or one character. */
export function withoutLast(text: string, at: number): {text: string; at: number} {
  const before = text.slice(0, at)
  const emoji = Object.keys(emojis).find(code => before.endsWith(code))
  const kept = emoji ? before.slice(0, -emoji.length) : before.replace(lastCharacter, '')
  return {text: kept + text.slice(at), at: kept.length}
}

/** Where the user writes, with the panels for emojis and for everything that isn't text. */
export function Composer({text, change, cursorRef, send, onUse, tools, instead, panel, setPanel}: Props) {
  const {chat, look} = useRoom()
  const {appendsEmojis, emojisFirst} = chat.profile
  const field = useRef<ComponentRef<typeof TextInput>>(null)
  const [height, setHeight] = useState(least)
  // A browser never reports that a field's content has become lower than the field.
  if (text === '' && height !== least) setHeight(least)
  // Nor does it measure a text that wasn't typed, such as an emoji, unless it gets another listener: so each text has its own.
  const fit = (_text: string) => (event: TextInputContentSizeChangeEvent) =>
    setHeight(Math.min(most, Math.max(least, event.nativeEvent.contentSize.height)))

  function toggle(wanted: Panel): void {
    onUse()
    if (panel === wanted) {
      setPanel(undefined)
      // The field's own cursor doesn't follow the emojis.
      focusAt(field.current, Math.min(cursorRef.current, text.length))
    } else {
      Keyboard.dismiss()
      setPanel(wanted)
    }
  }

  function insert(emoji: string): void {
    const at = appendsEmojis ? text.length : Math.min(cursorRef.current, text.length)
    cursorRef.current = at + emoji.length
    change(text.slice(0, at) + emoji + text.slice(at))
  }

  function takeBack(): void {
    const next = withoutLast(text, appendsEmojis ? text.length : Math.min(cursorRef.current, text.length))
    cursorRef.current = next.at
    change(next.text)
  }

  const emojiButton = (
    <Button
      label={panel === 'emoji' ? '键盘' : '表情'}
      icon={panel === 'emoji' ? ChatImages.ChatWindow.keyboard : ChatImages.ChatWindow.smiley}
      onPress={() => toggle('emoji')}
    />
  )

  return (
    <View style={styles.composer}>
      <View style={styles.line}>
        {emojisFirst && emojiButton}
        <Input
          ref={field}
          multiline
          value={text}
          placeholder="请输入您的问题"
          placeholderTextColor={colours.tips}
          style={[styles.field, {height}]}
          onChangeText={change}
          onSelectionChange={({nativeEvent}) => (cursorRef.current = nativeEvent.selection.start)}
          onContentSizeChange={fit(text)}
          onFocus={() => {
            setPanel(undefined)
            onUse()
          }}
        />
        {!emojisFirst && emojiButton}
        {text === '' && <Button label="更多" icon={ChatImages.ChatWindow.add} onPress={() => toggle('more')} />}
        {/* Hidden, and not taken out: whoever writes one short message after another presses the same button. */}
        <Pressable
          disabled={text === ''}
          style={[styles.send, {backgroundColor: look.send ?? look.accent}, text === '' && styles.hidden]}
          onPress={send}>
          <Text style={styles.sendText}>发送</Text>
        </Pressable>
      </View>
      <Growing open={panel === 'emoji'}>
        <Emojis onPick={insert} onTakeBack={takeBack} />
      </Growing>
      <Growing open={panel === 'more'}>
        <View style={styles.more}>
          {instead ??
            tools.map(({name, icon, act}) => (
              <Pressable key={name} accessibilityLabel={name} style={styles.deed} onPress={act}>
                <View style={styles.tile}>
                  <Image source={icon} style={styles.deedIcon} />
                </View>
                <Text style={styles.deedName}>{name}</Text>
              </Pressable>
            ))}
        </View>
      </Growing>
    </View>
  )
}

const Button = ({label, icon, onPress}: {label: string; icon: ImageSourcePropType; onPress: () => void}) => (
  <Pressable accessibilityLabel={label} hitSlop={6} style={styles.tool} onPress={onPress}>
    <Image source={icon} style={styles.icon} />
  </Pressable>
)

function Emojis({onPick, onTakeBack}: {onPick: (code: string) => void; onTakeBack: () => void}) {
  return (
    <View style={styles.emojis}>
      <ScrollView contentContainerStyle={styles.grid} showsVerticalScrollIndicator={false} keyboardShouldPersistTaps="always">
        {Object.entries(emojis).map(([code, picture]) => (
          <Pressable key={code} accessibilityLabel={code} style={styles.cell} onPress={() => onPick(code)}>
            <Image source={picture} style={styles.emoji} />
          </Pressable>
        ))}
      </ScrollView>
      <Pressable accessibilityLabel="删除" style={styles.takeBack} onPress={onTakeBack}>
        <Image source={ChatImages.ChatWindow.delEmoji} style={styles.takeBackIcon} />
      </Pressable>
    </View>
  )
}

const {scaleSize} = phoneDesign
/** One line, as large as the phone writes it. */
const least = scaleSize(18 + 22 * textScale())
const most = scaleSize(150)

const styles = StyleSheet.create({
  composer: {backgroundColor: colours.screen, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  line: {flexDirection: 'row', alignItems: 'flex-end', gap: scaleSize(8), padding: scaleSize(8)},
  field: {
    flex: 1,
    paddingHorizontal: scaleSize(12),
    paddingVertical: scaleSize(9),
    borderRadius: scaleSize(6),
    backgroundColor: colours.white,
    fontSize: scaleSize(16),
    lineHeight: scaleSize(22),
    color: colours.title,
    textAlignVertical: 'center',
  },
  tool: {height: least, justifyContent: 'center'},
  icon: {width: scaleSize(30), height: scaleSize(30)},
  send: {
    minHeight: scaleSize(34),
    marginBottom: scaleSize(3),
    paddingHorizontal: scaleSize(14),
    paddingVertical: scaleSize(4),
    borderRadius: scaleSize(6),
    justifyContent: 'center',
  },
  hidden: {display: 'none'},
  sendText: {fontSize: scaleSize(15), color: colours.white},
  emojis: {height: 244},
  grid: {flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: scaleSize(12), paddingBottom: scaleSize(56)},
  cell: {width: `${100 / 7}%`, height: scaleSize(44), alignItems: 'center', justifyContent: 'center'},
  emoji: {width: scaleSize(32), height: scaleSize(32)},
  takeBack: {
    position: 'absolute',
    right: scaleSize(12),
    bottom: scaleSize(8),
    width: scaleSize(56),
    height: scaleSize(44),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(6),
    backgroundColor: colours.white,
  },
  takeBackIcon: {width: scaleSize(28), height: scaleSize(28)},
  more: {minHeight: 220, flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', padding: scaleSize(12)},
  deed: {width: '25%', alignItems: 'center', gap: scaleSize(6), paddingVertical: scaleSize(8)},
  tile: {
    width: scaleSize(60),
    height: scaleSize(60),
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: scaleSize(12),
    backgroundColor: colours.white,
  },
  deedIcon: {width: scaleSize(30), height: scaleSize(30)},
  deedName: {fontSize: scaleSize(12), color: colours.content},
})
