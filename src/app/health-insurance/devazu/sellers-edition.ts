import { REFERRAL_ZONE_DOCUMENT_RULES } from '../../common/summary/documents.rules';
import { createOfflinePaymentRules } from '../shared/offline-payment-rules';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { updateWellnessBenefit } from '../shared/wellness';
import { clearTopUpAnswers, DEVAZU_HEALTH } from './devazu-questions';
import { newDevazuInsured, premiumWithoutTopUp } from './devazu.model';
import { applyLaterPrice, withTopUpAnswerUpdate } from './devazu.rules';
import { Edition } from './edition';
import { summarySectionsOf } from './policy-summary/sections';
import { setSalesChannel } from './seller.rules';

/** The edition of Devazu for agents and banks. */
export const SELLERS_EDITION: Edition = {
  healthQuestions: DEVAZU_HEALTH,
  updateFieldsFromPeople: (record, before) => {
    updateWellnessBenefit(record, before);
    clearTopUpAnswers(record);
  },
  applyPrice: applyLaterPrice,
  applySavedQuote: withTopUpAnswerUpdate(applySavedQuote),
  summarySections: summarySectionsOf,
  documentRules: REFERRAL_ZONE_DOCUMENT_RULES,
  startScreen: (sellerService) =>
    sellerService.getAuthData() && sellerService.getSellerFlags().isothervisible
      ? 'devazu-premium-form'
      : 'insurer-details',
  offlinePaymentRules: createOfflinePaymentRules,
  isPaidAtBank: (_, sellerService) => sellerService.isAgentOf('ruvivo'),
  setSalesChannel,
  createInsured: newDevazuInsured,
  sellsTopUp: true,
  asksAutoRenewal: true,
  sharesOnlyCompleted: true,
  getPremiumForLink: premiumWithoutTopUp,
  consentSettings: { uploadAfterProposal: undefined }, // offline payments upload the declarations themselves
};
