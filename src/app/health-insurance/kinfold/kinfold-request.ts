import { countChildren } from '../../common/people/family.rules';
import { isProposer } from '../../common/record-people/people';
import type { KinfoldModel } from './kinfold.model';
import { hasWellness, wasAskedAboutHealth, wellnessFields } from './people';

/** What the back end wants to hear of everybody, whoever they are. A saved quote doesn't tell it. */
const MEMBER_CONSTANTS = { memberId: 15161 };
const PROPOSER_CONSTANTS = { clientCode: 'string' };

/** For whoever joins a family that was asked: with a height, they would seem to have answered. See `readInsuredPeople`. */
const ZERO_MEASURES = { height: 0, heightInFeet: 0, heightInInch: 0 };

/** The record as it travels, with what follows from it: counts, copies and who the proposer seems to be. */
export function toRequest(record: KinfoldModel): object {
  const { contactDetails, product, proposer, proposerInfo, recipient } = record;
  const people = record.insuredDetails.map((insured) => insured.insuredInformation);
  const childCount = countChildren(people.map((person) => person.relationshipWithProposer));
  const wasFamilyAsked = wasAskedAboutHealth(record.insuredDetails, contactDetails);
  const self = people.find(isProposer);
  // Until the proposer is known, an insured person stands in.
  const likelyProposer = self ?? people[0];
  const namedProposer = proposerInfo.firstName ? proposerInfo : likelyProposer;
  return {
    ...record,
    recipient: undefined,
    emailId: contactDetails.emailId || proposer.email,
    noOfMembers: people.length,
    noOfAdults: people.length - childCount,
    noOfChilds: childCount,
    insuredDetails: record.insuredDetails.map(({ insuredInformation: person, ...member }) => ({
      ...member,
      insuredInformation:
        member.medicalQuestions || !wasFamilyAsked ? person : { ...person, ...ZERO_MEASURES },
      ...MEMBER_CONSTANTS,
    })),
    insurerDetails: people.map((person) => ({
      ...wellnessFields(person.dateOfBirth, hasWellness(person)),
      dob: person.dateOfBirth,
      firstName: person.firstName,
      relationShip: person.relationshipWithProposer,
    })),
    proposer: {
      ...proposer,
      ...PROPOSER_CONSTANTS,
      isSelfInsured: self ? 'Yes' : 'No',
      name: recipient ?? `${namedProposer?.firstName ?? ''} ${namedProposer?.lastName || '.'}`,
      dob: namedProposer?.dateOfBirth || likelyProposer?.dateOfBirth,
    },
    product: {
      ...product,
      installmentTerm: product.installmentTerm || 1,
      isInstallmentSelected: product.installmentTerm > 1 ? 'Yes' : 'No',
      isHealthNWellnessBenefitCoverageSelected: people.some(hasWellness) ? 'Yes' : 'No',
    },
  };
}
