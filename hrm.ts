import {startPackage} from './src/hostpage/startPackage'

// A sub-app is evaluated when the host launches its component, not before.
startPackage({
  scalesFonts: true,
  components: {
    customerServerHrm: () => require('./src/CustomerServer/Recruiter/routes').recruiters.customerServerHrm(),
    hrmApp: () => require('./src/Customer/Candidate/routes').candidates.hrmApp(),
  },
})
