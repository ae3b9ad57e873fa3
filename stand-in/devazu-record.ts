/*
 * Holds the rules for a Devazu health insurance record, at two levels. `checkRecord` throws a
 * `Refusal` at the first fault that rules out a price, while `DEVAZU.missing` returns a message,
 * or an empty string once the proposal is complete. A record can therefore be priced while names,
 * measures and the address are still absent. `referral` looks only at the illnesses and decides
 * whether an underwriter is needed. `DEVAZU.missing` reads the first insured member without
 * testing for one, so `insuredDetailsData` must not be empty there.
 */
import { Json, need, Refusal } from './core';
import { ageOf, readDate } from './dates';
import { homeState, isChild, isOn, isTooOld, TOP_UP_SUMS } from './devazu-price';
import { CITIES, zoneOf } from './places';
import { Product, YesNo } from './store';
import { AuthenticationBlock } from './users';

interface Insured {
  relationshipWithProposer: string;
  firstName?: string;
  lastName?: string;
  dateOfBirth?: string;
  gender?: string;
  height?: number;
  weight?: string | number;
  bmi?: string;
  isHealthNWellnessBenefitCoverageSelected?: string;
  isInsuredOptingForPortability?: string;
  medicalDetails?: Json;
  lifestyleDetails?: { smoking?: string };
  additionMedicalDetails?: { nameOfIllness?: string }[] | null;
}

interface Proposer {
  firstName?: string;
  lastName?: string;
  dateOfBirth?: string;
  gender?: string;
  mobileNumber?: string;
  emailId?: string;
  address1?: string;
  city?: string;
  state?: string;
  pinCode?: string;
  nomineeFirstName?: string;
  panNumber?: string;
  form60?: YesNo;
  uploadForm?: string;
}

/** The part of the app's record that decides on prices and refusals; all else is kept as it is. */
export interface DevazuRecord {
  quoteId: string;
  isVTUOpted: YesNo;
  isdirectCustomer: YesNo;
  userType?: string;
  authenticationData?: AuthenticationBlock;
  calculatePremiumData: {
    planType: string;
    sumInsured: string | number;
    elderMemberDob: string;
    city: string;
    periodOfInsurance?: string;
    installmentTerm: string;
    noOfPersons: number;
    noOfAdults: number;
    noOfChilds: number;
    voluntaryCoPaymentPercentage: number;
    vtuSumInsured?: string | number;
    hospitalCashbenefitOpted?: string;
    opttopupOpted?: string;
    internationalTreatmentOpted?: string;
    consumableItemsCoverageOpted?: string;
    isVoluntaryCoPaymentSelected?: string;
    supremePlusCoverSelected?: string;
    elitePlusCoverSelected?: string;
  };
  existingInsurerData?: { insurerName?: string }[];
  insuredDetailsData: Insured[];
  proposerDetailsData: Proposer;
}

export const DEVAZU: Product<DevazuRecord> = {
  name: 'Devazu',
  letters: 'DVZ',
  customer: ({ proposerDetailsData: proposer, insuredDetailsData, calculatePremiumData }) => {
    // Both names come from one person: the proposer if a first name is given there, otherwise the
    // first insured member.
    const { firstName = '', lastName = '' } = proposer.firstName ? proposer : insuredDetailsData[0];
    return {
      firstName,
      lastName,
      birthDate: proposer.dateOfBirth ?? '',
      mobile: proposer.mobileNumber ?? '',
      email: proposer.emailId ?? '',
      pan: proposer.panNumber ?? '',
      city: proposer.city ?? calculatePremiumData.city,
    };
  },
  // An empty string means nothing is missing, so the proposer is looked at only after the insured
  // members pass.
  missing: (record) => missingInsured(record) || missingProposer(record.proposerDetailsData),
  zone: (record) => zoneOf(homeState(record)),
};

/** Refuses what no price can be given for. */
export function checkRecord(record: DevazuRecord): void {
  need(record, 'calculatePremiumData', 'insuredDetailsData', 'proposerDetailsData');
  need(record, 'isVTUOpted', 'isdirectCustomer');
  checkCover(record);
  checkFamily(record);
  checkContacts(record.proposerDetailsData);
}

