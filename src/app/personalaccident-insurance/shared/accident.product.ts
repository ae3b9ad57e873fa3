import { differenceInCalendarDays } from 'date-fns';
import { toDate } from '../../common/fields/dates';
import { coverInWords } from '../../common/people/family.rules';
import { asCustomer, termInWords } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeIn } from '../../common/record-people/nominees';
import { withProposer } from '../../common/record-people/people';
import { AccidentPrice, AccidentRecord } from './accident.model';

/** Where these records hold what all products have. */
export const ACCIDENT_PRODUCT_BASE = {
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  summaryScreen: 'coverage-ready',
  searchScreens: ['search-pending-quotes'],
  isEditableAfterLink: true,
  quoteId: (record) => record.quoteId,
  premium: ({ price }) => price?.finalPremium ?? 0,
  term: ({ price }) => termInWords(termInYears(price)),
  cover: ({ insuredDetails, product }) =>
    coverInWords(
      insuredDetails.map((one) => one.relationshipWithProposer),
      product.sumInsured,
    ),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
  people: ({ insuredDetails, proposerDetails }) => withProposer(insuredDetails, proposerDetails),
  insuredScreen: 'insurer-details',
  nominees: {
    isForEach: true,
    updateEach: ({ insuredDetails }, update) =>
      insuredDetails.forEach((one, at) => updateNomineeIn(one, (nominee) => update(nominee, at))),
  },
} satisfies Partial<Product<AccidentRecord>>;

/** No field says for how many years the price is. */
export function termInYears(price?: AccidentPrice): number {
  const days = differenceInCalendarDays(toDate(price?.expiryDate), toDate(price?.startDate));
  return Math.round(days / 365) || 1;
}
