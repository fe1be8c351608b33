import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useAnswer} from '../../http/useAnswer'
import {Sheet} from '../../office/Sheet'
import {WordButton} from '../../office/WordButton'
import {useOnce} from '../../tasks/useOnce'
import {AskAgain, Blank} from '../../ui/Blank'
import {colours, faded} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable, Word} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Input, Text} from '../../ui/Text'
import type {Id, Tag} from '../records'
import {addTag, deleteTags, readTags, renameTag, setTags} from './actions'
import {useReportActions} from './useReportActions'

/** `await openTags(id)`: the user sets their tags on a report, and changes the tags themselves. */
export function useTagSheet(): (id: Id) => Promise<void> {
  return useDrawer<void, [Id]>((answer, id) => <ReportTagModal id={id} answer={answer} />)
}

const mostTags = 3

/** What a tap on a tag does: ticks it, renames it, or deletes it. */
type Mode = 'choose' | 'manage' | 'delete'

function ReportTagModal({id, answer}: {id: Id; answer: () => void}) {
  const {tell} = useReportActions()
  const write = useTagName()
  const cover = useCover()
  const [mode, setMode] = useState<Mode>('choose')
  // What was ticked and deleted here stands beside what the server says, so that no later answer undoes it.
  const [changed, setChanged] = useState<readonly Id[]>()
  const [deleted, setDeleted] = useState<readonly Id[]>([])
  const {data: last, error, isFetching, refetch} = useAnswer(['my tags', id], async () => ({data: await readTags(id)}))
  // A tag that was added since is missing in the last ones, and would be added again.
  const data = error ? undefined : last
  const tags = (data ?? []).filter(({tagId}) => !deleted.includes(tagId))
  const shown: Tag[] = tags.map(tag => ({...tag, checked: changed?.includes(tag.tagId) ?? tag.checked}))
  const ticked = shown.filter(({checked}) => checked).map(({tagId}) => tagId)
  const [title, tool, deed] = mode === 'choose' ? ['汇报标签', '管理', '添加'] : ['标签管理', '完成', '编辑']

  async function name(tag?: Tag): Promise<void> {
    const saved = await write(tag?.tagValue, async text => {
      const done = tell(await (tag ? renameTag(id, tag.tagId, text) : addTag(text)))
      // Who sees the list without it adds it once more.
      if (done) await refetch()
      return done
    })
    if (!saved) return
    // Deletions that weren't finished are given up.
    setDeleted([])
    setMode('choose')
  }
  function tap(tag: Tag): void {
    const {tagId, checked} = tag
    if (mode === 'manage') void name(tag)
    else if (mode === 'delete') setDeleted([...deleted, tagId])
    else if (checked) setChanged(ticked.filter(other => other !== tagId))
    else if (ticked.length < mostTags) setChanged([...ticked, tagId])
  }
  const [finish, finishing] = useOnce(async () => {
    if (mode === 'delete' && deleted.length > 0) {
      if (!tell(await deleteTags(id, deleted))) return
      void refetch()
    }
    setMode(mode === 'choose' ? 'manage' : 'choose')
  })
  const [save] = useOnce(async () => {
    // Opened again meanwhile, the sheet would show what the report bore before, and that would be saved next.
    if (tell(await cover(setTags(id, shown)))) answer()
  })

  return (
    <Sheet
      title={title}
      tool={<WordButton text={tool} quiet={mode === 'manage'} busy={finishing} onPress={finish} />}
      confirm={mode === 'choose' ? {text: '确认', disabled: !data, onPress: save} : undefined}>
      <Text style={styles.hint}>
        选择汇报所需要<Text style={styles.deed}>{deed}</Text>的标签
      </Text>
      {data ? (
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.place} contentContainerStyle={styles.tags}>
          {shown.map(tag => (
            <Pressable
              key={tag.tagId}
              accessibilityRole={mode === 'choose' ? 'checkbox' : 'button'}
              accessibilityLabel={mode === 'delete' ? `删除${tag.tagValue}` : tag.tagValue}
              accessibilityState={{checked: tag.checked}}
              repeats={mode === 'delete'}
              disabled={finishing}
              hitSlop={6}
              onPress={() => tap(tag)}>
              <TagChip tag={tag} on={tag.checked} />
              {mode === 'delete' && <Image source={icons.removeBadge} style={styles.cross} />}
            </Pressable>
          ))}
        </ScrollView>
      ) : (
        <View style={[styles.place, styles.nothing]}>
          {isFetching ? <Blank small waits /> : <AskAgain failed={error} onPress={() => void refetch()} />}
        </View>
      )}
      {mode !== 'choose' && (
        <View style={styles.buttons}>
          <Word place={styles.half} style={[styles.button, styles.lesser]} onPress={() => setMode('delete')}>
            删除
          </Word>
          <Word place={styles.half} style={styles.button} onPress={() => name()}>
            新增
          </Word>
        </View>
      )}
    </Sheet>
  )
}

