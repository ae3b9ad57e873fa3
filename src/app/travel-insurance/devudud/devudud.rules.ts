import { assignKnownFields } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import { getNamesToSend, normalizeIdentity } from '../../common/people/identity';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { isMinor } from '../../common/people/relations';
import { withoutDotPlaceholder } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { getPersonName, isProposer } from '../../common/record-people/people';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import {
  lacksTravellerDetails,
  matchesProposerBirthDate,
  RelationLists,
  toBackEndTraveller,
  Traveller,
  TravellerEntries,
} from '../shared/travellers';
import { getLastTripDay, isTooLateToInsure, TripEntries } from '../shared/trip-dates';
import { DevududPrice, SavedDevudud } from './devudud-replies';
import {
  createDefaultTraveller,
  DevududModel,
  getCurrentStudentDetails,
  Proposer,
  TravellerDetail,
} from './devudud.model';
import { DEVUDUD } from './devudud.product';
import {
  findProposerByRelationOrIdentity,
  getProposerBirthDateUnlessCopied,
  IDENTITY_FIELDS,
} from './people';
import { getTripPurpose, listPlanSumsInsured, TripName, TRIPS } from './trips';

export interface TripFormEntries {
  trip: TripName;
  plan: string;
  countries: string;
  /** The longest trip in days. */
  longest: string;
  purpose: string;
  dates: TripEntries;
  /** The travellers. `known` is the traveller's index when the form opened, or -1 for a new traveller. */
  people: (MemberEntries & { known: number })[];
  proposerTravels: string;
  /** The proposer, if they stay at home. A proposer who travels is one of the `people`. */
  buyer: Record<'firstName' | 'lastName' | 'dateOfBirth', string>;
  contact: { mobileNumber: string; emailId: string };
  place: { city: string; state: string };
}

/**
 * Writes the entries of the trip form into the record. Travellers who are still in the form keep their details from
 * `recordBefore`, the record when the form opened. The sum insured is kept, too, if it is still available. If not, the
 * lowest available sum is used.
 */
export function applyTripFormEntries(
  record: DevududModel,
  {
    trip: tripName,
    plan,
    countries,
    longest: maxTripDays,
    purpose,
    dates,
    people,
    proposerTravels,
    buyer: proposer,
    contact,
    place: proposerCity,
  }: TripFormEntries,
  recordBefore: DevududModel,
  offeredSums = listPlanSumsInsured({ planName: tripName, planType: plan }),
): void {
  const { product } = record;
  const { product: productBefore, travellerDetails: travellersBefore } = recordBefore;
  const isAsiaTrip = tripName === 'Asia';
  const availableSums =
    plan === productBefore.planType
      ? listPlanSumsInsured({ planName: tripName, planType: plan })
      : offeredSums;
  if (product.planName !== tripName) record.quoteId = '';
  assignKnownFields(product, {
    planName: tripName,
    planType: plan,
    countryGroup: isAsiaTrip ? 'Asia' : countries,
    maximumDurationPerTrip: Number(maxTripDays),
    travelPurpose: getTripPurpose(tripName, purpose),
    travelStartDate: dates.start,
    travelEndDate: getLastTripDay(dates, TRIPS[tripName].endRule),
    noOfTraveller: people.length,
    sumInsured: availableSums.find((sum) => sum === productBefore.sumInsured) ?? offeredSums[0],
  });
  record.travellerDetails = people.map(({ dateOfBirth, known: previousIndex }) => {
    const { countryGroup } = createDefaultTraveller();
    return {
      ...structuredClone(travellersBefore[previousIndex] ?? createDefaultTraveller()),
      dateofBirth: dateOfBirth,
      countryGroup: isAsiaTrip ? countryGroup : countries,
    };
  });
  updateSelfTravellerAndRelations(record, proposerTravels === 'Yes', recordBefore.proposer);
  if (proposerTravels === 'No') {
    const { dateOfBirth: dateofBirth, ...proposerNames } = proposer;
    assignKnownFields(
      record.proposer,
      proposerNames.firstName ? getNamesToSend(proposerNames) : proposerNames,
      { dateofBirth },
    );
    const previousSelfTraveller = people
      .map(({ known: previousIndex }) => travellersBefore[previousIndex])
      .find((traveller) => traveller && isProposer(traveller));
    if (previousSelfTraveller)
      clearCopiedProposerDetails(record.proposer, previousSelfTraveller, recordBefore.proposer);
  }
  assignKnownFields(record.proposer, proposerCity, {
    mobileNumber: contact.mobileNumber,
    email: contact.emailId,
  });
}

