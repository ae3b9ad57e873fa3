import { assignTo } from '../../common/assign-to';
import { raiseFlags } from '../../common/backend/quote-flags';
import { YesNo } from '../../common/common.model';
import { identityOf, namesToSend } from '../../common/people/identity';
import { MemberEntries } from '../../common/people/members.form';
import { syncPersonCopies } from '../../common/people/person-copies';
import { isMinor } from '../../common/people/relations';
import { lastNameIn } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { isSelf, nameOf } from '../../common/record-people/people';
import { isEntryMissing } from '../../common/saved-quote/missing-entries';
import { takeSaved } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import {
  couldBeProposer,
  lacksTravellerDetails,
  RelationLists,
  Traveller,
  TravellerEntries,
  travellerToSend,
} from '../shared/travellers';
import { isTooLateToInsure, lastDayOfTrip, TripEntries } from '../shared/trip-dates';
import { DevududPrice, SavedDevudud } from './devudud-replies';
import {
  currentStudies,
  DevududModel,
  newTraveller,
  Proposer,
  TravellerDetail,
} from './devudud.model';
import { DEVUDUD } from './devudud.product';
import { findTravellingProposer, IDENTITY_FIELDS, proposerBirthDate } from './people';
import { purposeOf, sumsInPlan, TripName, TRIPS } from './trips';

export interface TripFormEntries {
  trip: TripName;
  plan: string;
  countries: string;
  /** In days */
  longest: string;
  purpose: string;
  dates: TripEntries;
  /** `known`: which one of the people before, or -1. */
  people: (MemberEntries & { known: number })[];
  proposerTravels: string;
  /** Who buys the policy and stays at home. Whoever travels is told of with the travellers. */
  buyer: Record<'firstName' | 'lastName' | 'dateOfBirth', string>;
  contact: { mobileNumber: string; emailId: string };
  place: { city: string; state: string };
}

/**
 * `recordBefore`: the record when the form opened. The entries refer to its people, and whoever stays keeps what is
 * known about them. Its sum stays, too, where the same plan has it, or another one among the `sums` offered first.
 */
export function enterTrip(
  record: DevududModel,
  {
    trip,
    plan,
    countries,
    longest,
    purpose,
    dates,
    people,
    proposerTravels,
    buyer,
    contact,
    place,
  }: TripFormEntries,
  recordBefore: DevududModel,
  sums = sumsInPlan({ planName: trip, planType: plan }),
): void {
  const { product } = record;
  const { product: productBefore, travellerDetails: peopleBefore } = recordBefore;
  const isAsia = trip === 'Asia';
  const offered =
    plan === productBefore.planType ? sumsInPlan({ planName: trip, planType: plan }) : sums;
  if (product.planName !== trip) record.quoteId = '';
  assignTo(product, {
    planName: trip,
    planType: plan,
    countryGroup: isAsia ? 'Asia' : countries,
    maximumDurationPerTrip: Number(longest),
    travelPurpose: purposeOf(trip, purpose),
    travelStartDate: dates.start,
    travelEndDate: lastDayOfTrip(dates, TRIPS[trip].endRule),
    noOfTraveller: people.length,
    sumInsured: offered.find((sum) => sum === productBefore.sumInsured) ?? sums[0],
  });
  record.travellerDetails = people.map(({ dateOfBirth, known }) => {
    const { countryGroup } = newTraveller();
    return {
      ...structuredClone(peopleBefore[known] ?? newTraveller()),
      dateofBirth: dateOfBirth,
      countryGroup: isAsia ? countryGroup : countries,
    };
  });
  assignSelf(record, proposerTravels === 'Yes', recordBefore.proposer);
  if (proposerTravels === 'No') {
    const { dateOfBirth: dateofBirth, ...names } = buyer;
    assignTo(record.proposer, names.firstName ? namesToSend(names) : names, { dateofBirth });
    const formerSelf = people
      .map(({ known }) => peopleBefore[known])
      .find((one) => one && isSelf(one));
    if (formerSelf) clearTravellerDetails(record.proposer, formerSelf, recordBefore.proposer);
  }
  assignTo(record.proposer, place, { mobileNumber: contact.mobileNumber, email: contact.emailId });
}

/** Who buys in place of somebody who still travels is another one. The same name may yet be taken off the trip. */
function clearTravellerDetails(
  proposer: Proposer,
  traveller: TravellerDetail,
  proposerBefore: Proposer,
): void {
  if (nameOf(proposer) === nameOf(proposerBefore)) return;
  if (proposer.dateofBirth === traveller.dateofBirth) proposer.dateofBirth = '';
  assignTo(proposer, { gender: '', occupation: '' });
}

