import { rupeesInWords } from '../../../common/fields/money';
import { Fact } from '../../../common/look/facts.component';
import { illnessesTold } from '../../../common/medical/illness-facts';
import { peopleOf } from '../../../common/people/relations';
import { askedQuestions } from '../../../common/summary/answers';
import { addressOf, joined, nameOf, proposerFacts } from '../../../common/summary/facts';
import { SummarySection } from '../../../common/summary/summary-settings';
import { COVERS } from '../covers';
import { DEVAZU_HEALTH } from '../devazu-questions';
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';

export function sectionsOf(record: DevazuPolicyModel): SummarySection[] {
  const people = DEVAZU_HEALTH.people(record);
  return [
    { heading: 'Cover', screen: 'devazu-premium', facts: coverFacts(record) },
    { heading: 'People', screen: 'insurer-details', facts: peopleFacts(record) },
    {
      heading: 'Health and habits',
      screen: 'medical-questions',
      facts: illnessesTold(people),
      answers: record.insuredDetailsData.every(({ medicalDetails }) => medicalDetails)
        ? askedQuestions(DEVAZU_HEALTH.sections(record), people)
        : undefined,
    },
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

function coverFacts(record: DevazuPolicyModel): Fact[] {
  const data = record.calculatePremiumData;
  const { planType, sumInsured, policyStartDate, policyExpiryDate, vtuSumInsured } = data;
  const extras = COVERS.filter(({ isOn }) => isOn(record)).map(({ name }) => name);
  return [
    ['Plan', planType],
    ['Sum insured', sumInsured ? rupeesInWords(sumInsured) : ''],
    ['Policy term', policyStartDate ? `${policyStartDate} to ${policyExpiryDate}` : ''],
    ['Extra covers', extras.join(', ')],
    ['Top-up', record.isVTUOpted === 'Yes' && vtuSumInsured ? rupeesInWords(vtuSumInsured) : ''],
  ];
}

function peopleFacts({ insuredDetailsData: members }: DevazuPolicyModel): Fact[] {
  return peopleOf(members).map(({ id }, at) => {
    const { firstName, lastName, dateOfBirth } = members[at];
    return [id, joined([nameOf(firstName, lastName), dateOfBirth]) || 'Still to be entered'];
  });
}

function whoBuys(record: DevazuPolicyModel): Fact[] {
  const proposer = record.proposerDetailsData;
  const { address1, address2, address3, address4, city, pinCode } = proposer;
  if (!address1) return [];
  return proposerFacts(DEVAZU.customer(record), {
    aadhaar: proposer.proposerAadharNumber,
    address: addressOf([address1, address2, address3, address4], city, pinCode),
    nominee: nameOf(proposer.nomineeFirstName, proposer.nomineeLastName),
    relation: proposer.nomineeRelationship,
  });
}
