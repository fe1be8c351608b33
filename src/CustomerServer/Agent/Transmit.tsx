import {useState, type ReactElement} from 'react'
import {Image, ScrollView, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {ChatImages} from '../../chat/images'
import {ChatAvatar} from '../../chat/parts/ChatAvatar'
import {ChatSheet} from '../../chat/parts/ChatSheet'
import {PagePanel} from '../../chat/parts/PagePanel'
import {TopBar} from '../../chat/parts/TopBar'
import {useChat, useRoom} from '../../chat/room'
import {useBack} from '../../hostpage/hooks'
import {useAnswer} from '../../http/useAnswer'
import {SearchBox} from '../../office/SearchBox'
import {afterPause} from '../../tasks/afterPause'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {List} from '../../ui/lists/List'
import {useConfirm, useDrawer} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Segments} from '../../ui/Segments'
import {Text} from '../../ui/Text'
import {CustomerServerApi, type TransferAgent, type TransferGroup} from './api'
import {useAgentParams} from './navigation'

const everybody = 'ALL'

/** Who can take a conversation over. `body` is for the server. */
type Target = ReturnType<typeof agentOf>

const agentOf = ({groupId, userId, parentId, userName, avatar, currentReceive, receiveLimit}: TransferAgent) => ({
  // Whoever serves several groups may stand among all agents once for each.
  id: `${groupId} ${userId}`,
  load: `${currentReceive}/${receiveLimit}`,
  body: {
    groupId: Number(groupId),
    serverId: Number(userId),
    userId: Number(parentId),
    chatName: userName,
    chatAvatar: avatar,
    notice: '0',
    chatType: '1',
  },
})

const groupOf = ({groupId, groupName, currentReceive, receiveLimit}: TransferGroup): Target => ({
  id: groupId,
  load: `${currentReceive}/${receiveLimit}`,
  body: {
    groupId: Number(groupId),
    serverId: 0,
    userId: 0,
    chatName: groupName,
    chatAvatar: '',
    notice: '0',
    chatType: '0',
  },
})

/** Hands a conversation on, to a colleague or to a group of them. */
export function Transmit() {
  const {chat, look} = useRoom()
  const {dialog} = useAgentParams<'Transmit'>()
  const isGone = useChat(({handedOn}) => handedOn.includes(chat.profile.keyOfDialog(dialog)))
  const back = useBack()
  const confirm = useConfirm()
  const [tab, setTab] = useState(0)
  const [typed, setTyped] = useState('')
  const [searched, setSearched] = useState('')
  const [search] = useState(() => afterPause(setSearched, 700).later)
  /** whose agents are shown; another tab or word begins with all of them */
  const [groupId, setGroupId] = useState(everybody)

  const targets = useAnswer(['transfer', searched], async () => {
    const reply = await CustomerServerApi.selectOnlineDialogue({searchName: searched})
    if (!reply.done && !reply.lost) chat.profile.toast(reply.message)
    return reply
  })
  const all = targets.data ?? []
  const isEverybody = (group: TransferGroup) => group.groupId === everybody
  const groups = [...all.filter(isEverybody), ...all.filter(group => !isEverybody(group))]
  const group = groups.find(one => one.groupId === groupId) ?? groups[0]
  const isAgent = ({body}: Target) => body.chatType === '1'
  const faceOf = (target: Target) => (isAgent(target) ? look.ownFace : ChatImages.AvatarImage.group)

  const nobody =
    targets.isFetching || targets.isError ? (
      <Blank small waits={targets.isFetching} failed={targets.error} again={() => void targets.refetch()} />
    ) : undefined
  const choose = useDrawer(
    answer => (
      <CustomerServerSkillGroupPicker
        groups={groups}
        none={nobody}
        chosen={group?.groupId}
        choose={setGroupId}
        close={() => answer()}
      />
    ),
    {locked: 'ground'},
  )

  async function handOn(target: Target): Promise<void> {
    const {id, body} = target
    if (!isAgent(target)) setGroupId(id)
    const receiver = (
      <View style={styles.receiver}>
        <ChatAvatar photo={body.chatAvatar} face={faceOf(target)} size={36} />
        <Text style={styles.receiverName} numberOfLines={1}>
          {body.chatName}
        </Text>
      </View>
    )
    if (!(await confirm(receiver, undefined, '确定转交该会话给'))) return
    if (!chat.order('transfer', chat.asItIs(dialog), {body})) chat.explain(dialog)
    else if (isAgent(target)) back()
  }

  const searchBox = (
    <SearchBox
      text={typed}
      change={text => {
        setTyped(text)
        setGroupId(everybody)
        search(text)
      }}
      placeholder="搜索客服姓名/手机号"
      style={styles.search}
    />
  )
  const among = group && !isEverybody(group) ? group.groupName : '全部技能组'
  const page = (rows: Target[], above?: ReactElement) => (
    <View style={styles.fill}>
      {above}
      <Pressable
        touch="row"
        accessibilityLabel="技能组"
        aria-valuetext={among}
        style={styles.chooser}
        onPress={() => void choose()}>
        <Text style={styles.name}>{among}</Text>
        <Image source={ChatImages.Common.downGray} style={styles.down} />
      </Pressable>
      <List
        rows={rows}
        answers={above && group?.groupId}
        keyOf={({id}) => id}
        draw={row => <TargetRow {...row} face={faceOf(row)} disabled={isGone} onPress={() => void handOn(row)} />}
        ListEmptyComponent={nobody}
      />
    </View>
  )

  return (
    <AboveKeyboard style={styles.page}>
      <TopBar title="转交" icon={ChatImages.Common.blackClose} back={back} />
      <PagePanel>
        <Segments
          index={tab}
          onChange={next => {
            setTab(next)
            setGroupId(everybody)
          }}
          segments={[
            {title: '转给客服', page: page(group?.userInfos.map(agentOf) ?? [], searchBox)},
            {title: '转给技能组', page: page(groups.filter(one => !isEverybody(one)).map(groupOf))},
          ]}
        />
      </PagePanel>
    </AboveKeyboard>
  )
}