/**
 * Clears the proposer's details that were copied from the traveller who was the proposer before. Keeps them if the name
 * is the same, because the same person may still buy the policy without travelling.
 */
function clearCopiedProposerDetails(
  proposer: Proposer,
  previousSelfTraveller: TravellerDetail,
  proposerBefore: Proposer,
): void {
  if (getPersonName(proposer) === getPersonName(proposerBefore)) return;
  if (proposer.dateofBirth === previousSelfTraveller.dateofBirth) proposer.dateofBirth = '';
  assignKnownFields(proposer, { gender: '', occupation: '' });
}

export function mustChooseSumAgain(
  { product }: DevududModel,
  recordBefore: DevududModel,
  offeredSums: readonly number[],
): boolean {
  return offeredSums.length > 1 && product.sumInsured !== recordBefore.product.sumInsured;
}

/**
 * Marks the traveller who is the proposer as "Self", or clears all relations if the proposer no longer travels. If no
 * traveller is marked yet, chooses one without a relation, preferably with the proposer's birth date, otherwise an
 * adult.
 */
function updateSelfTravellerAndRelations(
  record: DevududModel,
  proposerTravels: boolean,
  proposerBefore: Proposer,
): void {
  const { proposer, travellerDetails: travellers } = record;
  const currentSelf = travellers.find(isProposer);
  // Clears all relations, because they are relations to the previous proposer.
  const clearRelations = () =>
    travellers.forEach((traveller) => (traveller.relationshipWithProposer = ''));
  if (!proposerTravels) {
    if (currentSelf) clearRelations();
    return;
  }
  const travellersWithoutRelation = travellers.filter(
    (traveller) => !traveller.relationshipWithProposer,
  );
  const selfTraveller =
    currentSelf ??
    travellersWithoutRelation.find((traveller) => traveller.dateofBirth === proposer.dateofBirth) ??
    travellersWithoutRelation.find(({ dateofBirth = '' }) => !isMinor(dateofBirth)) ??
    travellersWithoutRelation[0];
  if (!selfTraveller) return;
  const isProposerUnchanged =
    !!currentSelf ||
    matchesProposerBirthDate(proposerBefore.dateofBirth, selfTraveller.dateofBirth);
  if (!isProposerUnchanged) clearRelations();
  selfTraveller.relationshipWithProposer = 'Self';
  for (const field of PROPOSER_AND_TRAVELLER_FIELDS) {
    if (isProposerUnchanged) selfTraveller[field] ||= proposer[field] ?? '';
    else proposer[field] = '';
  }
}

export function findSelfTraveller({ travellerDetails }: DevududModel): TravellerDetail | undefined {
  return travellerDetails.find(isProposer);
}

const PROPOSER_AND_TRAVELLER_FIELDS = [
  'firstName',
  'lastName',
  'dateofBirth',
  'gender',
  'occupation',
] as const satisfies readonly (keyof Proposer & keyof TravellerDetail)[];

/**
 * Copies changed details between the proposer, the travellers and the student's sponsor, who can be the same person.
 */
export function syncPeopleAndTravellerCount(
  record: DevududModel,
  recordBefore: DevududModel,
): void {
  const { length: travellerCount } = record.travellerDetails;
  if (travellerCount) record.product.noOfTraveller = travellerCount; // another user may have changed who travels
  const proposerCopy = { now: record.proposer, before: recordBefore.proposer };
  const selfTraveller = findSelfTraveller(record);
  if (selfTraveller)
    syncPersonCopies(
      PROPOSER_AND_TRAVELLER_FIELDS,
      { now: selfTraveller, before: findSelfTraveller(recordBefore) },
      proposerCopy,
    );
  // Only travellers are asked for a passport number. A proposer who travels gets a copy of it.
  record.proposer.passportNo = selfTraveller?.passportNo ?? '';
  syncSponsorWithProposer(record, recordBefore);
  syncSponsorWithStudent(record);
}

