import {buildForTrial} from '../trial/bundles'

export default buildForTrial
