import { HEALTH } from './health.product';

it.each([
  [true, '27 Station Road'],
  [false, '3 Hill Road'],
])('lets a nominee who lives with the proposer (%s) move along: %s', (addressCheck, address) => {
  const record = HEALTH.newRecord();
  const { proposerDetailsData: proposer } = record;
  Object.assign(proposer, { addressCheck, nomineeAddress1: '3 Hill Road', pinCode: '411038' });
  HEALTH.kyc!.home!.enter(record, { address1: '27 Station Road', city: 'Pune' });
  expect(proposer).toMatchObject({ address1: '27 Station Road', nomineeAddress1: address });
});
