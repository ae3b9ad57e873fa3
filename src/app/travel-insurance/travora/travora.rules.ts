import { differenceInCalendarDays } from 'date-fns';
import { assignKnownFields } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { parseDate } from '../../common/fields/dates';
import { normalizeIdentity, getNamesToSend } from '../../common/people/identity';
import { syncPersonCopies } from '../../common/people/person-copies';
import { withoutDotPlaceholder } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { createReceiptAndChequeRules } from '../../common/summary/offline-payment-rules';
import {
  toBackEndTraveller,
  lacksTravellerDetails,
  RelationLists,
  Traveller,
  TravellerEntries,
} from '../shared/travellers';
import { getLastTripDay, isTooLateToInsure, TripEntries } from '../shared/trip-dates';
import { restoreCoversOutsidePlan, PlanName, PLANS } from './plans';
import { getAccidentSumErrorText, SUM_FIELDS, SUMS_INSURED } from './sums';
import { SavedTravora, TravoraPrice } from './travora-replies';
import { TravellerDetail, TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';

export const AGENT_PAYMENT_RULES = createReceiptAndChequeRules('TRV');

export interface TripFormEntries {
  plan: PlanName;
  trip: TripEntries;
  distance: string;
  mode: string;
  /**
   * The people who travel with the proposer, as indexes in the list of travellers when the form opened. New travellers
   * have higher indexes.
   */
  fellows: readonly number[];
  person: Record<'firstName' | 'lastName' | 'dateOfBirth', string>;
  contact: { mobileNumber: string; emailId: string };
  place: { city: string; state: string };
}

/** Writes the first form's entries into the record, and removes travellers who are no longer in the form. */
export function applyTripFormEntries(
  record: TravoraModel,
  {
    plan,
    trip: tripDates,
    distance,
    mode: travelMode,
    fellows: fellowIndexes,
    person: proposer,
    contact,
    place: proposerCity,
  }: TripFormEntries,
  initialTravellers: readonly TravellerDetail[],
): void {
  const { product } = record;
  const asksDistance = !!PLANS[plan].distanceRule;
  const end = getLastTripDay(tripDates, PLANS[plan].endRule);
  assignKnownFields(product, {
    planType: plan,
    ...(asksDistance && { distance: Number(distance) }),
    modeloftravel: asksDistance ? travelMode : '',
    noofInsureds: fellowIndexes.length + 1,
    travelstartdate: tripDates.start,
    travelenddate: end,
    totalnoofdaystravel: differenceInCalendarDays(parseDate(end), parseDate(tripDates.start)),
  });
  // Only new quotes get default sums insured. A saved quote has its own sums, even if the back end's reply omits them.
  if (!record.quoteId)
    for (const field of SUM_FIELDS) product[field] ||= SUMS_INSURED[field].amounts[0];
  const [self] = record.TravellerDetails;
  record.TravellerDetails = [
    { ...self, relationshipWithProposer: 'Self' },
    ...fellowIndexes.map((travellerIndex) =>
      structuredClone(initialTravellers[travellerIndex] ?? {}),
    ),
  ];
  const names = getNamesToSend(normalizeIdentity(proposer));
  assignKnownFields(record.proposerDetails, proposer, names, contact, proposerCity);
}

/** Copies changes between the proposer and the first traveller, because they are the same person. */
export function syncTravellersAndProposer(
  record: TravoraModel,
  previousRecord: TravoraModel,
): void {
  const { product, proposerDetails: proposer, TravellerDetails: travellers } = record;
  // Another user may have added a traveller to the saved quote.
  if (travellers.length) product.noofInsureds = travellers.length;
  syncPersonCopies(
    ['firstName', 'lastName', 'dateOfBirth', 'gender'],
    { now: travellers[0], before: previousRecord.TravellerDetails[0] },
    { now: proposer, before: previousRecord.proposerDetails },
  );
}

export function getTravellers({ TravellerDetails: travellers }: TravoraModel): Traveller[] {
  return travellers.map((traveller) => ({
    ...normalizeIdentity(traveller),
    relation: traveller.relationshipWithProposer ?? '',
    nominee: {
      relation: traveller.nomineeRelationship ?? '',
      firstName: traveller.nomineeFirstName ?? '',
      lastName: withoutDotPlaceholder(traveller.nomineeLastName),
      dateOfBirth: traveller.nomineeDateOfBirth ?? '',
    },
  }));
}

export function applyTravellerEntries(
  record: TravoraModel,
  travellers: readonly TravellerEntries[],
  relationLists: RelationLists,
): void {
  record.TravellerDetails = travellers.map((travellerEntries, index): TravellerDetail => {
    const { nominee, relation, ...traveller } = toBackEndTraveller(travellerEntries, relationLists);
    const { firstName, lastName, dateOfBirth, gender } = traveller;
    return {
      ...record.TravellerDetails[index], // keeps details that other sales channels have saved
      relationshipWithProposer: relation,
      firstName,
      lastName,
      dateOfBirth,
      gender,
      nomineeRelationship: nominee.relation,
      nomineeFirstName: nominee.firstName,
      nomineeLastName: nominee.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
    };
  });
}

/**
 * Returns the first screen that lacks an entry, or '' if the proposal is complete. Until the user changes something
 * (`isQuoteChanged`), a finished proposal may lack entries that the saved quote omits.
 */
export function findFirstIncompleteScreen(record: TravoraModel, isQuoteChanged = false): string {
  const { address1, annualIncome, emailId, mobileNumber } = record.proposerDetails;
  const isProposalFinished = !!address1 && !isQuoteChanged; // the address is asked for last
  if (lacksTravellerDetails(getTravellers(record), isProposalFinished)) return 'insured-details';
  const hasContact =
    address1 &&
    ![emailId, mobileNumber].some((detail) => isEntryMissing(detail, isProposalFinished));
  const isIncomeHighEnough = !getAccidentSumErrorText(
    record.product.personalAccidentSI,
    annualIncome,
  );
  return hasContact && isIncomeHighEnough ? '' : 'proposer-details';
}

export function isUnpaidTripTooLate(record: TravoraModel): boolean {
  const { expirydate: end, inceptionDate: start } = record;
  return !isPaid(record) && isTooLateToInsure({ start, end });
}

export function applyPrice(record: TravoraModel, { flags, ...price }: TravoraPrice): void {
  assignKnownFields(record, price);
  copyYesFlags(record, flags);
}

export function applySavedQuote(
  record: TravoraModel,
  savedQuote: SavedTravora,
  sellerService: SellerService,
): void {
  const { product: previousProduct } = record;
  applySavedQuoteParts(TRAVORA, record, savedQuote, sellerService);
  const { product, proposerDetails, TravellerDetails: travellers } = record;
  restoreCoversOutsidePlan(product, previousProduct);
  if (!travellers.length) {
    record.TravellerDetails = createTravellersFromCount(proposerDetails, product.noofInsureds);
  }
  product.noofInsureds ??= record.TravellerDetails.length;
}

/** Creates the travellers of a saved quote that has only the number of travellers. The first one is the proposer. */
function createTravellersFromCount(
  { firstName, lastName, dateOfBirth }: TravoraModel['proposerDetails'],
  count = 1,
): TravellerDetail[] {
  const self = { relationshipWithProposer: 'Self', firstName, lastName, dateOfBirth };
  return [self, ...Array.from({ length: count - 1 }, () => ({}))];
}
