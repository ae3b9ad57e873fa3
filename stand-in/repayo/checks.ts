/*
 * Decides whether a loan cover record can be priced and whether its proposal is complete.
 * `checkRecord` tests what the price needs, and `checkComplete` adds the manager, names, nominee,
 * health answers and proposer. The first insured person is taken as the borrower throughout.
 * `checkComplete` reads that person without a guard, so it relies on a record that has passed
 * `checkRecord`.
 */
import type { Repayo } from '../../src/app/repayo/repayo.model';
import { LISTS } from '../../src/environments/lists';
import { need, refuse, refuseAll } from '../core';
import { ageOf, readDate } from '../dates';
import { checkProposer, isPan } from '../quotes/customer';
import { Customer } from '../quotes/quote';
import { ROZUVU } from '../users';

/**
 * The order matters: `checkRecord` compares the joined names, so a missing, extra or moved row is
 * refused, and `checkManager` reads the first two rows by position.
 */
const BANK_ROWS = ['RM Name', 'RM Location', 'Account No'];

/** Whether the agent id belongs to the bank Rozuvu. Staff who sign in have ids with "PLM". */
export function isOfBank(agentId = ''): boolean {
  return agentId.startsWith('PLM') || agentId === ROZUVU;
}

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: Repayo): void {
  need(record, 'product', 'insuredDetails', 'proposerDetails', 'authenticationDetails');
  const { authenticationDetails, bankinfo, insuredDetails, product } = record;
  const [borrower] = insuredDetails;
  const birth = readDate(borrower?.dateOfBirth);
  const { occupation = '', occupationDesc } = borrower ?? {};
  const rows = bankinfo?.bankDetails?.map(({ propertyName }) => propertyName) ?? [];
  // The range of the sum is written as a negated "within" test so that text which isn't a number
  // is refused too, since NaN fails both comparisons.
  refuseAll({
    relationshipWithProposer: [
      borrower?.relationshipWithProposer !== 'Self',
      'The borrower must be insured',
    ],
    sumInsured: [
      !(Number(product.sumInsured) >= 5000 && Number(product.sumInsured) <= 500000),
      'The sum insured must lie between 5,000 and 5 lakh',
    ],
    dateOfBirth: [
      !birth || ageOf(birth) < 18 || isPast(birth, 71),
      'The borrower must be 18 to 71 years old',
    ],
    occupation: [!LISTS.EMI_OccupationList.includes(occupation), 'The occupation is not known'],
    occupationDesc: [occupation === 'Other' && !occupationDesc, 'Tell what the borrower does'],
    bankinfo: [
      isOfBank(authenticationDetails.agentId) && String(rows) !== String(BANK_ROWS),
      "The bank's rows are missing",
    ],
  });
}

/** Whether the person turned this age before today. */
function isPast(birth: Date, years: number): boolean {
  // On the birthday itself the result is still false. A borrower born on 10 May 1950 passes the
  // limit of 71 on 10 May 2021 and fails from 11 May. A birthday on 29 February moves to 1 March
  // in a year without that day.
  const birthday = new Date(birth.getFullYear() + years, birth.getMonth(), birth.getDate());
  return birthday < new Date(new Date().setHours(0, 0, 0, 0));
}

/**
 * Throws a `Refusal` if the relationship manager is missing in a policy that the bank Rozuvu sells.
 */
export function checkManager({ bankinfo }: Repayo): void {
  // Without bank rows `name` is undefined and nothing is refused, so sales by other agents pass.
  const [name, place] = bankinfo?.bankDetails ?? [];
  refuse({
    'The relationship manager is missing': name && !(name.propertyValue && place?.propertyValue),
  });
}

export function checkComplete(record: Repayo): void {
  checkManager(record);
  const [borrower] = record.insuredDetails;
  const { firstName, gender, lastName, nomineeFirstName, nomineeRelationship } = borrower;
  const { dateOfBirth, panNumber, ...proposer } = record.proposerDetails;
  // The health check counts the answers given, whatever they are. Illnesses have to be named only
  // if one answer is "Yes", and a PAN is tested here only if there is one.
  refuse({
    "The borrower's name or gender is missing": !firstName || !lastName || !gender,
    'The nominee is missing': !nomineeFirstName || !nomineeRelationship,
    'The health questions are not answered': Object.keys(borrower.medicalDetails ?? {}).length < 4,
    'The illnesses are missing': isIll(record) && !illnessesOf(record).length,
    'The proposer is not the borrower':
      proposer.firstName !== firstName || dateOfBirth !== borrower.dateOfBirth,
    'The PAN is not valid': panNumber && !isPan(panNumber),
  });
  checkProposer(customerOf(record));
}

export function isIll({ insuredDetails: [{ medicalDetails }] }: Repayo): boolean {
  return Object.values(medicalDetails ?? {}).includes('Yes');
}

/**
 * Rows without a name are dropped, so a blank row in the form doesn't count as an illness. The
 * price uses this list to choose between a doctor and an underwriter.
 */
export function illnessesOf({ insuredDetails: [{ addtionalMedicalInfo }] }: Repayo) {
  const illnesses = addtionalMedicalInfo?.additionMedicalQuestionInfo ?? [];
  return illnesses.filter((one) => one.nameOfIllness);
}

/**
 * Gender and nominee are taken from the borrower and replace fields of the same name in the
 * proposer's details.
 */
export function customerOf({ insuredDetails, proposerDetails }: Repayo): Customer {
  const [{ gender, nomineeFirstName }] = insuredDetails;
  return { ...proposerDetails, gender, nomineeFirstName };
}
