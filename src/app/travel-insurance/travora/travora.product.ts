import { asCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeIn } from '../../common/record-people/nominees';
import { joinTexts } from '../../common/summary/facts';
import { COVERS, newCovers } from './covers';
import { boughtCovers, tripInWords } from './plans';
import { TravoraModel } from './travora.model';

export const TRAVORA: Product<TravoraModel> = {
  name: 'Travora',
  kind: 'Travel',
  recordKey: 'travoraModel',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/travel-insurance/travora',
  steps: {
    Trip: ['travel-premium-form'],
    'Cover and price': ['travel-premium'],
    Travellers: ['insured-details'],
    Proposer: ['proposer-details'],
    'Check and pay': ['quote-summary', 'offlinepayments'],
  },
  isEditableAfterLink: true,
  priceScreen: 'travel-premium',
  summaryScreen: 'quote-summary',
  searchScreens: ['search-pending-quotes'],
  offlineScreen: 'offlinepayments',
  terms: 'Travora-Policy-Wording.pdf',
  consent: { key: 'TravoraPlan', base: 'TRV_PATH', lapses: 'untold' },
  newRecord: () => ({
    groupQuoteNumber: '',
    masterPolicyName: '',
    masterPolicyNumber: '',
    quoteId: '',
    processType: 'getQuote',
    referralStatus: 'STP',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    sendConsentMail: 'No',
    TravellerDetails: [],
    authenticationDetails: {},
    proposerDetails: {},
    product: { ...newCovers(), productName: 'travora' },
    premiumDetails: { quoteDetails: {} },
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => premiumDetails.quoteDetails.finalPremium ?? 0,
  term: ({ inceptionDate, expirydate, product }) =>
    joinTexts([tripInWords(product.planType, inceptionDate, expirydate), 'taxes included']),
  priceLines: ({ premiumDetails: { quoteDetails }, product }) => {
    const { cgst = 0, finalPremium = 0, igst = 0, sgst = 0, utgst = 0 } = quoteDetails;
    const gst = igst + cgst + utgst + sgst;
    return [
      { label: `Plan ${product.planType}`, amount: finalPremium - gst },
      { label: 'Taxes', amount: gst },
    ];
  },
  cover: ({ product }) => `Plan ${product.planType}, travellers: ${product.noofInsureds}`,
  extraCovers: ({ product }) => extraCoverNames(product),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
  // The first traveller buys.
  people: ({ TravellerDetails: travellers }) =>
    travellers.map((one, at) => ({
      ...one,
      relationshipWithProposer: at ? (one.relationshipWithProposer ?? '') : 'Self',
    })),
  insuredScreen: 'insured-details',
  nominees: {
    isForEach: true,
    updateEach: ({ TravellerDetails: travellers }, update) =>
      travellers.forEach((one, at) => updateNomineeIn(one, (nominee) => update(nominee, at))),
  },
};

function extraCoverNames(product: TravoraModel['product']): string[] {
  return boughtCovers(product).map((key) => COVERS[key].name);
}
