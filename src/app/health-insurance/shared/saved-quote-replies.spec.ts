/*
 * Checks that a saved "No" for a direct customer is applied in a seller's session, while a
 * customer of the bank Ostrel keeps the record's own value in a customer's session.
 */
import { SellerService } from '../../common/session/seller.service';
import { newHealthRecordBase } from './health-product';
import { HealthPolicyRecord } from './health.model';
import { applySavedDirectCustomerQuote, applySavedQuote } from './saved-quote-replies';

const SELLER = { getSellingAgent: (agent: object) => agent } as unknown as SellerService;

it.each([
  ['ostrelUser', ['No', 'Yes']],
  ['ruvivoUser', ['No', 'No']],
])(
  'for the user type "%s", reads whether the customer is a direct one, in a seller\'s and in a customer\'s session: %j',
  (userType, expected) => {
    // The order matches the expected pairs: the seller's function first, then the customer's.
    const direct = [applySavedQuote, applySavedDirectCustomerQuote].map((applyQuote) => {
      // Each function writes into its record, so each gets a new one.
      const record: HealthPolicyRecord = {
        ...newHealthRecordBase(),
        quoteId: '',
        calculatePremiumData: { elderMemberDob: '', planType: '', installmentTerm: '1' },
      };
      applyQuote(
        record,
        { agent: {}, parts: { ...record, userType, isdirectCustomer: 'No' } },
        SELLER,
      );
      return record.isdirectCustomer;
    });
    expect(direct).toEqual(expected);
  },
);
