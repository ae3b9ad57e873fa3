import { differenceInCalendarDays } from 'date-fns';
import { formatLabelForSentence } from '../../common/fields/control-state';
import { formatDate, parseDate } from '../../common/fields/dates';
import { formatRupeesShort } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { toLabelledPeople } from '../../common/people/relations';
import { toCustomer } from '../../common/product/describe';
import { isPaid } from '../../common/product/paid';
import { Nominee } from '../../common/product/product-nominees';
import { getPersonName } from '../../common/record-people/people';
import {
  createNomineeFact,
  createPolicyPeriodFact,
  createProposerFacts,
  formatAddress,
  getNomineeText,
  joinTexts,
} from '../../common/summary/facts';
import { AccidentInsured, AccidentRecord } from './accident.model';
import { formatOccupation } from './sums';

/**
 * Returns the sum insured as text, for example "₹5 lakh for each person". Lists the people's sums if they differ,
 * because the insurer may set a lower one for a child. Until all of these sums are known, returns the requested sum.
 */
export function describeSumsInsured(
  { insuredDetails, product }: AccidentRecord,
  nameField: 'name' | 'label' = 'name',
): string {
  const sums = insuredDetails.map((insured) => insured.sumInsured ?? 0);
  const hasAllSums = sums.every(Boolean);
  const firstOrRequestedSum = hasAllSums ? sums[0] : product.sumInsured;
  if (!firstOrRequestedSum) return '';
  if (!hasAllSums || sums.length === 1) return formatRupeesShort(firstOrRequestedSum);
  if (sums.every((personSum) => personSum === firstOrRequestedSum))
    return `${formatRupeesShort(firstOrRequestedSum)} for each person`;
  const sumTexts = sums.map((personSum) => formatRupeesShort(personSum).replace(' ', '\u00A0'));
  return joinTexts(
    toLabelledPeople(insuredDetails).map(
      (person, index) => `${person[nameField]}\u00A0${sumTexts[index]}`,
    ),
  );
}

export function getCoverFacts(record: AccidentRecord): Fact[] {
  const { existingInsurerData = [] } = record;
  return [
    ['Sum insured', describeSumsInsured(record, 'label')], // "Son" instead of the name, because a corrected name must not look like a change of the cover
    createPolicyTermFact(record),
    [
      'Switching from',
      joinTexts(existingInsurerData.map((existingInsurer) => existingInsurer.insurerName)),
      'detail',
    ],
  ];
}

/** Returns the policy's start date, or today if that date has passed, because an unpaid policy can't have started. */
export function getStartDateNotInPast({ price }: Pick<AccidentRecord, 'price'>): string {
  const { startDate = '' } = price ?? {};
  const isPast = differenceInCalendarDays(parseDate(startDate), new Date()) < 0;
  return isPast ? formatDate(new Date()) : startDate;
}

/**
 * Returns the policy term. If the start date of an unpaid policy has passed, today is shown instead. `agreed` has the
 * original dates, so that the customer's consent stays valid.
 */
function createPolicyTermFact(record: AccidentRecord): Fact {
  const { expiryDate, startDate = '' } = record.price ?? {};
  const shownStartDate = getStartDateNotInPast(record);
  const [label, agreed] = createPolicyPeriodFact(startDate, expiryDate);
  if (shownStartDate === startDate || isPaid(record)) return [label, agreed];
  const [, shownText] = createPolicyPeriodFact(shownStartDate, expiryDate);
  return [label, shownText, { agreed }];
}

export function getInsuredPeopleFacts({ insuredDetails }: AccidentRecord): Fact[] {
  return toLabelledPeople(insuredDetails).map(({ label }, index) => {
    const { dateOfBirth, firstName, gender, lastName, occupation, ...nomineeFields } =
      insuredDetails[index];
    const nominee = getNomineeDetails(nomineeFields);
    const details = [
      getPersonName({ firstName, lastName }),
      dateOfBirth,
      firstName && gender?.toLowerCase(), // saved quotes may omit the gender
      occupation && formatLabelForSentence(formatOccupation(occupation)),
      nominee.firstName && `nominee: ${getNomineeText(nominee)}`,
    ];
    return createNomineeFact(nominee, label, joinTexts(details) || 'Not entered yet');
  });
}

export function getNomineeDetails(insured: Partial<AccidentInsured>): Nominee {
  return {
    firstName: insured.nomineeFirstName,
    lastName: insured.nomineeLastName,
    dateOfBirth: insured.nomineeDateOfBirth,
    relation: insured.nomineeRelationship,
  };
}

export function getProposerSummaryFacts({ proposerDetails: proposer }: AccidentRecord): Fact[] {
  const { aadharNumber, address1, address2, address3, address4, city, pinCode } = proposer;
  if (!address1) return [];
  const facts = createProposerFacts(toCustomer(proposer), {
    aadhaar: aadharNumber,
    address: formatAddress([address1, address2, address3, address4], city, pinCode),
  });
  return [
    ...facts,
    ['GST number', proposer.gstNumber ?? ''],
    ['Form 60', proposer.form60 === 'Yes' ? 'Signed because there is no PAN' : ''],
  ];
}
