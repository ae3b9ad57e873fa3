import { DOCUMENTS_BY_ZONE } from '../../common/summary/documents.rules';
import { offlinePaymentRulesOf } from '../shared/offline-payment-rules';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { deriveWellness } from '../shared/wellness';
import { clearTopUpAnswers, DEVAZU_HEALTH } from './devazu-questions';
import { newDevazuInsured, premiumInLink } from './devazu.model';
import { takeLaterPrice, takeQuoteWithTopUp } from './devazu.rules';
import { Edition } from './edition';
import { sectionsOf } from './policy-summary/sections';
import { setSeller } from './seller.rules';

/** Devazu as agents and banks sell it. */
export const SELLERS_EDITION: Edition = {
  health: DEVAZU_HEALTH,
  deriveFromPeople: (record, before) => {
    deriveWellness(record, before);
    clearTopUpAnswers(record);
  },
  takePrice: takeLaterPrice,
  takeSavedQuote: takeQuoteWithTopUp(takeSavedQuote),
  sections: sectionsOf,
  documents: DOCUMENTS_BY_ZONE,
  startScreen: (seller) =>
    seller.auth() && seller.flags().isothervisible ? 'devazu-premium-form' : 'insurer-details',
  offlinePaymentRules: offlinePaymentRulesOf,
  isPaidAtBank: (_, seller) => seller.isAgentOf('ruvivo'),
  setSeller,
  newMember: newDevazuInsured,
  sellsTopUp: true,
  asksRenewal: true,
  sharesOnlyCompleted: true,
  premiumInLink,
  consentSettings: { uploadAfterProposal: undefined }, // a payment that asks for the declarations tells of them itself
};
