import { SellerService } from '../common/session/seller.service';
import { BANKS_EDITION } from './banks-edition';
import { newBankPolicy } from './health.model';

const seller = (flags: object) =>
  ({ agentFor: () => ({}), flags: () => flags }) as unknown as SellerService;
it.each([
  [{ permanentAddress1: '27 Station Road' }, undefined, 'Yes'],
  [{ permanentAddress1: '27 Station Road' }, 'No', 'No'],
  [{}, undefined, 'No'],
])('knows no direct customers, and takes %j with the KYC flag %s for "%s"', (told, flag, kyc) => {
  const record = newBankPolicy();
  const proposerDetailsData = { ...record.proposerDetailsData, ...told };
  const parts = { ...record, proposerDetailsData, eKYCVerified: flag };
  if (!flag) delete parts.eKYCVerified;
  BANKS_EDITION.takeSavedQuote!(record, { agent: {}, parts }, seller({}));
  expect(record).toMatchObject({ isdirectCustomer: 'No', eKYCVerified: kyc });
});
