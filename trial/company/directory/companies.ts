export const companies = [
  {blocId: '7c1e5a90b3d24f68a1c7e2f4d9b05836', name: '远山科技', openId: 'org-open-1'},
  {blocId: 'e4b92f17c6a84d3095d1f8a07b62c3ee', name: '临江商贸', openId: 'org-open-2'},
] as const
