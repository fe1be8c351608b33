import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useLogin} from '../../hostpage/hooks'
import {Choices} from '../../office/Choices'
import {Sheet} from '../../office/Sheet'
import {officeDesign} from '../../ui/scale'
import {ApprovalApi} from '../api'
import type {ListKind, ApprovalSortResult} from '../records'
import {ApprovalFilterConstants, listOptions, orderTypeOf} from './options'

type Props = {
  listType: ListKind
  /** what was chosen last */
  kept?: ApprovalSortResult
  apply: (result: ApprovalSortResult) => void
  close: () => void
}

const {rankList, rankTypeList} = ApprovalFilterConstants

/** In which order a list comes. */
export function ApprovalRankModal({listType, kept, apply, close}: Props) {
  const login = useLogin()
  const {sortTypes, sortType} = listOptions[listType]
  const first = {sortOrd: 0, sortType}
  const [chosen, choose] = useState(kept?.orderType ? kept : first)

  function confirm(): void {
    const orderType = orderTypeOf(chosen.sortOrd, chosen.sortType)
    if (login === 'in') void ApprovalApi.saveUserDefinedsOrder({type: 1, orderType})
    close()
    apply({orderType, sortOrd: chosen.sortOrd, sortType: chosen.sortType})
  }

  return (
    <Sheet title="排序" onReset={() => choose(first)} confirm={{onPress: confirm}}>
      <Choices title="排序方式" options={rankList} chosen={chosen.sortOrd} onChoose={sortOrd => choose({...chosen, sortOrd})} />
      <View style={styles.last}>
        <Choices
          title="排序类型"
          options={rankTypeList.filter(({code}) => sortTypes.includes(code))}
          chosen={chosen.sortType}
          onChoose={type => choose({...chosen, sortType: type})}
        />
      </View>
    </Sheet>
  )
}

const styles = StyleSheet.create({last: {paddingBottom: officeDesign.scaleSize(24)}})
