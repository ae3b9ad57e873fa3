/*
 * Describes one travel insurance product to the shared sale code as a single object: its screens
 * grouped into steps, an empty record, and functions that read price, texts, customer and people
 * out of a record. The functions get the record as an argument and keep nothing between calls, so
 * a changed record shows up in the next call. The total and the tax line both go through
 * `calculateTotalGst`, which keeps them in agreement.
 */
import { differenceInCalendarDays } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { toPaise } from '../../common/fields/money';
import { describePriceTerm, toCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { formatDayCount } from '../shared/trip-dates';
import { DevududModel, getTripAndPlanText, PremiumDetails } from './devudud.model';
import { getTravellersAndProposer } from './people';

export const DEVUDUD: Product<DevududModel> = {
  name: 'Devudud',
  kind: 'Travel',
  recordKey: 'devududModel',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/travel-insurance/devudud',
  steps: {
    Trip: ['wf-travel-premium-form'],
    'Cover and price': ['wf-travel-premium'],
    Travellers: ['wf-insured-details', 'wf-student-details'],
    Proposer: ['wf-proposer-details'],
    'Check and pay': ['wf-quote-summary'],
  },
  // Read from the current record, so the student form joins the sale as soon as the plan name is
  // "Student" and drops out when it changes.
  skippedScreens: ({ product }) => (product.planName === 'Student' ? [] : ['wf-student-details']),
  isEditableAfterLink: true,
  priceScreen: 'wf-travel-premium',
  summaryScreen: 'wf-quote-summary',
  searchScreens: ['wf-search-pending-quotes'],
  terms: 'Devudud-Policy-Wording.pdf',
  consent: { key: 'Devudud', base: 'DEVUDUD_PATH', name: 'ZORIVAZARIROZ' },
  // A function, because the rules change records in place: each call builds its own nested objects
  // and lists, so one quote can't leak into the next.
  newRecord: () => ({
    quoteId: '',
    otpVerified: false,
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    sendConsentMail: 'No',
    isPropserasInsured: false,
    travellerDetails: [],
    authenticationDetails: {},
    proposer: {
      addressLine1: '',
      addressLine2: '',
      addressLine3: '',
      addressLine4: '',
      occupation: '',
    },
    product: {
      allIndianCitizens: 'Yes',
      countryGroup: '',
      planName: '',
      planType: '',
      travelCommenceFromIndia: 'Yes',
      typeOfInsurnace: 'Buy Travel Insurance',
      travelPurpose: '',
    },
    premiumDetails: {},
  }),
  quoteId: (record) => record.quoteId,
  // Works in paise and divides by 100 at the end: 1854 plus 333.72 tax gives 2187.72. A record
  // without a price costs 0.
  premium: ({ premiumDetails }) =>
    toPaise((premiumDetails.grossPremium ?? 0) + calculateTotalGst(premiumDetails)) / 100,
  linkPremium: ({ premiumDetails }) => premiumDetails.premium ?? 0, // without taxes
  // "Multi Trip" returns before the dates are parsed, since no single trip sets its length.
  // Otherwise both the first and the last day count: from the 10th to the 19th are 9 nights, so 10
  // days.
  termText: ({ product: { planName, travelEndDate, travelStartDate } }) => {
    if (planName === 'Multi Trip') return describePriceTerm();
    const nights = differenceInCalendarDays(parseDate(travelEndDate), parseDate(travelStartDate));
    return `${formatDayCount(nights + 1)}, taxes included`;
  },
  priceLines: ({ premiumDetails, product }) => [
    { label: getTripAndPlanText(product), amount: premiumDetails.grossPremium ?? 0 },
    { label: 'Taxes', amount: calculateTotalGst(premiumDetails) },
  ],
  coverText: ({ product }) =>
    `${getTripAndPlanText(product)}, travellers: ${product.noOfTraveller}`,
  customer: ({ proposer }) =>
    toCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
  people: getTravellersAndProposer,
  insuredScreen: 'wf-insured-details',
  nominees: {
    hasOnePerInsured: true,
    // The index passed to `update` is the traveller's position, which links each nominee to the
    // insured person.
    updateEach: ({ travellerDetails }, update) =>
      travellerDetails.forEach(({ nominee }, index) =>
        updateNomineeFields(nominee, (nomineeDetails) => update(nomineeDetails, index), {
          firstName: 'firstName',
          lastName: 'lastName',
          dateOfBirth: 'dateOfBirth',
          relation: 'relationShip',
        }),
      ),
  },
};
/**
 * A missing part counts as 0, so it doesn't matter which of the four taxes a quote has. Rounding
 * removes floating-point remainders such as 0.1 + 0.2.
 */
export function calculateTotalGst({
  igst = 0,
  cgst = 0,
  utgst = 0,
  sgst = 0,
}: PremiumDetails): number {
  return toPaise(igst + cgst + utgst + sgst) / 100;
}
