import { countChildren } from '../../common/people/family.rules';
import { isProposer } from '../../common/record-people/people';
import type { KinfoldModel } from './kinfold.model';
import {
  createWellnessBenefitFields,
  hasAnsweredHealthQuestions,
  hasWellnessBenefit,
} from './people';

/** Fixed values that every request needs. The record can't provide them, because saved quotes omit them. */
const MEMBER_CONSTANTS = { memberId: 15161 };
const PROPOSER_CONSTANTS = { clientCode: 'string' };

/**
 * The height in requests for people who haven't answered the health questions yet, although others in the family have.
 * When the quote is read again, the 0 shows that their saved "No" answers are only defaults.
 */
const ZERO_MEASURES = { height: 0, heightInFeet: 0, heightInInch: 0 };

export function toKinfoldRequest(record: KinfoldModel): object {
  const { contactDetails, product, proposer, proposerInfo, recipient } = record;
  const people = record.insuredDetails.map((insured) => insured.insuredInformation);
  const childCount = countChildren(people.map((person) => person.relationshipWithProposer));
  const wasFamilyAskedAboutHealth = hasAnsweredHealthQuestions(
    record.insuredDetails,
    contactDetails,
  );
  const self = people.find(isProposer);
  // Until the proposer is known, the first insured person is sent as the proposer.
  const selfOrFirstInsured = self ?? people[0];
  const proposerToSend = proposerInfo.firstName ? proposerInfo : selfOrFirstInsured;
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
        member.medicalQuestions || !wasFamilyAskedAboutHealth
          ? person
          : { ...person, ...ZERO_MEASURES },
      ...MEMBER_CONSTANTS,
    })),
    insurerDetails: people.map((person) => ({
      ...createWellnessBenefitFields(person.dateOfBirth, hasWellnessBenefit(person)),
      dob: person.dateOfBirth,
      firstName: person.firstName,
      relationShip: person.relationshipWithProposer,
    })),
    proposer: {
      ...proposer,
      ...PROPOSER_CONSTANTS,
      isSelfInsured: self ? 'Yes' : 'No',
      name: recipient ?? `${proposerToSend?.firstName ?? ''} ${proposerToSend?.lastName || '.'}`,
      dob: proposerToSend?.dateOfBirth || selfOrFirstInsured?.dateOfBirth,
    },
    product: {
      ...product,
      installmentTerm: product.installmentTerm || 1,
      isInstallmentSelected: product.installmentTerm > 1 ? 'Yes' : 'No',
      isHealthNWellnessBenefitCoverageSelected: people.some(hasWellnessBenefit) ? 'Yes' : 'No',
    },
  };
}
