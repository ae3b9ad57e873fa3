import { countChildren } from '../../common/people/family.rules';
import { isSelf } from '../../common/record-people/people';
import type { KinfoldModel } from './kinfold.model';
import { hasWellness, wasAskedAboutHealth, wellnessFields } from './people';

/** What the back end wants to hear of everybody, whoever they are. A saved quote doesn't tell it. */
const MEMBER_CONSTANTS = { memberId: 15161 };
const PROPOSER_CONSTANTS = { clientCode: 'string' };

/** For whoever joins a family that was asked: with a height, they would seem to have answered. See `readPeople`. */
const ZERO_MEASURES = { height: 0, heightInFeet: 0, heightInInch: 0 };

/** The record as it travels, with what follows from it: counts, copies and who the proposer seems to be. */
export function toRequest(record: KinfoldModel): object {
  const { contactDetails, product, proposer, proposerInfo, recipient } = record;
  const people = record.insuredDetails.map((one) => one.insuredInformation);
  const children = countChildren(people.map((one) => one.relationshipWithProposer));
  const wasAsked = wasAskedAboutHealth(record.insuredDetails, contactDetails);
  const self = people.find(isSelf);
  // Until the proposer is known, an insured person stands in.
  const standIn = self ?? people[0];
  const person = proposerInfo.firstName ? proposerInfo : standIn;
  return {
    ...record,
    recipient: undefined,
    emailId: contactDetails.emailId || proposer.email,
    noOfMembers: people.length,
    noOfAdults: people.length - children,
    noOfChilds: children,
    insuredDetails: record.insuredDetails.map(({ insuredInformation: one, ...member }) => ({
      ...member,
      insuredInformation: member.medicalQuestions || !wasAsked ? one : { ...one, ...ZERO_MEASURES },
      ...MEMBER_CONSTANTS,
    })),
    insurerDetails: people.map((one) => ({
      ...wellnessFields(one.dateOfBirth, hasWellness(one)),
      dob: one.dateOfBirth,
      firstName: one.firstName,
      relationShip: one.relationshipWithProposer,
    })),
    proposer: {
      ...proposer,
      ...PROPOSER_CONSTANTS,
      isSelfInsured: self ? 'Yes' : 'No',
      name: recipient ?? `${person?.firstName ?? ''} ${person?.lastName || '.'}`,
      dob: person?.dateOfBirth || standIn?.dateOfBirth,
    },
    product: {
      ...product,
      installmentTerm: product.installmentTerm || 1,
      isInstallmentSelected: product.installmentTerm > 1 ? 'Yes' : 'No',
      isHealthNWellnessBenefitCoverageSelected: people.some(hasWellness) ? 'Yes' : 'No',
    },
  };
}
