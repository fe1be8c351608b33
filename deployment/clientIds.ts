/** By which client ids the approvals ask for tickets. */
export const approvalClientIds = {
  1: 'varnel',
  4: '6b20f4d9e3a57c18b0e6f2d49a1c35e7',
  other: '3c91e5b0d47f62a8e1f0c9b35d7a2e64',
}
