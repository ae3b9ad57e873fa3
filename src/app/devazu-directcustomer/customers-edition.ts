/*
 * Builds the customers' variant of Devazu by copying the sellers' edition and replacing what
 * differs. The copy has to come first, since later properties override earlier ones. Its functions
 * work on the record passed to them and keep no state of their own.
 */
import { assignKnownFields } from '../common/assign-to';
import { isAgentIdOfPartner } from '../common/session/partners';
import { DEVAZU_CUSTOMERS_HEALTH } from '../health-insurance/devazu/devazu-questions';
import { newInsuredWithEmptyLists } from '../health-insurance/devazu/devazu.model';
import { withWellnessAndTopUpDefaults } from '../health-insurance/devazu/devazu.rules';
import { Edition } from '../health-insurance/devazu/edition';
import { createSummarySections } from '../health-insurance/devazu/policy-summary/sections';
import { SELLERS_EDITION } from '../health-insurance/devazu/sellers-edition';
import { getChosenTermPrice } from '../health-insurance/shared/health-price';
import { createOfflinePaymentRules } from '../health-insurance/shared/offline-payment-rules';
import { applySavedDirectCustomerQuote } from '../health-insurance/shared/saved-quote-replies';

/** The edition of Devazu for customers who buy without a seller. */
export const CUSTOMERS_EDITION: Edition = {
  ...SELLERS_EDITION,
  healthQuestions: DEVAZU_CUSTOMERS_HEALTH,
  applySavedQuote: withWellnessAndTopUpDefaults(applySavedDirectCustomerQuote, {
    sellsTopUp: false,
  }),
  // Uses the same questions as `healthQuestions` above, so change the two together.
  summarySections: (record) => createSummarySections(record, DEVAZU_CUSTOMERS_HEALTH),
  setSalesChannel: (record, agentId, isNewQuote) => {
    // A saved quote keeps the channel it was sold through.
    if (!isNewQuote) return;
    assignKnownFields(record, { ruvivoDetails: {}, ostrelDetails: {} });
    if (isAgentIdOfPartner('ruvivo', agentId)) {
      const bankCampaign = { userType: 'ruvivoUser', isdirectCustomer: 'No' } as const;
      assignKnownFields(record, bankCampaign, { campaignCode: 'ABZ1' });
    }
    // Not an `else`: an ID that matches both partners passes through both blocks, and this one,
    // being last, decides the user type.
    if (isAgentIdOfPartner('ostrel', agentId)) {
      assignKnownFields(record, { userType: 'ostrelUser', campaignCode: 'ABZ1' });
    }
  },
  createInsured: newInsuredWithEmptyLists,
  sellsTopUp: false,
  asksAutoRenewal: false,
  requiresCompleteFormToShare: false,
  // Throws if no price is found for the chosen term, so call it only once there is one.
  getPremiumForLink: (record) => getChosenTermPrice(record)!.finalPremium,
  getStartScreen: () => 'insurer-details',
  offlinePaymentRules: (record, sellerService) =>
    createOfflinePaymentRules(record, sellerService, 'PUBLIC_WEB_URL_PREFIX'),
  asksToContinueWithoutPan: true,
};
