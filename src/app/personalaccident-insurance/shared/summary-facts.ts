import { differenceInCalendarDays } from 'date-fns';
import { labelInSentence } from '../../common/fields/control-state';
import { formatDate, toDate } from '../../common/fields/dates';
import { rupeesInWords } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { labelPeople } from '../../common/people/relations';
import { asCustomer } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { Nominee } from '../../common/product/product-nominees';
import { nameOf } from '../../common/record-people/people';
import {
  addressOf,
  joinTexts,
  nomineeFact,
  nomineeInWords,
  proposerFacts,
  termFact,
} from '../../common/summary/facts';
import { AccidentInsured, AccidentRecord } from './accident.model';
import { occupationInWords } from './sums';

/**
 * What each person is insured for: the insurer may give a child less. As long as it hasn't told that of everybody, it
 * is the sum that was asked for. `nameField`: how people are called.
 */
export function sumsInWords(
  { insuredDetails, product }: AccidentRecord,
  nameField: 'name' | 'label' = 'name',
): string {
  const sums = insuredDetails.map((one) => one.sumInsured ?? 0);
  const hasAllSums = sums.every(Boolean);
  const sum = hasAllSums ? sums[0] : product.sumInsured;
  if (!sum) return '';
  if (!hasAllSums || sums.length === 1) return rupeesInWords(sum);
  if (sums.every((one) => one === sum)) return `${rupeesInWords(sum)} for each person`;
  const each = sums.map((one) => rupeesInWords(one).replace(' ', '\u00A0'));
  return joinTexts(
    labelPeople(insuredDetails).map((one, at) => `${one[nameField]}\u00A0${each[at]}`),
  );
}

export function coverFacts(record: AccidentRecord): Fact[] {
  const { existingInsurerData = [] } = record;
  return [
    ['Sum insured', sumsInWords(record, 'label')], // with names, a corrected one would change the cover, too
    termFactOf(record),
    ['Switching from', joinTexts(existingInsurerData.map((one) => one.insurerName)), 'detail'],
  ];
}

/** Unpaid, a policy can't have begun: then it begins today. */
export function policyStart({ price }: Pick<AccidentRecord, 'price'>): string {
  const { startDate = '' } = price ?? {};
  const isOver = differenceInCalendarDays(toDate(startDate), new Date()) < 0;
  return isOver ? formatDate(new Date()) : startDate;
}

/** Customers agree to the same on each day. */
function termFactOf(record: AccidentRecord): Fact {
  const { expiryDate, startDate = '' } = record.price ?? {};
  const start = policyStart(record);
  const [label, agreed] = termFact(startDate, expiryDate);
  if (start === startDate || isPaid(record)) return [label, agreed];
  const [, text] = termFact(start, expiryDate);
  return [label, text, { agreed }];
}

export function peopleFacts({ insuredDetails }: AccidentRecord): Fact[] {
  return labelPeople(insuredDetails).map(({ label }, at) => {
    const { dateOfBirth, firstName, gender, lastName, occupation, ...one } = insuredDetails[at];
    const nominee = nomineeDetails(one);
    const details = [
      nameOf({ firstName, lastName }),
      dateOfBirth,
      firstName && gender?.toLowerCase(), // not every saved quote has it
      occupation && labelInSentence(occupationInWords(occupation)),
      nominee.firstName && `nominee: ${nomineeInWords(nominee)}`,
    ];
    return nomineeFact(nominee, label, joinTexts(details) || 'Not entered yet');
  });
}

export function nomineeDetails(one: Partial<AccidentInsured>): Nominee {
  return {
    firstName: one.nomineeFirstName,
    lastName: one.nomineeLastName,
    dateOfBirth: one.nomineeDateOfBirth,
    relation: one.nomineeRelationship,
  };
}

export function proposerSummary({ proposerDetails: proposer }: AccidentRecord): Fact[] {
  const { aadharNumber, address1, address2, address3, address4, city, pinCode } = proposer;
  if (!address1) return [];
  const facts = proposerFacts(asCustomer(proposer), {
    aadhaar: aadharNumber,
    address: addressOf([address1, address2, address3, address4], city, pinCode),
  });
  return [
    ...facts,
    ['GST number', proposer.gstNumber ?? ''],
    ['Form 60', proposer.form60 === 'Yes' ? 'Signed because there is no PAN' : ''],
  ];
}
