import { DOCUMENTS_BY_ZONE } from '../../common/summary/documents.rules';
import { offlineWaysOf } from '../shared/offline-ways';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { settleWellness } from '../shared/wellness';
import { DEVAZU_HEALTH, settleTopUp } from './devazu-questions';
import { linkedPremium, newDevazuInsured } from './devazu.model';
import { keepingAnswers, takeLaterPrice } from './devazu.rules';
import { Edition } from './edition';
import { sectionsOf } from './policy-summary/sections';
import { stampSeller } from './stamp-seller';

/** Devazu as agents and banks sell it. */
export const SELLERS_EDITION: Edition = {
  health: DEVAZU_HEALTH,
  settlePeople: (record, before) => {
    settleWellness(record, before);
    settleTopUp(record);
  },
  takePrice: takeLaterPrice,
  takeSavedQuote: keepingAnswers(takeSavedQuote),
  sections: sectionsOf,
  documents: DOCUMENTS_BY_ZONE,
  start: (seller) =>
    seller.auth() && seller.flags().isothervisible ? 'devazu-premium-form' : 'insurer-details',
  offlineWays: offlineWaysOf,
  isPaidAtBank: (_, seller) => seller.isOf('ruvivo'),
  stampSeller,
  newMember: newDevazuInsured,
  sellsTopUp: true,
  asksRenewal: true,
  sharesAfterForm: true,
  linkedPremium,
  uploads: { approved: undefined }, // a payment that asks for the declarations tells of them itself
};
