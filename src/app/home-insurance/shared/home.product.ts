import { rupeesInWords } from '../../common/fields/money';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { HomePolicyRecord, pricedPart, sumInsuredOfContents } from './home.model';

/** The screens of home products, and where their records hold what all products have. */
export const HOME_RECORD = {
  endsAtThankYou: true,
  staysOpen: true,
  steps: {
    Home: ['', 'buildingGetQuote', 'contentsGetQuote'],
    'Plan and price': ['selectPlan'],
    Property: ['buildingDetails'],
    Proposer: ['proposerDetails'],
    'Check and pay': ['quoteSummary', 'Offlinepayments'],
  },
  skips: ({ homeProduct: { typeOfPolicy } }) => {
    if (typeOfPolicy === 'Home Building') return ['contentsGetQuote'];
    return typeOfPolicy === 'Home Content' ? ['buildingGetQuote'] : [];
  },
  summaryScreen: 'quoteSummary',
  offlineScreen: 'Offlinepayments',
  quoteId: (record) => record.quoteId ?? '',
  premium: (record) => pricedPart(record)?.premium ?? 0,
  term: ({ homeProduct: { homeShield, homeContent } }) =>
    termInWords((homeShield ?? homeContent)?.periodOfInsurance),
  cover: insuredParts,
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
} satisfies Partial<Product<HomePolicyRecord>>;

/** "Building ₹25 lakh, Contents ₹5 lakh" */
function insuredParts({
  homeProduct: { homeShield, homeContent, typeOfPolicy },
}: HomePolicyRecord): string {
  const building = typeOfPolicy !== 'Home Content' && homeShield?.totalSI;
  const contents =
    typeOfPolicy !== 'Home Building' && homeContent && sumInsuredOfContents(homeContent);
  return [
    building && `Building ${rupeesInWords(building)}`,
    contents && `Contents ${rupeesInWords(contents)}`,
  ]
    .filter(Boolean)
    .join(', ');
}