const longestName = 10

/** `await write(before, send)`: a tag has got its name. It stays in the sheet until the server has taken it. */
function useTagName() {
  return useDrawer<boolean, [before: string | undefined, send: (name: string) => Promise<boolean>]>((answer, before, send) => (
    <TagName before={before} send={send} answer={answer} />
  ))
}

type NameProps = {before?: string; send: (name: string) => Promise<boolean>; answer: (saved?: boolean) => void}

function TagName({before, send, answer}: NameProps) {
  const [name, setName] = useState(before ?? '')
  const [save, busy] = useOnce(async () => {
    if (await send(name)) answer(true)
  })
  return (
    <Sheet
      title={before === undefined ? '新增标签' : '编辑标签'}
      onBack={() => answer()}
      tool={<WordButton text="完成" busy={busy || name.trim() === ''} onPress={save} />}>
      <Input
        autoFocus
        value={name}
        onChangeText={setName}
        maxLength={longestName}
        returnKeyType="done"
        placeholder="请输入标签名称"
        placeholderTextColor={colours.tips}
        style={styles.name}
      />
      <Text style={styles.count}>{`${name.length}/${longestName}`}</Text>
    </Sheet>
  )
}

export const TagChip = ({tag, on = true}: {tag: Tag; on?: boolean}) => (
  <Text style={[styles.chip, on && styles.on]} numberOfLines={1}>
    {tag.tagValue}
  </Text>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  hint: {marginTop: scaleSize(24), fontSize: scaleSize(26), color: colours.content},
  deed: {color: colours.main},
  // The sheet keeps its height while tags come and modes change.
  place: {height: scaleSize(400)},
  nothing: {alignItems: 'center', justifyContent: 'center'},
  tags: {flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', gap: scaleSize(24), paddingVertical: scaleSize(28)},
  chip: {
    paddingHorizontal: scaleSize(28),
    borderRadius: scaleSize(10),
    overflow: 'hidden',
    fontSize: scaleSize(26),
    lineHeight: scaleSize(60),
    color: colours.chatTitle,
    backgroundColor: colours.form,
  },
  on: {color: colours.main, backgroundColor: faded(colours.main, 0.08)},
  cross: {position: 'absolute', top: -scaleSize(14), right: -scaleSize(14), width: scaleSize(32), height: scaleSize(32)},
  buttons: {flexDirection: 'row', gap: scaleSize(24), marginTop: scaleSize(24)},
  half: {flex: 1},
  button: {
    borderWidth: 1,
    borderColor: colours.main,
    borderRadius: scaleSize(44),
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: scaleSize(30),
    lineHeight: scaleSize(92) - 2,
    color: colours.white,
    backgroundColor: colours.main,
  },
  name: {
    height: scaleSize(96),
    marginTop: scaleSize(32),
    paddingVertical: 0,
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(12),
    fontSize: scaleSize(30),
    color: colours.title,
    backgroundColor: colours.screen,
  },
  count: {marginTop: scaleSize(12), textAlign: 'right', fontSize: scaleSize(24), color: colours.content},
  lesser: {color: colours.main, backgroundColor: colours.white},
})
