import { COVERS } from '../../../environments/insurer/health';
import { isChild, relationInWords } from '../../common/people/relations';
import { Cover } from '../../common/quote/priced-choice';
import { joinTexts } from '../../common/summary/facts';
import { isSwitchedOn, setSwitch } from './covers';
import { InsuredDetailsData } from './health.model';

interface WellnessRecord {
  calculatePremiumData: { isHealthNWellnessBenefitCoverageSelected: string };
  insuredDetailsData: Pick<
    InsuredDetailsData,
    | 'firstName'
    | 'relationshipWithProposer'
    | 'healthAndWellnessCover'
    | 'isHealthNWellnessBenefitCoverageSelected'
  >[];
}

function peopleWithWellness({ insuredDetailsData }: WellnessRecord) {
  return insuredDetailsData.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');
}

/** Whether the policy has the wellness benefit follows from the people, unless a saved quote tells it of the policy only. */
export function deriveWellness(record: WellnessRecord, before: WellnessRecord): void {
  const isChosen = peopleWithWellness(record).length > 0;
  if (isChosen || peopleWithWellness(before).length) setPolicyWellness(record, isChosen);
}

function setPolicyWellness({ calculatePremiumData }: WellnessRecord, on: boolean): void {
  setSwitch(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected', on);
}

function hasPolicyWellness({ calculatePremiumData }: WellnessRecord): boolean {
  return isSwitchedOn(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected');
}

/** The first two adults get the benefit; others can be chosen where the people are named. */
function setWellness(record: WellnessRecord, on: boolean): void {
  const people = record.insuredDetailsData; // in a saved quote, children may stand first
  const adults = people.filter((one) => !isChild(one.relationshipWithProposer)).slice(0, 2);
  for (const person of people) {
    const chosen = on && adults.includes(person);
    person.isHealthNWellnessBenefitCoverageSelected = chosen ? 'Yes' : 'No';
    person.healthAndWellnessCover = chosen;
  }
  setPolicyWellness(record, on && adults.length > 0);
}

/** What it pays, and for whom. `people`: who has it. */
export function wellnessNote(people: readonly string[]): string {
  const whom = people.length ? people.join(' and ') : 'up to 2 adults';
  return joinTexts([COVERS['Health and wellness'], `For ${whom}`], '\n');
}

export const WELLNESS: Cover<WellnessRecord> = {
  name: 'Health and wellness',
  note: (record) => {
    const people = peopleWithWellness(record).map((one) =>
      relationInWords(one.relationshipWithProposer).toLowerCase(),
    );
    return wellnessNote(people);
  },
  isOffered: ({ insuredDetailsData }) =>
    !insuredDetailsData.every((one) => isChild(one.relationshipWithProposer)),
  isOn: (record) => hasPolicyWellness(record) || peopleWithWellness(record).length > 0,
  setOn: setWellness,
};

/** A saved quote may have the benefit for the policy, and not say for whom. Whoever has a name was asked. */
export function assignPolicyWellness(record: WellnessRecord): void {
  const isDeclined = record.insuredDetailsData.some(
    (one) => one.firstName && one.isHealthNWellnessBenefitCoverageSelected === 'No',
  );
  const isAssigned = isDeclined || peopleWithWellness(record).length > 0;
  if (hasPolicyWellness(record) && !isAssigned && WELLNESS.isOffered!(record))
    WELLNESS.setOn(record, true);
}