/**
 * Copies the student's details to the sponsor if they are the same person. A minor can't be the sponsor, so the form
 * has to ask for another one.
 */
function syncSponsorWithStudent(record: DevududModel): void {
  const [student] = record.travellerDetails;
  const { sponsors } = getCurrentStudentDetails(record);
  if (sponsors?.relationshiptoInsured !== 'Self') return;
  for (const field of IDENTITY_FIELDS) sponsors[field] = student[field];
  if (isMinor(student.dateofBirth)) sponsors.relationshiptoInsured = '';
}

/**
 * Copies changed details between the sponsor and the proposer if they are the same person. If the proposer's name has
 * changed, nothing is copied, because it may be another person.
 */
function syncSponsorWithProposer(record: DevududModel, recordBefore: DevududModel): void {
  const [{ sponsors: sponsor }, { sponsors: sponsorBefore }] = [
    getCurrentStudentDetails(record),
    getCurrentStudentDetails(recordBefore),
  ];
  if (
    !sponsor ||
    !sponsorBefore?.firstName ||
    sponsor.relationshiptoInsured !== sponsorBefore.relationshiptoInsured
  )
    return;
  const [proposerNameBefore, proposerName] = [recordBefore, record].map(({ proposer }) =>
    getPersonName(proposer),
  );
  if (
    proposerName !== getPersonName(sponsorBefore) ||
    (proposerNameBefore && proposerNameBefore !== proposerName)
  )
    return;
  syncPersonCopies(
    IDENTITY_FIELDS,
    { now: sponsor, before: sponsorBefore },
    { now: record.proposer, before: recordBefore.proposer },
  );
}

export interface DevududTraveller extends Traveller {
  occupation: string;
  passportNo: string;
  isIll: YesNo | '';
}

export function getTravellers({ travellerDetails }: DevududModel): DevududTraveller[] {
  return travellerDetails.map(({ nominee, ...traveller }) => ({
    ...normalizeIdentity({ ...traveller, dateOfBirth: traveller.dateofBirth }),
    relation: traveller.relationshipWithProposer,
    occupation: traveller.occupation,
    passportNo: traveller.passportNo,
    isIll:
      traveller.passportNo || traveller.anyPreExistingDisease === 'Yes'
        ? (traveller.anyPreExistingDisease ?? '')
        : '',
    nominee: {
      relation: nominee.relationShip,
      firstName: nominee.firstName ?? '',
      lastName: withoutDotPlaceholder(nominee.lastName),
      dateOfBirth: nominee.dateOfBirth ?? '',
    },
  }));
}

export function applyTravellerEntries(
  record: DevududModel,
  travellers: readonly (DevududTraveller & TravellerEntries)[],
  relationLists: RelationLists,
): void {
  const wasProposerTravelling = !!findProposerByRelationOrIdentity(record);
  record.travellerDetails = travellers.map((travellerEntries, index) => {
    const traveller = toBackEndTraveller(travellerEntries, relationLists);
    return {
      ...record.travellerDetails[index],
      relationshipWithProposer: traveller.relation,
      firstName: traveller.firstName,
      lastName: traveller.lastName,
      dateofBirth: traveller.dateOfBirth,
      gender: traveller.gender,
      occupation: traveller.occupation,
      passportNo: traveller.passportNo.toUpperCase(),
      anyPreExistingDisease: traveller.isIll || 'No',
      nominee: {
        relationShip: traveller.nominee.relation,
        firstName: traveller.nominee.firstName,
        lastName: traveller.nominee.lastName,
        dateOfBirth: traveller.nominee.dateOfBirth,
      },
    };
  });
  if (findSelfTraveller(record)) return;
  // The previous proposer still travels, but another person buys the policy now. The next form asks for the new
  // proposer's details.
  if (wasProposerTravelling)
    assignKnownFields(record.proposer, { dateofBirth: '', gender: '', occupation: '' });
  else record.proposer.dateofBirth = getProposerBirthDateUnlessCopied(record);
}

