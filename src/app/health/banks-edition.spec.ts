import { SellerService } from '../common/session/seller.service';
import { BANKS_EDITION } from './banks-edition';
import { newBankPolicy } from './health.model';

const seller = (flags: object) =>
  ({ agentFor: () => ({}), flags: () => flags }) as unknown as SellerService;

it('knows no direct customers, also where a saved quote does not tell who sells it', () => {
  const record = newBankPolicy();
  BANKS_EDITION.takeSavedQuote!(record, { agent: {}, parts: newBankPolicy() }, seller({}));
  expect(record.isdirectCustomer).toBe('No');
});
