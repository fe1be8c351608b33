import {Image, StyleSheet, View} from 'react-native'
import {recordsOf, textOf, wordOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ChatImages} from '../images'
import {useRoom} from '../room'

type Content = Record<string, unknown>

const linesOf = ({desc}: Content): string[] => (Array.isArray(desc) ? desc.map(wordOf) : [])

/** A link that somebody has sent: a picture and some words. */
export function CardBody({content}: {content: Content}) {
  const picture = textOf(content.pic)
  const [text] = linesOf(content)
  return (
    <View style={styles.card}>
      {picture !== '' && <Image source={{uri: picture}} style={styles.picture} />}
      {text && (
        <Text style={styles.words} numberOfLines={1}>
          {text}
        </Text>
      )}
    </View>
  )
}

type ProductProps = {
  pic: string
  /** its name, price and a detail */
  desc: string[]
  /** how many rows each of them may take */
  rows: number
}

/** A product's picture, and what is said of it. A single line stands beside the middle of the picture. */
export const Product = ({pic, desc, rows}: ProductProps) => (
  <>
    {pic !== '' && <Image source={{uri: pic}} style={styles.picture} />}
    <View style={[styles.about, desc.length === 1 && styles.centred]}>
      {[styles.words, styles.price, styles.detail].map(
        (style, at) =>
          desc[at] && (
            <Text key={at} style={style} numberOfLines={rows}>
              {desc[at]}
            </Text>
          ),
      )}
    </View>
  </>
)

/** A product that somebody has sent. */
export const ProductCard = ({content}: {content: Content}) => (
  <View style={[styles.card, styles.product]}>
    <Product pic={textOf(content.pic)} desc={linesOf(content)} rows={2} />
  </View>
)

/** The questions that a robot has offered. */
export const QuestionList = ({content}: {content: Content}) => (
  <View style={styles.questions}>
    {recordsOf(content.repositorys).map((question, at) => (
      <View key={`${wordOf(question.id)} ${at}`} style={[styles.question, at > 0 && styles.rule]}>
        <Text style={styles.title} numberOfLines={1}>
          {textOf(question.title)}
        </Text>
        <Image source={ChatImages.Common.rightArrow} style={styles.arrow} />
      </View>
    ))}
  </View>
)

/** An own request to exchange numbers, until the other side has answered it. */
export function PhoneRequestTip() {
  const {look} = useRoom()
  return (
    <View style={[styles.asked, {backgroundColor: look.own}]}>
      <Image source={ChatImages.Common.zpPhone} tintColor={look.accent} style={styles.phone} />
      <Text style={styles.title}>发送了交换电话请求</Text>
    </View>
  )
}

type PhoneProps = {
  title: string
  actions: readonly (readonly [name: string, act: () => void])[]
  note?: string
  isResting?: boolean
}

/** What has become of an exchange of numbers. */
export function PhoneCard({title, actions, note, isResting}: PhoneProps) {
  const {look} = useRoom()
  return (
    <View style={styles.phoneCard}>
      <Text style={styles.phoneTitle}>{title}</Text>
      {(actions.length > 0 || note) && (
        <View style={styles.bottom}>
          {note ? <Text style={styles.note}>{note}</Text> : null}
          {actions.map(([name, act], at) => (
            <Pressable
              key={name}
              disabled={isResting}
              style={[styles.action, at > 0 && styles.edge, isResting && styles.resting]}
              onPress={act}>
              <Text style={[styles.actionName, {color: look.accent}]}>{name}</Text>
            </Pressable>
          ))}
        </View>
      )}
    </View>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  card: {
    maxWidth: scaleSize(240),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(10),
    padding: scaleSize(10),
    borderRadius: scaleSize(6),
    backgroundColor: colours.white,
  },
  product: {
    width: scaleSize(290),
    maxWidth: '100%',
    gap: scaleSize(14),
    paddingHorizontal: scaleSize(14),
    paddingTop: scaleSize(14),
  },
  about: {flex: 1, alignSelf: 'stretch', gap: scaleSize(4)},
  centred: {justifyContent: 'center'},
  price: {fontSize: scaleSize(14), color: colours.alert},
  detail: {fontSize: scaleSize(12), color: colours.content},
  picture: {width: scaleSize(64), height: scaleSize(64), borderRadius: scaleSize(8), backgroundColor: colours.line},
  words: {flexShrink: 1, fontSize: scaleSize(14), lineHeight: scaleSize(20), color: colours.title},
  questions: {
    width: scaleSize(281),
    borderRadius: scaleSize(6),
    paddingHorizontal: scaleSize(12),
    backgroundColor: colours.white,
  },
  question: {height: scaleSize(40), flexDirection: 'row', alignItems: 'center', gap: scaleSize(8)},
  rule: {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  title: {flexShrink: 1, flexGrow: 1, fontSize: scaleSize(15), color: colours.title},
  arrow: {width: scaleSize(16), height: scaleSize(16)},
  asked: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(6),
    padding: scaleSize(10),
    borderRadius: scaleSize(6),
    borderTopRightRadius: 0,
  },
  phone: {width: scaleSize(24), height: scaleSize(24)},
  phoneCard: {
    minHeight: scaleSize(71),
    marginHorizontal: scaleSize(12),
    marginVertical: scaleSize(8),
    borderRadius: scaleSize(14),
    justifyContent: 'center',
    backgroundColor: colours.white,
  },
  phoneTitle: {
    paddingHorizontal: scaleSize(8),
    paddingVertical: scaleSize(18),
    textAlign: 'center',
    fontSize: scaleSize(16),
    fontWeight: 'bold',
    color: colours.title,
  },
  bottom: {height: scaleSize(44), flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colours.line},
  note: {flex: 1, alignSelf: 'center', textAlign: 'center', fontSize: scaleSize(14), color: colours.content},
  action: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  resting: {opacity: 0.4},
  edge: {borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: colours.line},
  actionName: {fontSize: scaleSize(15)},
})