/** Returns the reasons why these travellers can't be insured together. */
export function getTravellerErrors(
  { travellerDetails }: DevududModel,
  proposerTravelsAnswer = '',
): string[] {
  const selfTravellers = travellerDetails.filter(isProposer);
  const passportNumbers = travellerDetails.map(({ passportNo }) => passportNo).filter(Boolean);
  return [
    proposerTravelsAnswer === 'Yes' && !selfTravellers.length
      ? 'Add the proposer to the travellers, or answer “No”'
      : '',
    selfTravellers.length > 1 ? 'Only one traveller can be the proposer (“Self”)' : '',
    selfTravellers.some(({ dateofBirth = '' }) => isMinor(dateofBirth))
      ? PROPOSER_TOO_YOUNG_TEXT
      : '',
    new Set(passportNumbers).size < passportNumbers.length
      ? 'Two travellers have the same passport number'
      : '',
  ].filter(Boolean);
}

const PROPOSER_TOO_YOUNG_TEXT =
  'The proposer must be at least 18 years old. If a traveller is younger, somebody else has to buy the policy';

/**
 * Returns the first screen with missing details, or '' if the proposal is complete. Until the user changes something
 * (`isQuoteChanged`), a finished proposal may lack details that the saved quote omits.
 */
export function findFirstIncompleteScreen(record: DevududModel, isQuoteChanged = false): string {
  const { addressLine1, city, dateofBirth, email, firstName, gender, mobileNumber } =
    record.proposer;
  const isProposalFinished = !!addressLine1 && !isQuoteChanged; // the address is asked for last
  const travellers = getTravellers(record);
  const isTravellerDetailMissing = lacksTravellerDetails(
    travellers,
    isProposalFinished,
    ({ passportNo }) => passportNo,
  );
  if (!travellers.length || isTravellerDetailMissing) return 'wf-insured-details';
  if (
    record.product.planName === 'Student' &&
    isStudentFormIncomplete(record, isProposalFinished)
  ) {
    return 'wf-student-details';
  }
  const requiredProposerDetails = [city, email, firstName, mobileNumber];
  if (!findSelfTraveller(record)) requiredProposerDetails.push(dateofBirth, gender); // otherwise, the form for the travellers asks for these
  const hasProposerDetails = !requiredProposerDetails.some((detail) =>
    isEntryMissing(detail, isProposalFinished),
  );
  return addressLine1 && hasProposerDetails ? '' : 'wf-proposer-details';
}

/** Whether the sponsor is missing. Saved quotes of finished proposals with a university can omit the sponsor. */
function isStudentFormIncomplete(record: DevududModel, isProposalFinished: boolean): boolean {
  const { sponsors, university } = getCurrentStudentDetails(record);
  return isEntryMissing(sponsors?.relationshiptoInsured, isProposalFinished && !!university?.name);
}

/**
 * Whether the trip is unpaid and can no longer be insured, because it started before yesterday or is over. This
 * includes policies for several trips in a year, because their price is for the whole year.
 */
export function isUnpaidTripTooLate(record: DevududModel): boolean {
  const { travelEndDate: end, travelStartDate: start } = record.product;
  return !isPaid(record) && isTooLateToInsure({ start, end });
}

export function applyPrice(record: DevududModel, { flags, ...price }: DevududPrice): void {
  assignKnownFields(record, price);
  copyYesFlags(record, flags);
}

export function applySavedQuote(
  record: DevududModel,
  savedQuote: SavedDevudud,
  sellerService: SellerService,
): void {
  applySavedQuoteParts(DEVUDUD, record, savedQuote, sellerService);
  // If the saved quote has only the number of travellers, adds travellers without details.
  if (record.travellerDetails.length) return;
  const length = record.product.noOfTraveller || 1;
  record.travellerDetails = Array.from({ length }, createDefaultTraveller);
}
