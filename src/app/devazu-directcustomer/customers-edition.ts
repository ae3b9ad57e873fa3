import { assignTo } from '../common/assign-to';
import { isAgentOf } from '../common/session/partners';
import { DEVAZU_CUSTOMERS_HEALTH } from '../health-insurance/devazu/devazu-questions';
import { newCustomersInsured } from '../health-insurance/devazu/devazu.model';
import { takeQuoteWithTopUp } from '../health-insurance/devazu/devazu.rules';
import { Edition } from '../health-insurance/devazu/edition';
import { sectionsOf } from '../health-insurance/devazu/policy-summary/sections';
import { SELLERS_EDITION } from '../health-insurance/devazu/sellers-edition';
import { chosenPrice } from '../health-insurance/shared/health-price';
import { offlinePaymentRulesOf } from '../health-insurance/shared/offline-payment-rules';
import { takeCustomersSavedQuote } from '../health-insurance/shared/saved-quote-replies';

/** What is otherwise where customers buy by themselves. */
export const CUSTOMERS_EDITION: Edition = {
  ...SELLERS_EDITION,
  health: DEVAZU_CUSTOMERS_HEALTH,
  takeSavedQuote: takeQuoteWithTopUp(takeCustomersSavedQuote, { sellsTopUp: false }),
  sections: (record) => sectionsOf(record, DEVAZU_CUSTOMERS_HEALTH),
  setSeller: (record, agentId, isNew) => {
    if (!isNew) return;
    assignTo(record, { ruvivoDetails: {}, ostrelDetails: {} });
    if (isAgentOf('ruvivo', agentId)) {
      const bank = { userType: 'ruvivoUser', isdirectCustomer: 'No' } as const;
      assignTo(record, bank, { campaignCode: 'ABZ1' });
    }
    if (isAgentOf('ostrel', agentId)) {
      assignTo(record, { userType: 'ostrelUser', campaignCode: 'ABZ1' });
    }
  },
  newMember: newCustomersInsured,
  sellsTopUp: false,
  asksRenewal: false,
  sharesOnlyCompleted: false,
  premiumInLink: (record) => chosenPrice(record)!.finalPremium,
  startScreen: () => 'insurer-details',
  offlinePaymentRules: (record, seller) =>
    offlinePaymentRulesOf(record, seller, 'PUBLIC_WEB_URL_PREFIX'),
  asksForPan: true,
};
