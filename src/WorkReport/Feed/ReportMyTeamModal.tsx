import {useState} from 'react'
import {ScrollView} from 'react-native'
import {OptionRow, PlainSheet} from '../../office/options'
import {Blank} from '../../ui/Blank'
import {icons} from '../../ui/icons'
import {useDrawer} from '../../ui/overlays/drawers'
import {useOverlays} from '../../ui/overlays/overlays'
import {useOwnTeams} from '../Components/ownTeams'
import type {Id} from '../records'

type Team = {id: Id; name: string}

/** `await pickTeam()`: one of the user's teams. */
export function useTeamChoice(): () => Promise<Team | undefined> {
  return useDrawer<Team>(answer => <ReportMyTeamModal answer={answer} />)
}

function ReportMyTeamModal({answer}: {answer: (team?: Team) => void}) {
  const {toast} = useOverlays()
  const [chosen, choose] = useState<Team>()
  const {data, blank} = useOwnTeams()
  const teams = (data ?? []) as Team[]
  const confirm = () => (chosen ? answer(chosen) : toast('请选择团队!'))
  return (
    <PlainSheet cancel={() => answer()} confirm={confirm}>
      {teams.length === 0 ? (
        <Blank {...blank} small text="暂无团队" />
      ) : (
        <ScrollView>
          {teams.map(({id, name}) => {
            const on = id === chosen?.id
            return (
              <OptionRow
                key={id}
                role="radio"
                name={name}
                on={on}
                mark={on ? icons.tickOn : undefined}
                onPress={() => choose(on ? undefined : {id, name})}
              />
            )
          })}
        </ScrollView>
      )}
    </PlainSheet>
  )
}
