import { ExistingInsurerData } from '../../../common/common.model';
import { rupees, rupeesInWords } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { peopleOf } from '../../../common/people/relations';
import { illnessesInFull } from '../../../common/summary/answers';
import { addressOf, joined, nameOf, proposerFacts } from '../../../common/summary/facts';
import { SummarySection } from '../../../common/summary/summary-settings';
import { declaredAnswers, DEVAZU_HEALTH } from '../devazu-questions';
import { coversIn, DEVAZU, DevazuPolicyModel, secondPolicy } from '../devazu.model';

export function sectionsOf(record: DevazuPolicyModel): SummarySection[] {
  const people = DEVAZU_HEALTH.people(record);
  return [
    { heading: 'Cover', screen: 'devazu-premium', facts: coverFacts(record) },
    {
      heading: 'People',
      screen: 'insurer-details',
      also: [{ label: 'Add or remove', screen: 'devazu-premium-form' }],
      facts: peopleFacts(record),
    },
    {
      heading: 'Health and habits',
      screen: 'medical-questions',
      facts: illnessesInFull(people),
      answers: record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails)
        ? declaredAnswers(record)
        : undefined,
    },
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

function coverFacts(record: DevazuPolicyModel): Fact[] {
  const { calculatePremiumData: data, insuredDetailsData, existingInsurerData } = record;
  const { planType, sumInsured, policyStartDate, policyExpiryDate } = data;
  const ties = insuredDetailsData[0]?.otherInsurancePolicyDetails ?? [];
  return [
    ['Plan', planType],
    ['Sum insured', sumInsured ? rupeesInWords(sumInsured) : ''],
    ['Extra covers', coversIn(record).join(', ')],
    ['Second policy', secondPolicy(record)],
    ['Policy term', policyStartDate ? `${policyStartDate} to ${policyExpiryDate}` : ''],
    ['Payments', paymentsIn(record)],
    ['Moves from', existingInsurerData.map(previousPolicy).join('; ')],
    ['Other policy', joined(ties.map(({ policyNumber }) => policyNumber))],
    ['Employee', joined(ties.map(({ employeeNumber }) => employeeNumber))],
  ];
}

/** "12 a year of ₹1,580, ₹18,960 together" */
function paymentsIn(record: DevazuPolicyModel): string {
  const payments = Number(record.calculatePremiumData.installmentTerm);
  const each = DEVAZU.premium(record);
  return payments > 1
    ? `${payments} a year of ${rupees(each)}, ${rupees(each * payments)} together`
    : '';
}

function previousPolicy({
  insurerName,
  policyNumber,
  expiryDate,
  portingReason,
}: ExistingInsurerData) {
  return joined([
    insurerName,
    policyNumber,
    expiryDate && `until ${expiryDate}`,
    ...(portingReason ?? []),
  ]);
}

function peopleFacts({ insuredDetailsData: members }: DevazuPolicyModel): Fact[] {
  return peopleOf(members).map(({ id }, at) => {
    const { firstName, lastName, dateOfBirth, gender, heightInFeet, ...one } = members[at];
    const known = [
      nameOf(firstName, lastName),
      dateOfBirth,
      firstName && gender.toLowerCase(),
      one.occupation?.toLowerCase(),
      heightInFeet && `${heightInFeet} ft ${one.heightInInch || 0} in`,
      one.weight && `${one.weight} kg`,
    ];
    return [id, joined(known) || 'Still to be entered'];
  });
}

function whoBuys(record: DevazuPolicyModel): Fact[] {
  const proposer = record.proposerDetailsData;
  const { address1, address2, address3, address4, city, pinCode } = proposer;
  if (!address1) return [];
  const facts = proposerFacts(DEVAZU.customer(record), {
    aadhaar: proposer.proposerAadharNumber,
    address: addressOf([address1, address2, address3, address4], city, pinCode),
    nominee: nameOf(proposer.nomineeFirstName, proposer.nomineeLastName),
    relation: proposer.nomineeRelationship,
  });
  return [...facts, ['Form 60', proposer.form60 === 'Yes' ? 'Signed, in place of a PAN' : '']];
}
