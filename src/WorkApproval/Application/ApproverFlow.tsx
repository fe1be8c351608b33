import {useState, type ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {FieldCard} from '../../form/editors'
import {useOption} from '../../office/options'
import {peopleIn} from '../../people/person'
import {textOf} from '../../text/json'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {Avatar} from '../../ui/pictures/Avatar'
import {Pressable, Word} from '../../ui/Press'
import {Remove} from '../../ui/Remove'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {DeedTile, Tile, Tiles, tileSize} from '../../ui/Tiles'
import {useApprovalNavigation} from '../navigation'
import {usePickPeople} from '../pickPeople'
import {ApprovalSessionStore} from '../session'
import type {Application} from './application'
import {pickedAssignees} from './approvers'
import {isOpen, modeOf} from './flow'
import type {FlowNode} from './records'
import {isLost, isWayKnown, shownFlow} from './way'

const mostPeople = 50
const lost = '查找失败，点击重试'

/** The most people whom the applicant may pick for a node; nothing where the model has named them. */
const mostOf = ({properties}: FlowNode): number | undefined =>
  properties?.groupType === 'level_apply_select' ? (properties.nodeEndLevel === 0 ? 1 : mostPeople) : undefined

/** Says at the title that these aren't the people for the values yet. */
export function WaySign({application}: {application: Application}) {
  const isKnown = useStore(application.store, isWayKnown)
  const waits = !useStore(application.store, isLost)
  if (isKnown) return null
  if (waits) return <Text style={styles.searching}>加载中...</Text>
  return (
    <Word style={styles.again} onPress={() => void application.ask()}>
      加载失败，点击重试
    </Word>
  )
}

/** Who will decide, one node after another. Where the company allows it, the applicant changes the way. */
export function ApproverFlow({application}: {application: Application}) {
  const navigation = useApprovalNavigation()
  const {store, isOlder, key: form} = application
  const way = useStore(store, state => state.way)
  const edits = useStore(store, state => state.edits)
  const orgId = useStore(store, ({member}) => member?.virtualOrgId)
  const isKnown = useStore(store, isWayKnown)
  const [wantsToEdit, setEditing] = useState(false)
  const flow = shownFlow({way, edits})
  const {mayEdit} = way
  const isEditing = mayEdit && wantsToEdit
  if (flow.length === 0) return null

  const add = (before?: string) =>
    navigation.navigate('AppApprovalPeople', {place: {form, before}, approvals: [], orgId, isOlder})
  const edit = (node: FlowNode) =>
    navigation.navigate('AppApprovalPeople', {
      place: {form, changes: node},
      name: node.name,
      mode: node.properties ? modeOf(node.properties) : undefined,
      approvals: node.properties?.approvals ?? [],
      most: mostOf(node) ?? mostPeople,
      orgId,
      isOlder,
    })

  return (
    <FieldCard
      title="审批人"
      required
      tool={
        isKnown ? (
          mayEdit && (
            <Pressable hitSlop={12} style={[styles.turn, isEditing && styles.turnOn]} onPress={() => setEditing(!isEditing)}>
              <Text style={[styles.turnName, isEditing && styles.turnNameOn]}>{isEditing ? '完成' : '编辑'}</Text>
              {!isEditing && <Image source={icons.right} style={styles.arrow} />}
            </Pressable>
          )
        ) : (
          <WaySign application={application} />
        )
      }>
      <View>
        {flow.map((node, at) =>
          at === 0 ? (
            <Applicant key={node.nodeId} application={application} node={node} />
          ) : (
            <View key={node.nodeId}>
              {isEditing && <AddNode place={`在${node.name}之前`} onPress={() => add(node.nodeId)} />}
              <Approvers
                application={application}
                node={node}
                orgId={orgId}
                edit={isEditing && node.properties?.customFlow !== 0 ? () => edit(node) : undefined}
                remove={
                  isEditing && (orgId !== undefined || node.properties?.customFlow !== 0)
                    ? () => application.edit({does: 'remove', node})
                    : undefined
                }
              />
            </View>
          ),
        )}
        {isEditing && <AddNode place="在最后" onPress={() => add()} />}
        <View style={styles.head}>
          <View style={[styles.dot, styles.end]} />
          <Text style={styles.name}>结束</Text>
        </View>
      </View>
    </FieldCard>
  )
}

const AddNode = ({place, onPress}: {place: string; onPress: () => void}) => (
  <Pressable accessibilityLabel={`添加节点，${place}`} style={styles.add} onPress={onPress}>
    <Text style={styles.addName}>+ 添加节点</Text>
  </Pressable>
)

type RowProps = {icon: ReactNode; name: string; about?: string; onPress?: () => void; tool?: ReactNode; children?: ReactNode}

/** A node on the line that leads from one to the next. */
const NodeRow = ({icon, name, about, onPress, tool, children}: RowProps) => (
  <View>
    <View style={styles.head}>
      <Pressable accessibilityLabel={onPress && `修改${name}`} style={styles.node} onPress={onPress}>
        {icon}
        <View style={styles.names}>
          <Text style={styles.name} numberOfLines={1}>
            {name}
          </Text>
          {about ? <Text style={styles.about}>{about}</Text> : null}
        </View>
      </Pressable>
      {tool}
    </View>
    <View style={styles.body}>{children}</View>
  </View>
)

const Box = ({text, label, onPress}: {text: string; label: string; onPress: () => void}) => (
  <Pressable accessibilityLabel={label} style={styles.box} onPress={onPress}>
    <Text style={styles.boxText}>{text}</Text>
    <Image source={icons.right} style={styles.arrow} />
  </Pressable>
)

/** The applicant, who may belong to several departments of an organisation. */
function Applicant({application, node}: {application: Application; node: FlowNode}) {
  const {userName, avatar} = ApprovalSessionStore.userInfo
  const pick = useOption()
  const {memberships} = application.now()
  const member = useStore(application.store, state => state.member)

  async function change(): Promise<void> {
    const options = memberships.map(({departmentName: name, departmentId}) => ({name, departmentId}))
    const chosen = await pick({title: '切换部门', options, chosen: member?.departmentName})
    if (chosen) application.switchDepartment(chosen.departmentId)
  }

  return (
    <NodeRow
      icon={<Avatar name={userName} photo={avatar} size={scaleSize(56)} radius={scaleSize(28)} />}
      name={`${node.name}(${userName})`}
      about={memberships.length > 1 ? '切换当前发起的所在部门' : undefined}>
      {memberships.length > 1 && <Box text={member?.departmentName ?? ''} label="切换部门" onPress={() => void change()} />}
    </NodeRow>
  )
}

type NodeProps = {application: Application; node: FlowNode; orgId?: string; edit?: () => void; remove?: () => void}

function Approvers({application, node, orgId, edit, remove}: NodeProps) {
  const pickPeople = usePickPeople()
  const {name, properties} = node
  const isMissing = isOpen(node)
  const waits = !useStore(application.store, isLost)
  const approvals = properties?.approvals ?? []
  const most = mostOf(node)
  // In an organisation the box for the candidates serves alone.
  const add = orgId && most !== undefined ? undefined : edit
  const kind = orgId ? 'member' : 'staff'

  async function pick(): Promise<void> {
    const given = peopleIn(kind, approvals)
    // Without candidates the applicant picks from everybody.
    const among = properties?.childGroupType === 'level_all' ? undefined : peopleIn('member', properties?.selectApprovals)
    const people = await pickPeople({given, most, orgId, among})
    if (people) application.edit({does: 'pick', node, approvals: pickedAssignees(people, orgId !== undefined)})
  }

  return (
    <NodeRow
      icon={<View style={styles.dot} />}
      name={name}
      about={properties?.processDesText}
      onPress={edit}
      tool={remove && <Remove name={`节点${name}`} onPress={remove} />}>
      {isMissing && waits && <Text style={styles.searching}>正在查找审批人...</Text>}
      {isMissing && !waits && <Box text={lost} label={lost} onPress={() => void application.ask()} />}
      {most !== undefined && !isMissing && (
        <Box
          text={most === 1 ? '选择节点审批人，限选1人' : '选择节点审批人，可选多人'}
          label={`选择${name}`}
          onPress={() => void pick()}
        />
      )}
      {approvals.length > 0 || add ? (
        <View style={styles.people}>
          <Tiles inset>
            {add && <DeedTile name="添加" picture={icons.addPerson} onPress={add} />}
            {approvals.map((person, at) => {
              const shown = person.assigneeUserName || textOf((person as {userName?: unknown}).userName)
              return (
                <Tile key={at} name={shown}>
                  <Avatar name={shown} photo={person.avatar} size={tileSize} />
                </Tile>
              )
            })}
          </Tiles>
        </View>
      ) : (
        most === undefined && !isMissing && <Text style={styles.nobody}>未找到审批人</Text>
      )}
    </NodeRow>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  turn: {flexDirection: 'row', alignItems: 'center', paddingVertical: scaleSize(6), borderRadius: scaleSize(24)},
  turnOn: {paddingHorizontal: scaleSize(20), backgroundColor: colours.main},
  turnName: {fontSize: scaleSize(26), color: colours.remark},
  turnNameOn: {fontWeight: 'bold', color: colours.white},
  head: {minHeight: scaleSize(64), flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  node: {flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: scaleSize(16)},
  dot: {
    width: scaleSize(20),
    height: scaleSize(20),
    marginHorizontal: scaleSize(18),
    borderRadius: scaleSize(10),
    backgroundColor: colours.main,
  },
  end: {backgroundColor: colours.tips},
  names: {flex: 1},
  name: {fontSize: scaleSize(28), fontWeight: 'bold', color: colours.title},
  about: {fontSize: scaleSize(22), color: colours.content},
  body: {
    minHeight: scaleSize(28),
    gap: scaleSize(16),
    marginLeft: scaleSize(27),
    paddingTop: scaleSize(10),
    paddingLeft: scaleSize(45),
    paddingBottom: scaleSize(16),
    borderLeftWidth: 1,
    borderStyle: 'dashed',
    borderLeftColor: colours.way,
  },
  // Tiles are narrower here than in a card, and would begin before the node's name.
  people: {marginLeft: scaleSize(7)},
  box: {
    minHeight: scaleSize(72),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(20),
    borderRadius: scaleSize(12),
    backgroundColor: colours.screen,
  },
  boxText: {flex: 1, fontSize: scaleSize(26), color: colours.content},
  arrow: {width: scaleSize(32), height: scaleSize(32)},
  again: {fontSize: scaleSize(26), color: colours.main},
  searching: {fontSize: scaleSize(26), color: colours.content},
  nobody: {fontSize: scaleSize(26), color: colours.fault},
  add: {
    marginLeft: scaleSize(27),
    paddingLeft: scaleSize(45),
    paddingVertical: scaleSize(12),
    borderLeftWidth: 1,
    borderStyle: 'dashed',
    borderLeftColor: colours.way,
  },
  addName: {fontSize: scaleSize(26), color: colours.main},
})
