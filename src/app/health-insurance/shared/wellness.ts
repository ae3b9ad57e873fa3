import { COVERS } from '../../../environments/insurer/health';
import { isChild, relationInWords } from '../../common/people/relations';
import { Cover } from '../../common/quote/priced-choice';
import { joined } from '../../common/summary/facts';
import { isOn, turn } from './covers';
import { InsuredDetailsData } from './health.model';

interface Insured {
  calculatePremiumData: { isHealthNWellnessBenefitCoverageSelected: string };
  insuredDetailsData: Pick<
    InsuredDetailsData,
    | 'firstName'
    | 'relationshipWithProposer'
    | 'healthAndWellnessCover'
    | 'isHealthNWellnessBenefitCoverageSelected'
  >[];
}

function peopleWithWellness({ insuredDetailsData }: Insured) {
  return insuredDetailsData.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');
}

/** Whether the policy has the wellness benefit follows from the people, unless a saved quote tells it of the policy only. */
export function settleWellness(record: Insured, before: Insured): void {
  const isTaken = peopleWithWellness(record).length > 0;
  if (isTaken || peopleWithWellness(before).length) turnPolicy(record, isTaken);
}

function turnPolicy({ calculatePremiumData }: Insured, on: boolean): void {
  turn(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected', on);
}

function hasPolicy({ calculatePremiumData }: Insured): boolean {
  return isOn(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected');
}

/** The first two adults get the benefit; others can be chosen where the people are named. */
function chooseWellness(record: Insured, on: boolean): void {
  const people = record.insuredDetailsData; // in a saved quote, children may stand first
  const adults = people.filter((one) => !isChild(one.relationshipWithProposer)).slice(0, 2);
  for (const person of people) {
    const chosen = on && adults.includes(person);
    person.isHealthNWellnessBenefitCoverageSelected = chosen ? 'Yes' : 'No';
    person.healthAndWellnessCover = chosen;
  }
  turnPolicy(record, on && adults.length > 0);
}

/** What it pays, and for whom. `people`: who has it. */
export function wellnessNote(people: readonly string[]): string {
  const whom = people.length ? people.join(' and ') : 'up to 2 adults';
  return joined([COVERS['Health and wellness'], `For ${whom}`], '\n');
}

export const WELLNESS: Cover<Insured> = {
  name: 'Health and wellness',
  note: (record) => {
    const people = peopleWithWellness(record).map((one) =>
      relationInWords(one.relationshipWithProposer).toLowerCase(),
    );
    return wellnessNote(people);
  },
  isOffered: ({ insuredDetailsData }) =>
    !insuredDetailsData.every((one) => isChild(one.relationshipWithProposer)),
  isOn: (record) => hasPolicy(record) || peopleWithWellness(record).length > 0,
  turn: chooseWellness,
};

/** A saved quote may have the benefit for the policy, and not say for whom. Whoever has a name was asked. */
export function shareWellness(record: Insured): void {
  const isDeclined = record.insuredDetailsData.some(
    (one) => one.firstName && one.isHealthNWellnessBenefitCoverageSelected === 'No',
  );
  const isShared = isDeclined || peopleWithWellness(record).length > 0;
  if (hasPolicy(record) && !isShared && WELLNESS.isOffered!(record)) WELLNESS.turn(record, true);
}
