import {Text} from '../../ui/Text'

/** Holds the place of a component to come. No screen shows it. */
export const ApprovalCompDemo = () => <Text>我是组件德莫</Text>
