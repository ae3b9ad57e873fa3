import { environment } from '../../../../environments/environment';
import { childrenIn, membersOf } from '../../../common/people/family.rules';
import { genderOf } from '../../../common/people/relations';
import { PremiumFormEntries } from '../../../common/quote/premium-form.component';
import { isAgentOf } from '../../../common/session/partners';
import { onlyAdult } from '../../shared/health-people';
import { choosePlan } from '../devazu-premium/premium.rules';
import { dropTopUp, offersTopUp } from '../devazu-premium/top-up.rules';
import { DevazuPolicyModel, newDevazuInsured } from '../devazu.model';

export const RELATIONS = [
  'Self',
  'Spouse',
  'Son',
  'Daughter',
  'Father',
  'Mother',
  'Father in Law',
  'Mother in Law',
  'Brother',
  'Sister',
  'Brother in Law',
  'Sister in Law',
  'Uncle',
  'Aunt',
  'Grandfather',
  'Grandmother',
  'Granddaughter',
  'Grandson',
  'Nephew',
  'Nice',
  'Son-In-Law',
  'Daughter-In-Law',
];

const { ruvivo, ostrel, pointOfSale } = environment.agentMarks;
/** Both banks sell under the same campaign. */
const BANK_QUOTE = { userType: 'ruvivoUser', campaignCode: 'ABZ1' };

function sellsForBank(agentId?: string): boolean {
  return isAgentOf('ruvivo', agentId) || isAgentOf('ostrel', agentId);
}

/**
 * Marks a quote with who sells it. A new quote of a bank is known by the agent's id in either letter
 * case. What follows holds for new and saved ones, and only for an id in capitals.
 */
export function stampSeller(record: DevazuPolicyModel, agentId = '', isNew: boolean): void {
  if (isNew) {
    Object.assign(record, { userType: 'ravododUser', ruvivoDetails: {}, ostrelDetails: {} });
    if (sellsForBank(agentId)) Object.assign(record, BANK_QUOTE, { isdirectCustomer: 'No' });
  }
  if (agentId.includes(pointOfSale)) return;
  if (agentId.includes(ruvivo)) Object.assign(record, BANK_QUOTE);
  else if (agentId.includes(ostrel)) Object.assign(record, BANK_QUOTE, { userType: 'ostrelUser' });
}

export function entriesOf(record: DevazuPolicyModel): PremiumFormEntries {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  return {
    family: record.insuredDetailsData.map((member) => member.relationshipWithProposer),
    birthDate: data.elderMemberDob,
    place: { city: data.city ?? '', state: proposer.state ?? '' },
    plan: data.planType || 'Supreme',
    sumInsured: String(data.sumInsured ?? 1000000),
    contact: {
      mobileNumber: proposer.mobileNumber ?? '',
      emailId: proposer.emailId ?? '',
    },
  };
}

export function enter(record: DevazuPolicyModel, entries: PremiumFormEntries): void {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const { family, birthDate, place, plan, sumInsured, contact } = entries;

  record.insuredDetailsData = membersOf(
    family,
    record.insuredDetailsData,
    (member) => member.relationshipWithProposer,
    (relation) => ({ ...newDevazuInsured(relation), gender: genderOf(relation) }),
  );
  data.noOfPersons = family.length;
  data.noOfChilds = childrenIn(family);
  data.noOfAdults = family.length - data.noOfChilds;
  data.elderMemberDob = birthDate;
  const adult = onlyAdult(record.insuredDetailsData);
  if (adult) adult.dateOfBirth = birthDate;

  if (plan !== data.planType) choosePlan(record, plan);
  const isOtherSum = sumInsured !== String(data.sumInsured);
  data.sumInsured = sumInsured;
  if (isOtherSum || !offersTopUp(record, new Date())) dropTopUp(record);

  if (place.city !== data.city || !proposer.state) {
    data.city = place.city;
    // An address needs a city whose state is known. Its screen asks for another one.
    Object.assign(proposer, { city: place.state && place.city, state: place.state });
  }
  Object.assign(proposer, contact);
}
