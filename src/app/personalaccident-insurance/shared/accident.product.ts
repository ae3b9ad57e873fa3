import { differenceInCalendarDays } from 'date-fns';
import { toDate } from '../../common/fields/dates';
import { coverInWords } from '../../common/people/family.rules';
import { asCustomer, termInWords } from '../../common/record/describe';
import { leadIn } from '../../common/record/nominees';
import { Product } from '../../common/record/product';
import { withBuyer } from '../../common/record/who';
import { AccidentPrice, AccidentRecord } from './accident.model';

/** Where these records hold what all products have. */
export const ACCIDENT_RECORD = {
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  summaryScreen: 'coverage-ready',
  searchScreens: ['search-pending-quotes'],
  staysOpen: true,
  quoteId: (record) => record.quoteId,
  premium: ({ price }) => price?.finalPremium ?? 0,
  term: ({ price }) => termInWords(yearsOf(price)),
  cover: ({ insuredDetails, product }) =>
    coverInWords(
      insuredDetails.map((one) => one.relationshipWithProposer),
      product.sumInsured,
    ),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
  people: ({ insuredDetails, proposerDetails }) => withBuyer(insuredDetails, proposerDetails),
  insuredScreen: 'insurer-details',
  nominees: {
    isForEach: true,
    lead: ({ insuredDetails }, follow) =>
      insuredDetails.forEach((one, at) => leadIn(one, (nominee) => follow(nominee, at))),
  },
} satisfies Partial<Product<AccidentRecord>>;

/** No field says for how many years the price is. */
export function yearsOf(price?: AccidentPrice): number {
  const days = differenceInCalendarDays(toDate(price?.expiryDate), toDate(price?.startDate));
  return Math.round(days / 365) || 1;
}
