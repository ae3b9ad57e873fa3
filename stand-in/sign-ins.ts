/** The sign-ins to try, as `npm start` prints them. */
export const SIGN_INS: readonly { userName: string; password: string; what: string }[] = [
  { userName: 'agent', password: 'Welcome@1', what: 'agent who may sell everything' },
  { userName: 'pointofsale', password: 'Welcome@1', what: 'agent at a point of sale' },
  { userName: 'finance', password: 'Welcome@1', what: "agent of the group's finance company" },
  { userName: 'ruvivo', password: 'Welcome@1', what: 'staff of the partner bank Ruvivo' },
  { userName: 'ostrel', password: 'Welcome@1', what: 'staff of the partner bank Ostrel' },
  { userName: 'rozuvu', password: 'Welcome@1', what: 'staff of the partner bank Rozuvu' },
  { userName: 'zozeza', password: 'Welcome@1', what: 'staff of the partner bank Zozeza' },
  {
    userName: 'papers',
    password: 'Welcome@1',
    what: 'agency that collects the papers of vehicles',
  },
  { userName: 'callcentre', password: 'Welcome@1', what: 'call centre' },
  {
    userName: 'expired',
    password: 'Welcome@1',
    what: 'expired password; the one-time code is 123456',
  },
  { userName: 'newcomer', password: 'Welcome@1', what: 'must choose a new password' },
  { userName: 'refused', password: 'Welcome@1', what: 'has no access' },
];

/** Where people come in who have none. */
export const ENTRIES: readonly { path: string; what: string }[] = [
  { path: '/rozuvu-dv?from=Rozuvu', what: 'whom the bank Rozuvu sends to Domvela' },
  { path: '/rozuvu-pa?from=Rozuvu', what: '… to the individual accident plan' },
  { path: '/rozuvu-emi?from=Rozuvu', what: '… to Repayo' },
  { path: '/rozuvu', what: 'employees of Rozuvu; number 204417' },
  { path: '/tamrintopup', what: 'employees of Tamrin who buy VarelTopUp; number 204417' },
  {
    path: '/health-insurance/ruvivo/devazu',
    what: 'staff of Ruvivo who sell Devazu and Hemavara; number 204417',
  },
  { path: '/group-partner', what: 'employees of the group who buy VarelTopUp' },
  { path: '/thp-employee', what: 'employees of the group who buy Tessel; any code' },
  { path: '/devazu-directcustomer', what: 'customers of Devazu; employee number 204417' },
  {
    path: '/vantra-bank-login',
    what: "policy documents of Vantra's customers; born 02/06/1955, mobile number 9822055017",
  },
];
