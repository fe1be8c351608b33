import {Component, type ReactNode} from 'react'

/** What can't be drawn takes nothing around it along: `broken` stands in its place. */
export class Guard extends Component<{broken: ReactNode; children: ReactNode}, {failed: boolean}> {
  state = {failed: false}
  static getDerivedStateFromError = () => ({failed: true})
  render() {
    return this.state.failed ? this.props.broken : this.props.children
  }
}
