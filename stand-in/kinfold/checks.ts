/*
 * Decides which Kinfold requests are refused, with stricter rules the further a customer gets.
 * `checkRecord` guards the calculation of a price, `checkPeople` the saving of the insured people,
 * and `checkComplete` the saving of the proposer. The last two share `checkMembers`. `customerOf`
 * turns the app's record into the common `Customer` format, which the checks of contact details
 * and tax papers read. The checks change nothing in the record; they either throw or return.
 */
import { isProposer } from '../../src/app/common/record-people/people';
import type { KinfoldModel } from '../../src/app/health-insurance/kinfold/kinfold.model';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { CITIES } from '../places';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import { checkMeasures } from '../quotes/health-checks';
import { isChild } from '../quotes/people';
import { Customer } from '../quotes/quote';
import { quoteOf } from '../quotes/store';
import { hasWellness } from './price';

const MEASURES = {
  heightInFeet: 'number',
  heightInInch: 'number',
  height: 'number',
  weightInKgs: 'number',
  bmi: 'number',
};

/** The app's record, with additional fields that only requests have. */
type Sent = KinfoldModel & {
  noOfMembers?: number;
  proposer: { isSelfInsured?: string };
  insurerDetails?: { isHealthNWellnessBenefitCoverageSelected: string }[];
  product: { isHealthNWellnessBenefitCoverageSelected?: string; isInstallmentSelected?: string };
};

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: Sent): void {
  // This has to come first, because the lines below read fields of these objects without testing
  // whether they exist.
  need(record, 'product', 'insuredDetails', 'proposer', 'auth');
  const { insurerDetails = [], insuredDetails: members, product, proposer } = record;
  need(product, 'city', 'sumInsured', 'periodOfInsurance', 'installmentTerm');
  const people = members.map((one) => one.insuredInformation);
  const children = people.filter(isChild).length;
  const covered = members.filter(hasWellness);
  // The app sends the choice of instalments twice, as a number and as "Yes" or "No". A term of 1
  // must come with "No", and 2, 4 or 12 with "Yes".
  const inParts = Number(product.installmentTerm) > 1 ? 'Yes' : 'No';
  // The `!` holds only after the first `refuse` below has turned away birth dates that can't be
  // read, so don't call this any earlier.
  const ageIn = (dateOfBirth: string) => ageOf(readDate(dateOfBirth)!);
  refuse({
    'The policy covers at least two people': people.length < 2,
    'The policy covers at most ten children': children > 10,
    'The name of an insured person is missing': people.some((one) => !one.firstName),
    'The birth date of an insured person is missing': people.some(
      (one) => !readDate(one.dateOfBirth),
    ),
    'The gender of an insured person is missing': people.some((one) => !one.gender),
  });
  // The conditions of a `refuse` call are all computed before it runs. Those that need ages are
  // therefore in a second call, which is reached only with readable birth dates. The wellness
  // choices are compared as joined texts, so their order counts: if only the first of two people
  // has the benefit, both lists must give "Yes,No". As there are at least two people, a missing
  // `insurerDetails` never matches. Negated comparisons such as `!(… >= 300000)` also refuse
  // values that aren't numbers.
  refuse({
    'An adult must be at least 18 years old': people.some(
      (one) => !isChild(one) && ageIn(one.dateOfBirth) < 18,
    ),
    'The wellness benefit is for two adults':
      covered.length > 2 || covered.some((one) => ageIn(one.insuredInformation.dateOfBirth) < 18),
    'People and policy disagree about the wellness benefit':
      product.isHealthNWellnessBenefitCoverageSelected !== (covered.length ? 'Yes' : 'No') ||
      String(insurerDetails.map((one) => one.isHealthNWellnessBenefitCoverageSelected)) !==
        String(people.map((one) => one.isHealthNWellnessBenefitCoverageSelected)),
    'The number of members does not match': record.noOfMembers !== people.length,
    'Proposer and people disagree about who is insured':
      proposer.isSelfInsured !== (people.some(isProposer) ? 'Yes' : 'No'),
    'Unknown city': !CITIES.includes(product.city),
    'Unknown sum insured': !(Number(product.sumInsured) >= 300000),
    'The policy can run for 1, 2 or 3 years': !['1', '2', '3'].includes(product.periodOfInsurance),
    'The premium can be paid in 1, 2, 4 or 12 instalments a year':
      ![1, 2, 4, 12].includes(Number(product.installmentTerm)) ||
      product.isInstallmentSelected !== inParts,
    'The mobile number must have 10 digits': !/^\d{10}$/.test(proposer.mobile ?? ''),
  });
  checkMeasures(people, MEASURES);
}

/**
 * Throws a `Refusal` if details of an insured person are missing, or if a birth date has changed
 * since the price was calculated.
 */
export function checkPeople(record: KinfoldModel): void {
  // Joins the dates in the order of the people, so adding, removing or reordering people with
  // different birth dates counts as a change too. Prices depend on ages, which is why the saved
  // quote and the request must agree.
  const births = ({ insuredDetails }: KinfoldModel) =>
    insuredDetails.map((one) => one.insuredInformation.dateOfBirth).join();
  const priced = quoteOf<KinfoldModel>(record.quoteId).record;
  refuse({ 'The price is for other birth dates': births(priced) !== births(record) });
  checkMembers(record);
}

/**
 * Throws a `Refusal` for the first person with missing details. Each person gets a `refuse` call
 * of their own, so the messages can name them.
 */
function checkMembers({ insuredDetails }: KinfoldModel): void {
  for (const {
    insuredInformation: one,
    lifeStyleInformation,
    medicalQuestions,
  } of insuredDetails) {
    // The weight test is negated so that a missing weight is refused as well: `undefined >= 1` is
    // false.
    refuse({
      [`Height or weight is missing: ${one.firstName}`]: !one.height || !(one.weightInKgs! >= 1),
      [`The last name is missing: ${one.firstName}`]: !one.lastName,
      [`The health questions are not answered: ${one.firstName}`]:
        !medicalQuestions?.medicalQuestionSix || !lifeStyleInformation?.isSmoking,
    });
  }
}

/**
 * Throws a `Refusal` if the record isn't ready for a proposal. The city has to match because the
 * price depends on it, through the zone and the taxes of its state.
 */
export function checkComplete(record: KinfoldModel): void {
  checkMembers(record);
  refuse({
    'The proposer must live in the city of the price':
      record.contactDetails.city !== record.product.city,
  });
  checkDetails(customerOf(record));
  checkTaxPapers(customerOf(record));
}

/**
 * Fills gaps from other parts of the record: without a first name in `proposerInfo`, both names
 * are those of the first insured person, and an empty mobile number or email address is replaced
 * by the one given for the quote. There must be at least one insured person.
 */
export function customerOf(record: KinfoldModel): Customer {
  const { contactDetails: home, generalDetails, insuredDetails, proposer } = record;
  const { firstName, lastName } = insuredDetails[0].insuredInformation;
  const { panNumber, ...info } = record.proposerInfo;
  return {
    ...(info.firstName ? info : { ...info, firstName, lastName }),
    panNumber: panNumber ?? '',
    mobileNumber: home.mobileNumber || proposer.mobile,
    emailId: home.emailId || proposer.email,
    address1: home.addressOne,
    city: home.city,
    state: home.state,
    pinCode: home.pincode,
    nomineeFirstName: generalDetails.nomineeFirstname,
  };
}
