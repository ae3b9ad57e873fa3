import { assignTo } from '../../common/assign-to';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import { getNamesToSend, toIdentity } from '../../common/people/identity';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { isMinor } from '../../common/people/relations';
import { withoutDotPlaceholder } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { isProposer, personName } from '../../common/record-people/people';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { applySavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import {
  fitsProposerBirthDate,
  lacksTravellerDetails,
  RelationLists,
  Traveller,
  TravellerEntries,
  travellerToSend,
} from '../shared/travellers';
import { isTooLateToInsure, lastDayOfTrip, TripEntries } from '../shared/trip-dates';
import { DevududPrice, SavedDevudud } from './devudud-replies';
import {
  currentStudentDetails,
  DevududModel,
  newTraveller,
  Proposer,
  TravellerDetail,
} from './devudud.model';
import { DEVUDUD } from './devudud.product';
import { findTravellingProposer, getKnownProposerBirthDate, IDENTITY_FIELDS } from './people';
import { getTripPurpose, sumsInPlan, TripName, TRIPS } from './trips';

export interface TripFormEntries {
  trip: TripName;
  plan: string;
  countries: string;
  /** In days. */
  longest: string;
  purpose: string;
  dates: TripEntries;
  /** `known`: index among the travellers when the form opened, or -1 for a new one. */
  people: (MemberEntries & { known: number })[];
  proposerTravels: string;
  /** A proposer who stays at home. One who travels is among the `people`. */
  buyer: Record<'firstName' | 'lastName' | 'dateOfBirth', string>;
  contact: { mobileNumber: string; emailId: string };
  place: { city: string; state: string };
}

/**
 * Writes the first form's entries into the record. `recordBefore`: the record when the form opened. Travellers who stay
 * keep their details from there. The sum insured stays if it is still available, and otherwise becomes the first of the
 * `offeredSums`.
 */
export function applyTripFormEntries(
  record: DevududModel,
  {
    trip,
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
  offeredSums = sumsInPlan({ planName: trip, planType: plan }),
): void {
  const { product } = record;
  const { product: productBefore, travellerDetails: peopleBefore } = recordBefore;
  const isAsia = trip === 'Asia';
  const allowedSums =
    plan === productBefore.planType ? sumsInPlan({ planName: trip, planType: plan }) : offeredSums;
  if (product.planName !== trip) record.quoteId = '';
  assignTo(product, {
    planName: trip,
    planType: plan,
    countryGroup: isAsia ? 'Asia' : countries,
    maximumDurationPerTrip: Number(maxTripDays),
    travelPurpose: getTripPurpose(trip, purpose),
    travelStartDate: dates.start,
    travelEndDate: lastDayOfTrip(dates, TRIPS[trip].endRule),
    noOfTraveller: people.length,
    sumInsured: allowedSums.find((sum) => sum === productBefore.sumInsured) ?? offeredSums[0],
  });
  record.travellerDetails = people.map(({ dateOfBirth, known: previousIndex }) => {
    const { countryGroup } = newTraveller();
    return {
      ...structuredClone(peopleBefore[previousIndex] ?? newTraveller()),
      dateofBirth: dateOfBirth,
      countryGroup: isAsia ? countryGroup : countries,
    };
  });
  updateTravellingProposer(record, proposerTravels === 'Yes', recordBefore.proposer);
  if (proposerTravels === 'No') {
    const { dateOfBirth: dateofBirth, ...proposerNames } = proposer;
    assignTo(
      record.proposer,
      proposerNames.firstName ? getNamesToSend(proposerNames) : proposerNames,
      { dateofBirth },
    );
    const formerSelf = people
      .map(({ known: previousIndex }) => peopleBefore[previousIndex])
      .find((traveller) => traveller && isProposer(traveller));
    if (formerSelf) clearCopiedProposerDetails(record.proposer, formerSelf, recordBefore.proposer);
  }
  assignTo(record.proposer, proposerCity, {
    mobileNumber: contact.mobileNumber,
    email: contact.emailId,
  });
}

/**
 * Clears details that the proposer has from `traveller`, who was the proposer before. They stay while the name is the
 * same, because this may still be the same person, whom the user removes from the trip next.
 */
function clearCopiedProposerDetails(
  proposer: Proposer,
  traveller: TravellerDetail,
  proposerBefore: Proposer,
): void {
  if (personName(proposer) === personName(proposerBefore)) return;
  if (proposer.dateofBirth === traveller.dateofBirth) proposer.dateofBirth = '';
  assignTo(proposer, { gender: '', occupation: '' });
}

/** Whether the sum has changed with the plan, and the customer can choose between several. */
export function needsSumChoice(
  { product }: DevududModel,
  recordBefore: DevududModel,
  sums: readonly number[],
): boolean {
  return sums.length > 1 && product.sumInsured !== recordBefore.product.sumInsured;
}

/**
 * Marks one traveller as "Self": the previous one, or else one without a relation, preferably with the proposer's birth
 * date or an adult. A proposer who joins the trip keeps their known details.
 */
function updateTravellingProposer(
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
  const self =
    currentSelf ??
    travellersWithoutRelation.find((traveller) => traveller.dateofBirth === proposer.dateofBirth) ??
    travellersWithoutRelation.find(({ dateofBirth = '' }) => !isMinor(dateofBirth)) ??
    travellersWithoutRelation[0];
  if (!self) return;
  const isSamePerson =
    !!currentSelf || fitsProposerBirthDate(proposerBefore.dateofBirth, self.dateofBirth);
  if (!isSamePerson) clearRelations();
  self.relationshipWithProposer = 'Self';
  for (const field of SHARED_FIELDS) {
    if (isSamePerson) self[field] ||= proposer[field] ?? '';
    else proposer[field] = '';
  }
}

export function findSelfTraveller({ travellerDetails }: DevududModel): TravellerDetail | undefined {
  return travellerDetails.find(isProposer);
}

const SHARED_FIELDS = [
  'firstName',
  'lastName',
  'dateofBirth',
  'gender',
  'occupation',
] as const satisfies readonly (keyof Proposer & keyof TravellerDetail)[];

/** The proposer may also be a traveller or a student's sponsor. Updates the details in all these places. */
export function updateDependentFields(record: DevududModel, before: DevududModel): void {
  const { length } = record.travellerDetails;
  if (length) record.product.noOfTraveller = length; // another user may have changed who travels
  const proposerCopy = { now: record.proposer, before: before.proposer };
  const selfTraveller = findSelfTraveller(record);
  if (selfTraveller)
    syncPersonCopies(
      SHARED_FIELDS,
      { now: selfTraveller, before: findSelfTraveller(before) },
      proposerCopy,
    );
  // Only a proposer who travels has a passport number here. A proposer who joins the trip later is asked for passport
  // and illnesses together.
  record.proposer.passportNo = selfTraveller?.passportNo ?? '';
  syncSponsorWithProposer(record, before);
  copyStudentToSponsor(record);
}

/**
 * Copies the details of a student who is their own sponsor. A minor can't be, so the form asks for the sponsor again.
 */
function copyStudentToSponsor(record: DevududModel): void {
  const [student] = record.travellerDetails;
  const { sponsors } = currentStudentDetails(record);
  if (sponsors?.relationshiptoInsured !== 'Self') return;
  for (const field of IDENTITY_FIELDS) sponsors[field] = student[field];
  if (isMinor(student.dateofBirth)) sponsors.relationshiptoInsured = '';
}

/**
 * If the sponsor is also the proposer, updates the details in both places. A new name for the proposer may belong to
 * another person, so it isn't copied.
 */
function syncSponsorWithProposer(record: DevududModel, before: DevududModel): void {
  const [{ sponsors: sponsor }, { sponsors: sponsorBefore }] = [
    currentStudentDetails(record),
    currentStudentDetails(before),
  ];
  if (
    !sponsor ||
    !sponsorBefore?.firstName ||
    sponsor.relationshiptoInsured !== sponsorBefore.relationshiptoInsured
  )
    return;
  const [proposerNameBefore, proposerName] = [before, record].map(({ proposer }) =>
    personName(proposer),
  );
  if (
    proposerName !== personName(sponsorBefore) ||
    (proposerNameBefore && proposerNameBefore !== proposerName)
  )
    return;
  syncPersonCopies(
    IDENTITY_FIELDS,
    { now: sponsor, before: sponsorBefore },
    { now: record.proposer, before: before.proposer },
  );
}

export interface TravellerAbroad extends Traveller {
  occupation: string;
  passportNo: string;
  /** '' until the question is answered. */
  isIll: YesNo | '';
}

export function getTravellers({ travellerDetails }: DevududModel): TravellerAbroad[] {
  return travellerDetails.map(({ nominee, ...traveller }) => ({
    ...toIdentity({ ...traveller, dateOfBirth: traveller.dateofBirth }),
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

export function applyTravellers(
  record: DevududModel,
  travellers: readonly (TravellerAbroad & TravellerEntries)[],
  relationLists: RelationLists,
): void {
  const wasProposerTravelling = !!findTravellingProposer(record);
  record.travellerDetails = travellers.map((travellerEntries, index) => {
    const traveller = travellerToSend(travellerEntries, relationLists);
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
  // The previous proposer was a traveller. Only the name stays for the new one, and the next form asks for it again.
  if (wasProposerTravelling)
    assignTo(record.proposer, { dateofBirth: '', gender: '', occupation: '' });
  else record.proposer.dateofBirth = getKnownProposerBirthDate(record);
}

/** Reasons why these people can't travel on one quote. `proposerTravels`: the answer in the form. */
export function travellerProblemTexts(
  { travellerDetails }: DevududModel,
  proposerTravels = '',
): string[] {
  const selfTravellers = travellerDetails.filter(isProposer);
  const passportNumbers = travellerDetails.map(({ passportNo }) => passportNo).filter(Boolean);
  return [
    proposerTravels === 'Yes' && !selfTravellers.length
      ? 'Add the proposer to the travellers, or answer “No”'
      : '',
    selfTravellers.length > 1 ? 'Only one traveller can be the proposer (“Self”)' : '',
    selfTravellers.some(({ dateofBirth = '' }) => isMinor(dateofBirth)) ? PROPOSER_TOO_YOUNG : '',
    new Set(passportNumbers).size < passportNumbers.length
      ? 'Two travellers have the same passport number'
      : '',
  ].filter(Boolean);
}

const PROPOSER_TOO_YOUNG =
  'The proposer must be at least 18 years old. If a traveller is younger, somebody else has to buy the policy';

/** Returns '' if the proposal is complete. `isChanged`: see `isEdited` in `SaleRules`. */
export function firstIncompleteScreen(record: DevududModel, isChanged = false): string {
  const { addressLine1, city, dateofBirth, email, firstName, gender, mobileNumber } =
    record.proposer;
  const isFinished = !!addressLine1 && !isChanged; // the address is asked for last
  const travellers = getTravellers(record);
  const lacksDetails = lacksTravellerDetails(
    travellers,
    isFinished,
    ({ passportNo }) => passportNo,
  );
  if (!travellers.length || lacksDetails) return 'wf-insured-details';
  if (record.product.planName === 'Student' && lacksStudentDetails(record, isFinished)) {
    return 'wf-student-details';
  }
  const requiredDetails = [city, email, firstName, mobileNumber];
  if (!findSelfTraveller(record)) requiredDetails.push(dateofBirth, gender); // otherwise, the form for the travellers asks for these
  const hasDetails = !requiredDetails.some((detail) => isEntryMissing(detail, isFinished));
  return addressLine1 && hasDetails ? '' : 'wf-proposer-details';
}

/**
 * Whether details of the studies are missing. A finished quote may omit the sponsor. If the university is missing, too,
 * the trip was changed to a student's trip later, and the form is still empty.
 */
function lacksStudentDetails(record: DevududModel, isFinished: boolean): boolean {
  const { sponsors, university } = currentStudentDetails(record);
  return isEntryMissing(sponsors?.relationshiptoInsured, isFinished && !!university?.name);
}

/**
 * Whether an unpaid trip has begun, so that it can't be insured any more. This also applies to a year with several
 * trips, because its price would still be for the whole year.
 */
export function hasUnpaidTripBegun(record: DevududModel): boolean {
  const { travelEndDate: end, travelStartDate: start } = record.product;
  return !isPaid(record) && isTooLateToInsure({ start, end });
}

export function applyPrice(record: DevududModel, { flags, ...price }: DevududPrice): void {
  assignTo(record, price);
  copyYesFlags(record, flags);
}

export function applySavedQuote(
  record: DevududModel,
  savedQuote: SavedDevudud,
  sellerService: SellerService,
): void {
  applySavedQuoteParts(DEVUDUD, record, savedQuote, sellerService);
  // The saved quote may have only the number of travellers.
  if (record.travellerDetails.length) return;
  const { noOfTraveller: length = 1 } = record.product;
  record.travellerDetails = Array.from({ length }, newTraveller);
}
