import { differenceInCalendarDays } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { describePeopleAndSum } from '../../common/people/family.rules';
import { describePriceTerm, toCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { withProposer } from '../../common/record-people/people';
import { AccidentPrice, AccidentRecord } from './accident.model';

export const ACCIDENT_PRODUCT_BASE = {
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  summaryScreen: 'coverage-ready',
  searchScreens: ['search-pending-quotes'],
  isEditableAfterLink: true,
  quoteId: (record) => record.quoteId,
  premium: ({ price }) => price?.finalPremium ?? 0,
  termText: ({ price }) => describePriceTerm(getPolicyTermInYears(price)),
  coverText: ({ insuredDetails, product }) =>
    describePeopleAndSum(
      insuredDetails.map((insured) => insured.relationshipWithProposer),
      product.sumInsured,
    ),
  customer: ({ proposerDetails }) => toCustomer(proposerDetails),
  people: ({ insuredDetails, proposerDetails }) => withProposer(insuredDetails, proposerDetails),
  insuredScreen: 'insurer-details',
  nominees: {
    hasOnePerInsured: true,
    updateEach: ({ insuredDetails }, update) =>
      insuredDetails.forEach((insured, index) =>
        updateNomineeFields(insured, (nominee) => update(nominee, index)),
      ),
  },
} satisfies Partial<Product<AccidentRecord>>;

/** Returns the policy term, or 1 if a policy date is unknown. */
export function getPolicyTermInYears(price?: AccidentPrice): number {
  const days = differenceInCalendarDays(parseDate(price?.expiryDate), parseDate(price?.startDate));
  return Math.round(days / 365) || 1;
}
