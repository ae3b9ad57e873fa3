import { maskEmail, maskTail } from '../../../common/fields/masks';
import { rupeesInWords } from '../../../common/fields/money';
import { illnessFacts } from '../../../common/medical/illness-facts';
import { Fact } from '../../../common/page/facts.component';
import { peopleOf } from '../../../common/proposal/insured.rules';
import { askedQuestions } from '../../../common/summary/answers';
import { SummarySection } from '../../../common/summary/summary-settings';
import { COVERS } from '../covers';
import { DEVAZU_QUESTIONS } from '../devazu-questions';
import { DevazuPolicyModel } from '../devazu.model';

/** What the customer should check, without what isn't known yet. */
export function sectionsOf(record: DevazuPolicyModel): SummarySection[] {
  const members = record.insuredDetailsData;
  const sections: SummarySection[] = [
    { heading: 'Cover', screen: 'devazu-premium', facts: coverFacts(record) },
    { heading: 'People', screen: 'insurer-details', facts: peopleFacts(record) },
    {
      heading: 'Health and habits',
      screen: 'medical-questions',
      facts: illnessFacts(members),
      answers: members[0]?.medicalDetails && askedQuestions(DEVAZU_QUESTIONS, record, members),
    },
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerFacts(record) },
  ];
  return sections
    .map((section) => ({ ...section, facts: section.facts.filter(([, text]) => text) }))
    .filter(({ facts, answers }) => facts.length || answers);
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
    return [id, joined([joined([firstName, lastName], ' '), dateOfBirth]) || 'Still to be entered'];
  });
}

function proposerFacts({ proposerDetailsData: proposer }: DevazuPolicyModel): Fact[] {
  if (!proposer.address1) return [];
  const { address1, address2, address3, address4, city, pinCode } = proposer;
  const nominee = joined([proposer.nomineeFirstName, proposer.nomineeLastName], ' ');
  return [
    ['Name', joined([proposer.firstName, proposer.lastName], ' ')],
    ['Mobile', maskTail(proposer.mobileNumber)],
    ['E-mail', maskEmail(proposer.emailId)],
    ['Aadhaar', maskTail(proposer.proposerAadharNumber)],
    ['Address', joined([address1, address2, address3, address4, joined([city, pinCode], ' ')])],
    ['Nominee', joined([nominee, proposer.nomineeRelationship?.toLowerCase()])],
  ];
}

function joined(parts: readonly (string | undefined)[], by = ', '): string {
  return parts.filter(Boolean).join(by);
}
