/*
 * Gathers what sets the sellers' edition of the product apart into one `Edition` object. Code that
 * works with an `Edition` reads its rules, texts and switches from here, so a difference between
 * editions belongs in this object and not in a condition on a screen.
 */
import { REFERRAL_ZONE_DOCUMENT_RULES } from '../../common/summary/documents.rules';
import { createOfflinePaymentRules } from '../shared/offline-payment-rules';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { updateWellnessFromInsuredPeople } from '../shared/wellness';
import { clearRemovedTopUpHealthDetails, DEVAZU_HEALTH } from './devazu-questions';
import { getPremiumWithoutTopUp, newDevazuInsured } from './devazu.model';
import { applyPriceAfterPriceScreen, withWellnessAndTopUpDefaults } from './devazu.rules';
import { Edition } from './edition';
import { createSummarySections } from './policy-summary/sections';
import { setSalesChannel } from './seller.rules';

export const SELLERS_EDITION: Edition = {
  healthQuestions: DEVAZU_HEALTH,
  // `before` serves only the wellness update, which compares with the earlier state; the top-up
  // clean-up looks at the record alone.
  updateFieldsFromPeople: (record, before) => {
    updateWellnessFromInsuredPeople(record, before);
    clearRemovedTopUpHealthDetails(record);
  },
  applyPrice: applyPriceAfterPriceScreen,
  applySavedQuote: withWellnessAndTopUpDefaults(applySavedQuote),
  summarySections: createSummarySections,
  documentRules: REFERRAL_ZONE_DOCUMENT_RULES,
  // Both conditions must hold for the short way in: a seller who is logged in but lacks the flag
  // still starts at `insurer-details`.
  getStartScreen: (sellerService) =>
    sellerService.getAuthData() && sellerService.getSellerFlags().isothervisible
      ? 'devazu-premium-form'
      : 'insurer-details',
  offlinePaymentRules: createOfflinePaymentRules,
  // Decided by the seller alone; the record is ignored.
  isPaidAtBank: (_, sellerService) => sellerService.isAgentOf('ruvivo'),
  setSalesChannel,
  createInsured: newDevazuInsured,
  sellsTopUp: true,
  asksAutoRenewal: true,
  requiresCompleteFormToShare: true,
  getPremiumForLink: getPremiumWithoutTopUp,
  consentSettings: { declarationsUploadAfterProposal: undefined }, // offline payments upload the declarations themselves
};
