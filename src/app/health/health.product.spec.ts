import { HEALTH } from './health.product';

it.each([
  [true, '27 Station Road'],
  [false, '3 Hill Road'],
])('lets a nominee who lives with the proposer (%s) move along: %s', (addressCheck, address) => {
  const record = HEALTH.newRecord();
  const { proposerDetailsData: proposer } = record;
  Object.assign(proposer, { addressCheck, nomineeAddress1: '3 Hill Road', pinCode: '411038' });
  const lines = { address1: '27 Station Road', address2: '', address3: '', address4: '' };
  const town = { city: 'Pune', state: 'Maharashtra', pinCode: '411001' };
  HEALTH.kyc!.home!.enter(record, { ...lines, ...town });
  expect(proposer).toMatchObject({ address1: '27 Station Road', nomineeAddress1: address });
});
