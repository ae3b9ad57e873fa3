import { assignTo } from '../common/assign-to';
import { isAgentOf } from '../common/session/partners';
import { HEALTH_IN_FULL } from '../health-insurance/devazu/devazu-questions';
import { newCustomersInsured } from '../health-insurance/devazu/devazu.model';
import { keepingAnswers } from '../health-insurance/devazu/devazu.rules';
import { Edition } from '../health-insurance/devazu/edition';
import { sectionsOf } from '../health-insurance/devazu/policy-summary/sections';
import { SELLERS_EDITION } from '../health-insurance/devazu/sellers-edition';
import { chosenQuote } from '../health-insurance/shared/health-price';
import { offlineWaysOf } from '../health-insurance/shared/offline-ways';
import { takeWithoutFeet } from '../health-insurance/shared/saved-quote-replies';

/** What is otherwise where customers buy by themselves. */
export const CUSTOMERS_EDITION: Edition = {
  ...SELLERS_EDITION,
  health: HEALTH_IN_FULL,
  takeSavedQuote: keepingAnswers(takeWithoutFeet, { sellsTopUp: false }),
  sections: (record) => sectionsOf(record, HEALTH_IN_FULL),
  stampSeller: (record, agentId, isNew) => {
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
  sharesAfterForm: false,
  linkedPremium: (record) => chosenQuote(record)!.finalPremium,
  start: () => 'insurer-details',
  offlineWays: (record, seller) => offlineWaysOf(record, seller, 'PUBLIC_WEB_URL_PREFIX'),
  asksForPan: true,
};
