import { SellerService } from '../../common/session/seller.service';
import { newHealthRecord } from './health-product';
import { HealthPolicyRecord } from './health.model';
import { applyCustomersSavedQuote, applySavedQuote } from './saved-quote-replies';

const SELLER = { agentForQuoteBy: (agent: object) => agent } as unknown as SellerService;

it.each([
  ['ostrelUser', ['No', 'Yes']],
  ['ruvivoUser', ['No', 'No']],
])(
  'takes whom the bank of a "%s" sends for no direct customer, or where they buy by themselves: %j',
  (userType, expected) => {
    const direct = [applySavedQuote, applyCustomersSavedQuote].map((take) => {
      const record: HealthPolicyRecord = {
        ...newHealthRecord(),
        quoteId: '',
        calculatePremiumData: { elderMemberDob: '', planType: '', installmentTerm: '1' },
      };
      take(record, { agent: {}, parts: { ...record, userType, isdirectCustomer: 'No' } }, SELLER);
      return record.isdirectCustomer;
    });
    expect(direct).toEqual(expected);
  },
);
