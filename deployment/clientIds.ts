/** By which client ids the approvals ask for tickets. */
export const approvalClientIds = {
  1: 'varnel',
  4: '6b20f4d9e3a57c18b0e6f2d49a1c35e7',
  other: '3c91e5b0d47f62a8e1f0c9b35d7a2e64',
}

/** The same for the reports. */
export const reportClientIds = {
  1: 'varnel',
  4: 'd81f5a3be0c94726a5b7e2f1c6093d48',
  other: '57c2e8d14fa06b93e1d8a4c70b5f2e96',
}
