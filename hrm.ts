import type * as Customer from './src/Customer/Candidate/routes'
import type * as CustomerServer from './src/CustomerServer/Recruiter/routes'
import {rootsOf, startPackage} from './src/hostpage/startPackage'

startPackage({
  scalesFonts: true,
  components: {
    ...rootsOf(() => (require('./src/CustomerServer/Recruiter/routes') as typeof CustomerServer).recruiters, 'customerServerHrm'),
    ...rootsOf(() => (require('./src/Customer/Candidate/routes') as typeof Customer).candidates, 'hrmApp'),
  },
})
