/** Sign-ins for trying the app. `npm start` prints them. */
export const SIGN_INS: readonly { userName: string; password: string; what: string }[] = [
  { userName: 'agent', password: 'Welcome@1', what: 'agent who can sell all products' },
  { userName: 'pointofsale', password: 'Welcome@1', what: 'agent at a point of sale' },
  { userName: 'finance', password: 'Welcome@1', what: "agent of the group's finance company" },
  { userName: 'ruvivo', password: 'Welcome@1', what: 'staff of the partner bank Ruvivo' },
  { userName: 'ostrel', password: 'Welcome@1', what: 'staff of the partner bank Ostrel' },
  { userName: 'rozuvu', password: 'Welcome@1', what: 'staff of the partner bank Rozuvu' },
  { userName: 'zozeza', password: 'Welcome@1', what: 'staff of the partner bank Zozeza' },
  {
    userName: 'papers',
    password: 'Welcome@1',
    what: 'agency that collects vehicle papers',
  },
  { userName: 'callcentre', password: 'Welcome@1', what: 'call centre' },
  {
    userName: 'expired',
    password: 'Welcome@1',
    what: 'agent whose password has expired; the one-time code is 123456',
  },
  { userName: 'newcomer', password: 'Welcome@1', what: 'new agent, who has to choose a password' },
  { userName: 'refused', password: 'Welcome@1', what: 'user without access' },
];

/** Start pages for users without a sign-in. `npm start` prints them. */
export const ENTRIES: readonly { path: string; what: string }[] = [
  { path: '/rozuvu-dv?from=Rozuvu', what: 'customers whom the bank Rozuvu sends to Domvela' },
  {
    path: '/rozuvu-pa?from=Rozuvu',
    what: 'customers whom Rozuvu sends to the individual accident plan',
  },
  { path: '/rozuvu-emi?from=Rozuvu', what: 'customers whom Rozuvu sends to Repayo' },
  { path: '/rozuvu', what: 'employees of Rozuvu; employee number 204417' },
  { path: '/tamrintopup', what: 'employees of Tamrin who buy VarelTopUp; employee number 204417' },
  {
    path: '/health-insurance/ruvivo/devazu',
    what: 'staff of Ruvivo who sell Devazu and Hemavara; staff number 204417',
  },
  { path: '/group-partner', what: 'employees of the group who buy VarelTopUp' },
  { path: '/thp-employee', what: 'employees of the group who buy Tessel; any code' },
  { path: '/devazu-directcustomer', what: 'customers of Devazu; employee number 204417' },
  {
    path: '/vantra-bank-login',
    what: 'customers of the bank Vantra who need policy documents; date of birth 02/06/1955, mobile number 9822055017',
  },
];
