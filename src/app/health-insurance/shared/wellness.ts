import { COVERS } from '../../../environments/insurer/health';
import { isChild, relationText } from '../../common/people/relations';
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
  return insuredDetailsData.filter(
    (insured) => insured.isHealthNWellnessBenefitCoverageSelected === 'Yes',
  );
}

/**
 * Sets whether the policy has the wellness benefit, depending on the people. If a saved quote has it only for the
 * policy, it stays.
 */
export function updateWellnessBenefit(record: WellnessRecord, before: WellnessRecord): void {
  const hasAnyoneWellness = peopleWithWellness(record).length > 0;
  if (hasAnyoneWellness || peopleWithWellness(before).length)
    setWellnessBenefit(record, hasAnyoneWellness);
}

function setWellnessBenefit({ calculatePremiumData }: WellnessRecord, isOn: boolean): void {
  setSwitch(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected', isOn);
}

function hasWellnessBenefit({ calculatePremiumData }: WellnessRecord): boolean {
  return isSwitchedOn(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected');
}

/** Gives the benefit to the first two adults. The user can change that on the screen for the people. */
function setWellnessForAdults(record: WellnessRecord, isOn: boolean): void {
  const people = record.insuredDetailsData; // in a saved quote, children can come first
  const adults = people.filter((person) => !isChild(person.relationshipWithProposer)).slice(0, 2);
  for (const person of people) {
    const isCovered = isOn && adults.includes(person);
    person.isHealthNWellnessBenefitCoverageSelected = isCovered ? 'Yes' : 'No';
    person.healthAndWellnessCover = isCovered;
  }
  setWellnessBenefit(record, isOn && adults.length > 0);
}

/** What the benefit pays, and for whom. `people`: the people who have it. */
export function wellnessNote(people: readonly string[]): string {
  const coveredPeopleText = people.length ? people.join(' and ') : 'up to 2 adults';
  return joinTexts([COVERS['Health and wellness'], `For ${coveredPeopleText}`], '\n');
}

export const WELLNESS: Cover<WellnessRecord> = {
  name: 'Health and wellness',
  note: (record) => {
    const people = peopleWithWellness(record).map((one) =>
      relationText(one.relationshipWithProposer).toLowerCase(),
    );
    return wellnessNote(people);
  },
  isOffered: ({ insuredDetailsData }) =>
    !insuredDetailsData.every((insured) => isChild(insured.relationshipWithProposer)),
  isOn: (record) => hasWellnessBenefit(record) || peopleWithWellness(record).length > 0,
  setOn: setWellnessForAdults,
};

/**
 * Gives the benefit to the first two adults if the saved quote has it for the policy without saying for whom. A
 * person's "No" prevents this, but only if the person has a name. Otherwise, the "No" is a default.
 */
export function assignWellnessToPeople(record: WellnessRecord): void {
  const isDeclined = record.insuredDetailsData.some(
    (insured) => insured.firstName && insured.isHealthNWellnessBenefitCoverageSelected === 'No',
  );
  const isAssigned = isDeclined || peopleWithWellness(record).length > 0;
  if (hasWellnessBenefit(record) && !isAssigned && WELLNESS.isOffered!(record))
    WELLNESS.setOn(record, true);
}
