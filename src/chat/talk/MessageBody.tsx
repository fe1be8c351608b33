import {numberOf, recordsOf, wordOf} from '../../text/json'
import {contentOf, withLines, wordsOf} from '../content'
import {ImMessageType as Type, type ImMessageRecord} from '../records'
import {useRoom} from '../room'
import {CardBody, PhoneRequestTip, ProductCard, QuestionList} from './cards'
import {FileBody, PictureBody, VideoBody} from './mediaBodies'
import {TextBody} from './TextBody'

/** What the robot says when it doesn't understand. */
const notUnderstood = '亲，不太理解您的提问呢，请您用简短话语，描述一下您的需求或者遇到的问题，例如："我想要退货"，"我的快递到哪"'

/** What stands in a message's bubble; nothing for a kind that this app doesn't know. */
export function MessageBody({message}: {message: ImMessageRecord}) {
  const {chat} = useRoom()
  const content = contentOf(message)
  // Whatever comes from the server has arrived there, also where its sender's phone had counted less.
  const progress = message.sending ? numberOf(content.progress) : 100
  switch (message.type) {
    case Type.PICTURE_MESSAGE:
      return <PictureBody content={content} progress={progress} />
    case Type.VIDEO_MESSAGE:
      return <VideoBody content={content} progress={progress} />
    case Type.DOCUMENT_MESSAGE:
      return <FileBody content={content} progress={progress} />
    case Type.CARD_MESSAGE:
      return chat.profile.fullCards ? <ProductCard content={content} /> : <CardBody content={content} />
    case Type.EXCHANGE_PHONE:
      return <PhoneRequestTip />
    case Type.NORMAL_MESSAGE:
    case Type.SYSTEM_TIP:
    case Type.SAY_HELLOTEXT:
    case Type.ROBOT_MESSAGE:
    case Type.ROBOT_NOREQUESTMESSAGE:
    case Type.REPOSITORY_MESSAGE: {
      const answers = recordsOf(content.repositorys)
      if (answers.length > 1) return <QuestionList content={content} />
      const {type, ftype = 1} = message
      const words = answers[0] ? withLines(wordOf(answers[0].answer)) : wordsOf(message)
      const isLost = type === Type.ROBOT_NOREQUESTMESSAGE ? !answers[0] : type === Type.ROBOT_MESSAGE && ftype !== 0 && !words
      return <TextBody text={isLost ? notUnderstood : words} own={ftype === chat.profile.ftype} />
    }
    default:
      return null
  }
}
