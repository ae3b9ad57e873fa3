import { childrenIn } from '../../common/people/family.rules';
import { isSelf } from '../../common/record/who';
import type { KinfoldModel } from './kinfold.model';
import { hasWellness, isAsked, wellnessOf } from './people';

/** What the back end wants to hear of everybody, whoever they are. A saved quote doesn't tell it. */
const MEMBER = { memberId: 15161 };
const PROPOSER = { clientCode: 'string' };

/** For whoever joins a family that was asked: with a height, they would seem to have answered. See `readPeople`. */
const UNMEASURED = { height: 0, heightInFeet: 0, heightInInch: 0 };

/** The record as it travels, with what follows from it: counts, copies and who the proposer seems to be. */
export function asSent(record: KinfoldModel): object {
  const { contactDetails, product, proposer, proposerInfo, recipient } = record;
  const people = record.insuredDetails.map((one) => one.insuredInformation);
  const children = childrenIn(people.map((one) => one.relationshipWithProposer));
  const areAsked = isAsked(record.insuredDetails, contactDetails);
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
      insuredInformation: member.medicalQuestions || !areAsked ? one : { ...one, ...UNMEASURED },
      ...MEMBER,
    })),
    insurerDetails: people.map((one) => ({
      ...wellnessOf(one.dateOfBirth, hasWellness(one)),
      dob: one.dateOfBirth,
      firstName: one.firstName,
      relationShip: one.relationshipWithProposer,
    })),
    proposer: {
      ...proposer,
      ...PROPOSER,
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
