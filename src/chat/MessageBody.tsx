import {recordsOf, textOf, wordOf} from '../text/json'
import {useViewer} from '../files/viewer'
import {isWebPage} from '../text/addresses'
import {CardBody, PhoneRequestTip, QuestionList} from './cards'
import {contentOf, wordsOf} from './content'
import {FileBody, PictureBody, VideoBody} from './mediaBodies'
import {picturesOf} from './pictures'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from './records'
import {useMessages, useRoom} from './room'
import {TextBody} from './TextBody'
import {usePlayer} from './VideoPlayer'

/** What the robot says when it doesn't understand. */
const notUnderstood =
  '亲，不太理解您的提问呢，请您用简短话语，描述一下您的需求或者遇到的问题，例如："我想要退货"，"我的快递到哪"'

/** What stands in a message's bubble; nothing for a kind that this app doesn't know. */
export function MessageBody({message}: {message: ImMessageRecord}) {
  const {chat} = useRoom()
  const content = contentOf(message)
  switch (message.type) {
    case Type.PICTURE_MESSAGE:
      return <PictureBody content={content} />
    case Type.VIDEO_MESSAGE:
      return <VideoBody content={content} />
    case Type.DOCUMENT_MESSAGE:
      return <FileBody content={content} />
    case Type.CARD_MESSAGE:
      return <CardBody content={content} />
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
      const text = message.type === Type.ROBOT_NOREQUESTMESSAGE ? notUnderstood : wordsOf(message)
      return (
        <TextBody text={answers[0] ? wordOf(answers[0].answer) : text} own={(message.ftype ?? 1) === chat.profile.ftype} />
      )
    }
    default:
      return null
  }
}

/** What a tap on a message opens: pictures, a film or a file. */
export function useOpening(dialog: ImSessionRecord): (message: ImMessageRecord) => void {
  const {look} = useRoom()
  const messages = useMessages(dialog)
  const showPictures = useViewer({ground: '#000000', saves: false})
  const play = usePlayer()
  return message => {
    const content = contentOf(message)
    const address = textOf(content.url)
    if (message.type === Type.PICTURE_MESSAGE) {
      const {pictures, index} = picturesOf(messages, message.flowId)
      showPictures(pictures.map(({url}) => url), index)
    }
    if (message.type === Type.VIDEO_MESSAGE && address) play(address)
    // An own file lies on this phone until the server's copy of the message has come.
    if (message.type === Type.DOCUMENT_MESSAGE && (isWebPage(address) || message.sending)) {
      look.showFile(textOf(content.name).replace(/^.*[\\/]/, ''), address)
    }
  }
}