/** Whether the sum is one of several, and nobody has chosen it. */
export function needsSumChoice(
  { product }: DevududModel,
  recordBefore: DevududModel,
  sums: readonly number[],
): boolean {
  return sums.length > 1 && product.sumInsured !== recordBefore.product.sumInsured;
}

/**
 * The proposer is whoever was so before, or else one of those of whom no relation is known: mostly the first
 * adult. Of a proposer who joins the trip, all is known already.
 */
function assignSelf(
  record: DevududModel,
  proposerTravels: boolean,
  proposerBefore: Proposer,
): void {
  const { proposer, travellerDetails: travellers } = record;
  const knownSelf = travellers.find(isSelf);
  // Nobody has told yet what they are to the new one.
  const clearRelations = () => travellers.forEach((one) => (one.relationshipWithProposer = ''));
  if (!proposerTravels) {
    if (knownSelf) clearRelations();
    return;
  }
  const unrelated = travellers.filter((one) => !one.relationshipWithProposer);
  const self =
    knownSelf ??
    unrelated.find((one) => one.dateofBirth === proposer.dateofBirth) ??
    unrelated.find(({ dateofBirth = '' }) => !isMinor(dateofBirth)) ??
    unrelated[0];
  if (!self) return;
  const isSamePerson = !!knownSelf || couldBeProposer(proposerBefore.dateofBirth, self.dateofBirth);
  if (!isSamePerson) clearRelations();
  self.relationshipWithProposer = 'Self';
  for (const field of SHARED_FIELDS) {
    if (isSamePerson) self[field] ||= proposer[field] ?? '';
    else proposer[field] = '';
  }
}

export function findSelf({ travellerDetails }: DevududModel): TravellerDetail | undefined {
  return travellerDetails.find(isSelf);
}

const SHARED_FIELDS = [
  'firstName',
  'lastName',
  'dateofBirth',
  'gender',
  'occupation',
] as const satisfies readonly (keyof Proposer & keyof TravellerDetail)[];

/** A proposer who travels, or sponsors a student, is one person. */
export function derive(record: DevududModel, before: DevududModel): void {
  const { length } = record.travellerDetails;
  if (length) record.product.noOfTraveller = length; // somebody else may have changed who travels
  const proposer = { now: record.proposer, before: before.proposer };
  const self = findSelf(record);
  if (self) syncPersonCopies(SHARED_FIELDS, { now: self, before: findSelf(before) }, proposer);
  // It is told together with an illness: who joins a trip is asked for both.
  record.proposer.passportNo = self?.passportNo ?? '';
  syncSponsor(record, before);
  copyStudentToSponsor(record);
}

/** Students who pay for themselves are told of twice. A minor can't. */
function copyStudentToSponsor(record: DevududModel): void {
  const [student] = record.travellerDetails;
  const { sponsors } = currentStudies(record);
  if (sponsors?.relationshiptoInsured !== 'Self') return;
  for (const field of IDENTITY_FIELDS) sponsors[field] = student[field];
  if (isMinor(student.dateofBirth)) sponsors.relationshiptoInsured = '';
}

/** Whoever buys, too, is one person as long as the name is the same. Another name that is typed there may be somebody else's. */
function syncSponsor(record: DevududModel, before: DevududModel): void {
  const [{ sponsors: now }, { sponsors: known }] = [currentStudies(record), currentStudies(before)];
  if (!now || !known?.firstName || now.relationshiptoInsured !== known.relationshiptoInsured)
    return;
  const [was, is] = [before, record].map(({ proposer }) => nameOf(proposer));
  if (is !== nameOf(known) || (was && was !== is)) return;
  syncPersonCopies(
    IDENTITY_FIELDS,
    { now, before: known },
    { now: record.proposer, before: before.proposer },
  );
}

export interface TravellerAbroad extends Traveller {
  occupation: string;
  passportNo: string;
  /** '' as long as nobody was asked. */
  isIll: YesNo | '';
}

export function travellersIn({ travellerDetails }: DevududModel): TravellerAbroad[] {
  return travellerDetails.map(({ nominee, ...one }) => ({
    ...identityOf({ ...one, dateOfBirth: one.dateofBirth }),
    relation: one.relationshipWithProposer,
    occupation: one.occupation,
    passportNo: one.passportNo,
    isIll:
      one.passportNo || one.anyPreExistingDisease === 'Yes'
        ? (one.anyPreExistingDisease ?? '')
        : '',
    nominee: {
      relation: nominee.relationShip,
      firstName: nominee.firstName ?? '',
      lastName: lastNameIn(nominee.lastName),
      dateOfBirth: nominee.dateOfBirth ?? '',
    },
  }));
}

