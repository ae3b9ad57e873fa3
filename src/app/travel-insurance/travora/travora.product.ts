/*
 * Describes the Travora product to the shared sale code, as one constant of settings and
 * functions. The settings name the screens and group them into steps, and newRecord supplies the
 * blank record that a sale starts with. The other functions take the current record as their
 * argument and derive prices, texts and people from it, so the constant itself holds no state of a
 * sale.
 */
import { toCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { joinTexts } from '../../common/summary/facts';
import { COVERS, createUnselectedCovers } from './covers';
import { formatTripPeriod, listSelectedPlanCoverKeys } from './plans';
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
  offlinePaymentScreen: 'offlinepayments',
  terms: 'Travora-Policy-Wording.pdf',
  consent: { key: 'TravoraPlan', base: 'TRV_PATH', expires: 'untold' },
  // Builds new nested objects and a new traveller list on each call, so two records never share
  // them and one can be changed without affecting the other.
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
    product: { ...createUnselectedCovers(), productName: 'travora' },
    premiumDetails: { quoteDetails: {} },
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => premiumDetails.quoteDetails.finalPremium ?? 0,
  termText: ({ inceptionDate, expirydate, product }) =>
    joinTexts([formatTripPeriod(product.planType, inceptionDate, expirydate), 'taxes included']),
  priceLines: ({ premiumDetails: { quoteDetails }, product }) => {
    // The back end may omit taxes, so a missing one counts as 0. The two lines add up to the final
    // premium: 1180 with cgst 90 and sgst 90 gives 1000 for the plan and 180 for taxes.
    const { cgst = 0, finalPremium = 0, igst = 0, sgst = 0, utgst = 0 } = quoteDetails;
    const gst = igst + cgst + utgst + sgst;
    return [
      { label: `Plan ${product.planType}`, amount: finalPremium - gst },
      { label: 'Taxes', amount: gst },
    ];
  },
  coverText: ({ product }) => `Plan ${product.planType}, travellers: ${product.noofInsureds}`,
  extraCovers: ({ product }) => listSelectedPlanCoverNames(product),
  customer: ({ proposerDetails }) => toCustomer(proposerDetails),
  // The first traveller is the proposer.
  people: ({ TravellerDetails: travellers }) =>
    travellers.map((traveller, index) => ({
      ...traveller,
      relationshipWithProposer: index ? (traveller.relationshipWithProposer ?? '') : 'Self',
    })),
  insuredScreen: 'insured-details',
  nominees: {
    hasOnePerInsured: true,
    // Passes each nominee on with the index of its traveller, in the same order as `people`.
    updateEach: ({ TravellerDetails: travellers }, update) =>
      travellers.forEach((traveller, index) =>
        updateNomineeFields(traveller, (nominee) => update(nominee, index)),
      ),
  },
};

function listSelectedPlanCoverNames(product: TravoraModel['product']): string[] {
  return listSelectedPlanCoverKeys(product).map((key) => COVERS[key].name);
}
