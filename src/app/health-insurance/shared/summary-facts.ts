import { ExistingInsurerData } from '../../common/common.model';
import { labelInSentence } from '../../common/fields/control-state';
import { rupees, rupeesInWords } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { labelPeople } from '../../common/people/relations';
import { asCustomer } from '../../common/product/describe';
import { Insured } from '../../common/proposal/insured.rules';
import { nameOf } from '../../common/record-people/people';
import { addressOf, joinTexts, proposerFacts } from '../../common/summary/facts';
import { RecordWithCover, sumInsuredScope } from './cover-type';
import { chosenPrice, overlapWarning } from './health-price';
import { HealthPolicyRecord } from './health.model';

export function peopleFacts({
  insuredDetailsData: members,
}: {
  insuredDetailsData: readonly Insured[];
}): Fact[] {
  return labelPeople(members).map(({ label }, at) => {
    const { firstName, lastName, dateOfBirth, gender, ...one } = members[at];
    const details = [
      nameOf({ firstName, lastName }),
      dateOfBirth,
      firstName && gender.toLowerCase(),
      one.occupation?.toLowerCase(),
      heightInWords(one),
      one.weight && `${one.weight}\u00a0kg`,
    ];
    return [label, joinTexts(details) || 'Not entered yet'];
  });
}

/** "5 ft 9 in", also for somebody of whom only the centimetres are known. */
function heightInWords({ height = 0, heightInFeet: feet, heightInInch = 0 }: Partial<Insured>) {
  const inches = feet ? feet * 12 + heightInInch : Math.round(height / 2.54);
  return inches && `${Math.floor(inches / 12)}\u00a0ft\u00a0${inches % 12}\u00a0in`;
}

export function proposerSummary({
  proposerDetailsData: proposer,
}: Pick<HealthPolicyRecord, 'proposerDetailsData'>): Fact[] {
  const { address1, address2, address3, address4, city, pinCode } = proposer;
  if (!address1) return [];
  const facts = proposerFacts(asCustomer(proposer), {
    aadhaar: proposer.proposerAadharNumber,
    address: addressOf([address1, address2, address3, address4], city, pinCode),
    nominee: {
      firstName: proposer.nomineeFirstName,
      lastName: proposer.nomineeLastName,
      dateOfBirth: proposer.nomineeDateOfBirth,
      relation: proposer.nomineeRelationship,
    },
  });
  return [...facts, ['Form 60', proposer.form60 === 'Yes' ? 'Signed because there is no PAN' : '']];
}

/** What is paid, and when. */
export function coverFacts(record: RecordWithCover, extraCovers: readonly string[]): Fact[] {
  const { deductibleAmount, planType, policyExpiryDate, policyStartDate, sumInsured } =
    record.calculatePremiumData;
  return [
    ['Plan', planType],
    [
      'Sum insured',
      sumInsured
        ? joinTexts([rupeesInWords(sumInsured), labelInSentence(sumInsuredScope(record))], ' ')
        : '',
    ],
    ['Deductible', deductibleAmount ? rupeesInWords(deductibleAmount) : ''],
    ['Extra covers', joinTexts(extraCovers)],
    ['Policy term', joinTexts([policyStartDate, policyExpiryDate], ' to ')],
  ];
}

/** How it is paid, and what the customer has or had besides. */
export function policyFacts(record: HealthPolicyRecord): Fact[] {
  const { calculatePremiumData, existingInsurerData, insuredDetailsData } = record;
  const [first] = insuredDetailsData;
  const otherPolicies = first?.otherInsurancePolicyDetails ?? [];
  // From which one, a saved quote may keep to itself.
  const isMoving = first?.isInsuredOptingForPortability === 'Yes';
  return [
    [
      'Payments',
      paymentsInWords(calculatePremiumData.installmentTerm, chosenPrice(record)?.finalPremium),
    ],
    [
      'Switching from',
      previousPoliciesInWords(existingInsurerData) || (isMoving ? 'Another insurer' : ''),
    ],
    ['Start', overlapWarning(record)],
    ['Other policy', joinTexts(otherPolicies.map(({ policyNumber }) => policyNumber))],
    ['Employee', joinTexts(otherPolicies.map(({ employeeNumber }) => employeeNumber))],
  ];
}

/** "12 a year, ₹1,580 each (₹18,960 a year)" */
export function paymentsInWords(inYear: number | string | undefined, each = 0): string {
  const payments = Number(inYear);
  return payments > 1
    ? `${payments} a year, ${rupees(each)} each (${rupees(each * payments)} a year)`
    : '';
}

export function previousPoliciesInWords(policies: readonly ExistingInsurerData[] = []): string {
  return policies.map(policyInWords).join('; ');
}

function policyInWords({
  insurerName,
  policyNumber,
  expiryDate,
  portingReason,
}: ExistingInsurerData) {
  return joinTexts([
    insurerName,
    policyNumber,
    expiryDate && `until ${expiryDate}`,
    ...(portingReason ?? []),
  ]);
}