function checkCover(record: DevazuRecord): void {
  const data = need(
    record.calculatePremiumData,
    'planType',
    'sumInsured',
    'elderMemberDob',
    'city',
  );
  const { sumInsured, installmentTerm, periodOfInsurance, voluntaryCoPaymentPercentage } = data;
  if (!['Classic', 'Supreme', 'Elite'].includes(data.planType)) throw new Refusal('Unknown plan');
  const sum = Number(sumInsured);
  // Unreadable text becomes NaN, fails the comparisons and is refused through the negation.
  // 1025000 is within the range but leaves 25000 when divided by 50000, so it is refused as well.
  if (!(sum >= 300000 && sum <= 10000000 && sum % 50000 === 0)) {
    throw new Refusal('The sum insured must lie between 3 lakh and 1 crore');
  }
  if (!CITIES.includes(data.city)) throw new Refusal('Unknown city');
  // Compared as text, so 4 and '4' both pass; a missing value turns into 'undefined' and is
  // refused.
  if (!['1', '2', '4', '12'].includes(String(installmentTerm))) {
    throw new Refusal('The premium can be paid in 1, 2, 4 or 12 instalments a year');
  }
  // A missing period counts as one year, as it does in `price`.
  if (!['1', '2', '3'].includes(String(periodOfInsurance ?? '1'))) {
    throw new Refusal('The policy can run for 1, 2 or 3 years');
  }
  const coPaid = isOn(data.isVoluntaryCoPaymentSelected);
  if (coPaid && !(voluntaryCoPaymentPercentage > 0 && voluntaryCoPaymentPercentage <= 50)) {
    throw new Refusal('Choose the share of the co-payment');
  }
}

function checkFamily(record: DevazuRecord): void {
  const { elderMemberDob, noOfPersons, noOfAdults, noOfChilds } = record.calculatePremiumData;
  const members = record.insuredDetailsData;
  const children = members.filter(isChild).length;
  const counted = [noOfPersons, noOfAdults, noOfChilds].map(Number);
  // As text, all three counts are compared at once: two adults and a child give '3,2,1' on both
  // sides. A missing count becomes NaN and matches nothing.
  if (String(counted) !== String([members.length, members.length - children, children])) {
    throw new Refusal('The number of persons does not match the insured members');
  }
  // Without members both sides are 0, so an empty family is refused here at the latest.
  if (members.length === children || children > 4) {
    throw new Refusal('A policy covers at least one adult and at most four children');
  }

  const eldest = readDate(elderMemberDob);
  if (!eldest || ageOf(eldest) < 18) throw new Refusal('The eldest member must be 18 or older');
  if (isTooOld(ageOf(eldest))) {
    throw new Refusal('Devazu covers families whose eldest member is at most 75', 'E-0610');
  }
  // Names and dates may still be missing at this stage, so the comparison waits until every member
  // has both. The earliest birth has the smallest time. One unreadable date becomes NaN, which
  // makes the minimum NaN and leads to a refusal.
  if (members.every(({ firstName, dateOfBirth }) => firstName && dateOfBirth)) {
    const births = members.map(({ dateOfBirth }) => readDate(dateOfBirth)?.getTime() ?? NaN);
    if (Math.min(...births) !== eldest.getTime()) {
      throw new Refusal('The birth date of the eldest member does not match the insured members');
    }
  }
  // A `bmi` not yet given becomes NaN or 0 and passes.
  if (members.some(({ bmi }) => Number(bmi) > 45)) {
    throw new Refusal('Premium calculation failed', 'E-001');
  }

  if (record.isVTUOpted === 'Yes') checkTopUp(record, ageOf(eldest));
}

const CLOSE_FAMILY = ['Self', 'Spouse', 'Son', 'Daughter', 'Father', 'Mother'];

