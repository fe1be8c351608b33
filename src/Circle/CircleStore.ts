import {create} from 'zustand'
import {store} from '../device/storage'

/** A circle that was created on this phone. The fields are stored in this order. */
export type CircleGroupInfo = {
  isJoin: boolean
  departmentName: string
  circleId: number
  circleOriginator: string
  circleName: string
  circleIntroduce: string
  circleMember: number
  circleDynamicTotal: number
  circleCommentTotal: number
  circleIsPay: boolean
  circlePayCost: number
  circlePayPattern: number
  circleType: number
  companiesId: number
  circleHeadImg?: string
}

const noCircle: CircleGroupInfo = {
  isJoin: false,
  departmentName: '',
  circleId: 0,
  circleOriginator: '',
  circleName: '',
  circleIntroduce: '',
  circleMember: 0,
  circleDynamicTotal: 0,
  circleCommentTotal: 0,
  circleIsPay: false,
  circlePayCost: 0,
  circlePayPattern: 1,
  circleType: 1,
  companiesId: 0,
}

const firstId = 101

const useCircles = create<{CircleData: CircleGroupInfo[]}>(() => ({CircleData: []}))

/** The circles of this run, the newest first. */
export const CircleStore = {
  getCircleById: (id: number | undefined): CircleGroupInfo =>
    useCircles.getState().CircleData.find(circle => circle.circleId === id) ?? noCircle,

  /**
   * Adds a circle and keeps the list on the device. It takes the id of the oldest circle, whose own id rises by one,
   * so that all ids differ.
   */
  addCircleData(fields: Partial<CircleGroupInfo>): CircleGroupInfo {
    const circles = useCircles.getState().CircleData
    const oldest = circles.at(-1)
    const circle = {...noCircle, isJoin: true, circleMember: 1, ...fields, circleId: oldest?.circleId ?? firstId}
    const others = circles.map(one => (one === oldest ? {...one, circleId: one.circleId + 1} : one))
    const CircleData = [circle, ...others]
    useCircles.setState({CircleData})
    store('circleList', CircleData)
    return circle
  },
}
