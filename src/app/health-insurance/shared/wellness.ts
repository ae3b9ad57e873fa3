import { COVERS } from '../../../environments/insurer/health';
import { formatRelation, isChild } from '../../common/people/relations';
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

function listPeopleWithWellnessBenefit({ insuredDetailsData }: WellnessRecord) {
  return insuredDetailsData.filter(
    (insured) => insured.isHealthNWellnessBenefitCoverageSelected === 'Yes',
  );
}

/**
 * Switches the policy's wellness benefit on if somebody has the benefit, and off if nobody has it any more. If a saved
 * quote doesn't say who has the benefit, nothing changes.
 */
export function updateWellnessFromInsuredPeople(
  record: WellnessRecord,
  recordBefore: WellnessRecord,
): void {
  const isWellnessChosen = listPeopleWithWellnessBenefit(record).length > 0;
  if (isWellnessChosen || listPeopleWithWellnessBenefit(recordBefore).length)
    setPolicyWellnessBenefit(record, isWellnessChosen);
}

function setPolicyWellnessBenefit({ calculatePremiumData }: WellnessRecord, isOn: boolean): void {
  setSwitch(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected', isOn);
}

function hasPolicyWellnessBenefit({ calculatePremiumData }: WellnessRecord): boolean {
  return isSwitchedOn(calculatePremiumData, 'isHealthNWellnessBenefitCoverageSelected');
}

/**
 * Gives the wellness benefit to the first two adults, or removes it from everybody. The user can change this on the
 * screen for insured people.
 */
function setWellnessForTwoAdults(record: WellnessRecord, isOn: boolean): void {
  const people = record.insuredDetailsData; // in a saved quote, children can come first
  const adults = people.filter((person) => !isChild(person.relationshipWithProposer)).slice(0, 2);
  for (const person of people) {
    const isCovered = isOn && adults.includes(person);
    person.isHealthNWellnessBenefitCoverageSelected = isCovered ? 'Yes' : 'No';
    person.healthAndWellnessCover = isCovered;
  }
  setPolicyWellnessBenefit(record, isOn && adults.length > 0);
}

/** Returns what the wellness benefit pays, and for whom, for example "For self and spouse". */
export function getWellnessBenefitNote(relationTexts: readonly string[]): string {
  const coveredPeopleText = relationTexts.length ? relationTexts.join(' and ') : 'up to 2 adults';
  return joinTexts([COVERS['Health and wellness'], `For ${coveredPeopleText}`], '\n');
}

export const WELLNESS: Cover<WellnessRecord> = {
  name: 'Health and wellness',
  getHint: (record) => {
    const relationTexts = listPeopleWithWellnessBenefit(record).map((one) =>
      formatRelation(one.relationshipWithProposer).toLowerCase(),
    );
    return getWellnessBenefitNote(relationTexts);
  },
  isOffered: ({ insuredDetailsData }) =>
    !insuredDetailsData.every((insured) => isChild(insured.relationshipWithProposer)),
  isOn: (record) =>
    hasPolicyWellnessBenefit(record) || listPeopleWithWellnessBenefit(record).length > 0,
  setOn: setWellnessForTwoAdults,
};

/**
 * Gives the wellness benefit to the first two adults if a saved quote has the benefit without saying for whom. If a
 * person with a name has a "No", nobody gets the benefit. The "No" of a person without a name is only a default.
 */
export function assignUnassignedWellnessBenefit(record: WellnessRecord): void {
  const isDeclined = record.insuredDetailsData.some(
    (insured) => insured.firstName && insured.isHealthNWellnessBenefitCoverageSelected === 'No',
  );
  const isDecided = isDeclined || listPeopleWithWellnessBenefit(record).length > 0;
  if (hasPolicyWellnessBenefit(record) && !isDecided && WELLNESS.isOffered!(record))
    WELLNESS.setOn(record, true);
}