function checkTopUp({ calculatePremiumData: data, insuredDetailsData }: DevazuRecord, age: number) {
  // The ending is cut off first: 'Mother in Law' counts as 'Mother', while 'Brother in Law'
  // becomes 'Brother', which is not on the list.
  const close = insuredDetailsData.every(({ relationshipWithProposer: relation }) =>
    CLOSE_FAMILY.includes(relation.replace(/ in Law$/, '')),
  );
  if (!close) throw new Refusal('The top-up is sold to close families only', 'E-0610');
  if (age > 65) throw new Refusal('The top-up is sold up to the age of 65', 'E-0610');
  if (String(data.installmentTerm) !== '1') {
    throw new Refusal('The top-up cannot be paid in instalments', 'E-0610');
  }
  if (data.vtuSumInsured && !TOP_UP_SUMS.includes(Number(data.vtuSumInsured))) {
    throw new Refusal('Unknown sum insured of the top-up');
  }
}

/**
 * Empty contacts pass, since a price needs none; `missingProposer` asks for them before the
 * proposal is saved.
 */
function checkContacts({ mobileNumber, emailId }: Proposer): void {
  if (mobileNumber && !/^\d{10}$/.test(mobileNumber)) {
    throw new Refusal('The mobile number must have 10 digits');
  }
  if (emailId && !/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(emailId)) {
    throw new Refusal('The e-mail address is not valid');
  }
}

function missingInsured({ insuredDetailsData, existingInsurerData }: DevazuRecord): string {
  const moves = insuredDetailsData[0].isInsuredOptingForPortability === 'Yes';
  if (moves && !existingInsurerData?.[0]?.insurerName) return 'The previous insurer is missing';
  const unfinished = insuredDetailsData.find(
    (one) => !(one.firstName && one.lastName && readDate(one.dateOfBirth) && one.gender),
  );
  // This message names the relationship because the first name may be the missing part. The later
  // messages can use the first name, as it has been checked by then.
  if (unfinished) {
    return `Name, birth date and gender are missing: ${unfinished.relationshipWithProposer}`;
  }
  // Height 0 counts as missing, and so does a weight that is no number or below 1.
  const unmeasured = insuredDetailsData.find((one) => !(one.height && Number(one.weight) >= 1));
  if (unmeasured) return `Height and weight are missing: ${unmeasured.firstName}`;
  const unasked = insuredDetailsData.find((one) => !one.medicalDetails || !one.lifestyleDetails);
  return unasked ? `The health questions are not answered: ${unasked.firstName}` : '';
}

function missingProposer(proposer: Proposer): string {
  const { firstName, dateOfBirth, gender, mobileNumber, emailId } = proposer;
  const birth = readDate(dateOfBirth);
  if (!firstName || !gender || !birth) {
    return "The proposer's name, birth date or gender is missing";
  }
  if (ageOf(birth) < 18) return 'The proposer must be 18 or older';
  if (!mobileNumber || !emailId) return "The proposer's mobile number or e-mail address is missing";
  if (!proposer.address1 || !proposer.city || !proposer.state) return 'The address is incomplete';
  if (!/^\d{6}$/.test(String(proposer.pinCode))) return 'The PIN code must have 6 digits';
  if (!proposer.nomineeFirstName) return 'The nominee is missing';
  // A given PAN settles the matter: a wrong one is reported even if a Form 60 was uploaded.
  if (proposer.panNumber) {
    return /^[A-Z]{5}\d{4}[A-Z]$/.test(proposer.panNumber) ? '' : 'The PAN is not valid';
  }
  return proposer.form60 === 'Yes' && proposer.uploadForm ? '' : 'Give a PAN or a signed Form 60';
}

/** A serious illness goes to an underwriter. */
export function referral({ insuredDetailsData }: DevazuRecord): string {
  // A missing list counts as empty, and an illness without a name as not serious. The pattern
  // ignores case and matches inside words, so 'Heart disease' gives 'Referred'.
  const illnesses = insuredDetailsData.flatMap((one) => one.additionMedicalDetails ?? []);
  const serious = illnesses.some((one) =>
    /cancer|heart|kidney|stroke/i.test(one.nameOfIllness ?? ''),
  );
  return serious ? 'Referred' : 'STP';
}
