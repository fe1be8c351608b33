import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useStripColours} from '../../hostpage/strips'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {officeDesign} from '../../ui/scale'
import {Input} from '../../ui/Text'
import {shortName, typedName} from './teams'

/** `await editName(before)`: a team's new name. */
export function useTeamName() {
  return useDrawer<string, [before: string]>((answer, before) => <ReportEditTeamNameModal before={before} answer={answer} />, {
    side: 'right',
    fills: true,
  })
}

function ReportEditTeamNameModal({before, answer}: {before: string; answer: (name?: string) => void}) {
  useStripColours(colours.reports)
  const [name, setName] = useState(before)
  return (
    <View style={styles.page}>
      <TitleBar
        title="团队名称"
        back={() => answer()}
        tabBarExtraContent={<WordButton text="确定" onPress={() => answer(shortName(name, before))} />}
      />
      <Input
        autoFocus
        value={name}
        onChangeText={text => setName(typedName(text))}
        onBlur={() => setName(shortName(name, before))}
        placeholder="团队名称"
        placeholderTextColor={colours.tips}
        style={styles.input}
      />
    </View>
  )
}

const {scaleSize, screenW} = officeDesign

const styles = StyleSheet.create({
  page: {flex: 1, width: screenW, backgroundColor: colours.reports},
  input: {
    height: scaleSize(104),
    margin: scaleSize(24),
    paddingHorizontal: scaleSize(32),
    borderRadius: scaleSize(24),
    backgroundColor: colours.white,
    fontSize: scaleSize(30),
    color: colours.title,
  },
})