type TargetProps = Target & {
  face: ImageSourcePropType
  /** the conversation has been handed on */
  disabled: boolean
  onPress: () => void
}

const TargetRow = ({body, face, load, disabled, onPress}: TargetProps) => (
  <Pressable disabled={disabled} touch="row" style={[styles.row, disabled && styles.gone]} onPress={onPress}>
    <ChatAvatar photo={body.chatAvatar} face={face} size={36} />
    <Text style={styles.name} numberOfLines={1}>
      {body.chatName}
    </Text>
    <Text style={styles.load}>{load}</Text>
  </Pressable>
)

type PickerProps = {
  groups: TransferGroup[]
  /** stands in their place */
  none?: ReactElement
  chosen?: string
  choose: (groupId: string) => void
  close: () => void
}

/** Stays open, so that one can look at several groups. */
const CustomerServerSkillGroupPicker = ({groups, none, chosen, choose, close}: PickerProps) => (
  <ChatSheet title="选择技能组" close={close}>
    <ScrollView style={styles.groups}>
      {groups.length === 0 && none}
      {groups.map(({groupId, groupName}) => (
        <Pressable touch="row" key={groupId} style={[styles.row, styles.flat]} onPress={() => choose(groupId)}>
          <Text style={[styles.name, groupId === chosen && styles.chosen]}>{groupName}</Text>
          {groupId === chosen && <Image source={ChatImages.Common.bluecheck} style={styles.tick} />}
        </Pressable>
      ))}
    </ScrollView>
  </ChatSheet>
)

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: colours.screen},
  fill: {flex: 1},
  search: {marginHorizontal: scaleSize(14), marginTop: scaleSize(10), backgroundColor: colours.screen},
  chooser: {height: scaleSize(48), flexDirection: 'row', alignItems: 'center', paddingHorizontal: scaleSize(14)},
  down: {width: scaleSize(12), height: scaleSize(12)},
  row: {
    minHeight: scaleSize(60),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(14),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  flat: {minHeight: scaleSize(50), paddingHorizontal: 0},
  gone: {opacity: 0.4},
  name: {flex: 1, fontSize: scaleSize(15), color: colours.title},
  load: {fontSize: scaleSize(13), color: colours.content},
  receiver: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: scaleSize(10), padding: scaleSize(24)},
  receiverName: {flexShrink: 1, fontSize: scaleSize(16), color: colours.title},
  groups: {minHeight: scaleSize(168), maxHeight: scaleSize(440)},
  chosen: {color: colours.main},
  tick: {width: scaleSize(18), height: scaleSize(18)},
})
