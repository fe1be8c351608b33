import {CircleFeedApi} from '../api'
import {CircleSession} from '../session'

/** The newest posts of the company. */
export const firstFeedPage = () => CircleFeedApi.listFeed({startId: null, blocId: CircleSession.blocId})