export function enterTravellers(
  record: DevududModel,
  travellers: readonly (TravellerAbroad & TravellerEntries)[],
  lists: RelationLists,
): void {
  const wasProposerTravelling = !!findTravellingProposer(record);
  record.travellerDetails = travellers.map((entry, at) => {
    const one = travellerToSend(entry, lists);
    return {
      ...record.travellerDetails[at],
      relationshipWithProposer: one.relation,
      firstName: one.firstName,
      lastName: one.lastName,
      dateofBirth: one.dateOfBirth,
      gender: one.gender,
      occupation: one.occupation,
      passportNo: one.passportNo.toUpperCase(),
      anyPreExistingDisease: one.isIll || 'No',
      nominee: {
        relationShip: one.nominee.relation,
        firstName: one.nominee.firstName,
        lastName: one.nominee.lastName,
        dateOfBirth: one.nominee.dateOfBirth,
      },
    };
  });
  if (findSelf(record)) return;
  // Who buys in place of a traveller shares nothing with that one but the name, which is asked again.
  if (wasProposerTravelling)
    assignTo(record.proposer, { dateofBirth: '', gender: '', occupation: '' });
  else record.proposer.dateofBirth = proposerBirthDate(record);
}

/** What stands against these people as travellers of one quote. `proposerTravels`: as was answered. */
export function travellerProblems(
  { travellerDetails }: DevududModel,
  proposerTravels = '',
): string[] {
  const selves = travellerDetails.filter(isSelf);
  const passports = travellerDetails.map(({ passportNo }) => passportNo).filter(Boolean);
  return [
    proposerTravels === 'Yes' && !selves.length
      ? 'Add the proposer to the travellers, or answer “No”'
      : '',
    selves.length > 1 ? 'Only one traveller can be the proposer (“Self”)' : '',
    selves.some(({ dateofBirth = '' }) => isMinor(dateofBirth)) ? PROPOSER_TOO_YOUNG : '',
    new Set(passports).size < passports.length
      ? 'Two travellers have the same passport number'
      : '',
  ].filter(Boolean);
}

const PROPOSER_TOO_YOUNG =
  'The proposer must be at least 18 years old. If a traveller is younger, somebody else has to buy the policy';

/** The first screen that is not filled in; '' when the proposal is complete. `isChanged`: see `SaleRules`. */
export function missingScreen(record: DevududModel, isChanged = false): string {
  const { addressLine1, city, dateofBirth, email, firstName, gender, mobileNumber } =
    record.proposer;
  const isFinished = !!addressLine1 && !isChanged; // it is asked for last
  const travellers = travellersIn(record);
  const lacksSome = lacksTravellerDetails(travellers, isFinished, ({ passportNo }) => passportNo);
  if (!travellers.length || lacksSome) return 'wf-insured-details';
  if (record.product.planName === 'Student' && lacksStudentDetails(record, isFinished)) {
    return 'wf-student-details';
  }
  const details = [city, email, firstName, mobileNumber];
  if (!findSelf(record)) details.push(dateofBirth, gender); // of travellers, they are asked with the others
  const hasDetails = !details.some((one) => isEntryMissing(one, isFinished));
  return addressLine1 && hasDetails ? '' : 'wf-proposer-details';
}

/** Somebody may travel as a student only since the quote was finished: then nothing is known of the university, either. */
function lacksStudentDetails(record: DevududModel, isFinished: boolean): boolean {
  const { sponsors, university } = currentStudies(record);
  return isEntryMissing(sponsors?.relationshiptoInsured, isFinished && !!university?.name);
}

/** Nobody can buy cover for it any more. A year's cover would cost as much as a whole year. */
export function hasTripBegun(record: DevududModel): boolean {
  const { travelEndDate: end, travelStartDate: start } = record.product;
  return !isPaid(record) && isTooLateToInsure({ start, end });
}

export function takePrice(record: DevududModel, { flags, ...price }: DevududPrice): void {
  assignTo(record, price);
  raiseFlags(record, flags);
}

export function takeSavedQuote(
  record: DevududModel,
  quote: SavedDevudud,
  seller: SellerService,
): void {
  takeSaved(DEVUDUD, record, quote, seller);
  // Of those who travel, nothing may have been saved yet.
  if (record.travellerDetails.length) return;
  const { noOfTraveller: length = 1 } = record.product;
  record.travellerDetails = Array.from({ length }, newTraveller);
}
