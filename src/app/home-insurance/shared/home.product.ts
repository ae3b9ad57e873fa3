/*
 * Holds what the home products have in common: the order of their screens and the functions that
 * read texts, prices and people from a policy record. The type of policy decides which forms are
 * skipped and which sums are shown, so a section still stored in the record doesn't count by
 * itself.
 */
import { formatRupeesShort } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { toCustomer, describePriceTerm } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { HomePolicyRecord, getPolicyPrice, getContentsSumInsured } from './home.model';
import { getProposerAndCoveredSpouse, HOME_NOMINEES } from './proposer.rules';

/** Settings that all home products share. */
export const HOME_PRODUCT_BASE = {
  kind: 'Home',
  endsAtThankYou: true,
  isEditableAfterLink: true,
  steps: {
    Home: ['', 'buildingGetQuote', 'contentsGetQuote'],
    'Plan and price': ['selectPlan'],
    Property: ['buildingDetails'],
    Proposer: ['proposerDetails'],
    'Check and pay': ['quoteSummary', 'Offlinepayments'],
  },
  // Before a type of policy is chosen, nothing is skipped and both forms stay in the sequence.
  skippedScreens: ({ homeProduct: { typeOfPolicy } }) => {
    if (typeOfPolicy === 'Home Building') return ['contentsGetQuote'];
    return typeOfPolicy === 'Home Content' ? ['buildingGetQuote'] : [];
  },
  offers: [],
  priceScreen: 'selectPlan',
  summaryScreen: 'quoteSummary',
  searchScreens: ['search-pending-quotes', 'retrieveQuote'],
  offlinePaymentScreen: 'Offlinepayments',
  quoteId: (record) => record.quoteId ?? '',
  // A section that is null or has no price yet gives 0 here.
  premium: (record) => getPolicyPrice(record)?.premium ?? 0,
  termText: ({ homeProduct: { homeShield, homeContent } }) =>
    describePriceTerm((homeShield ?? homeContent)?.periodOfInsurance),
  // Sections with an empty sum are dropped before joining, so a policy for contents alone shows no
  // "Building" and no stray comma.
  coverText: (record) =>
    getSumInsuredFacts(record)
      .filter(([, sum]) => sum)
      .map((part) => part.join(' '))
      .join(', '),
  customer: ({ proposer }) =>
    toCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
  people: getProposerAndCoveredSpouse,
  // Changes the given record in place. A missing `aadharNumber` stays missing instead of becoming
  // an empty text.
  clearHiddenDetails: ({ proposer }) => {
    proposer.middleName = '';
    if (proposer.aadharNumber) proposer.aadharNumber = '';
  },
  nominees: HOME_NOMINEES,
} satisfies Partial<Product<HomePolicyRecord>>;

function getSumInsuredFacts({ homeProduct }: HomePolicyRecord): Fact[] {
  const { homeShield, homeContent, typeOfPolicy } = homeProduct;
  // Only the building's `totalSI` is a sum insured. The field of the same name in the contents
  // holds the premium, so the sum of the contents is added up from the goods.
  const building = typeOfPolicy !== 'Home Content' && homeShield?.totalSI;
  const contents =
    typeOfPolicy !== 'Home Building' && homeContent && getContentsSumInsured(homeContent);
  return [
    ['Building', building ? formatRupeesShort(building) : ''],
    ['Contents', contents ? formatRupeesShort(contents) : ''],
  ];
}
