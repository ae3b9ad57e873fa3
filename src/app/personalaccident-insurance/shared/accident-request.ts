import { environment } from '../../../environments/environment';
import {
  Placeholders,
  Unsent,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import {
  CHILD,
  genderOf,
  isChild,
  relationInWords,
  relationToSend,
  withRelation,
} from '../../common/people/relations';
import { isSelf } from '../../common/record/who';
import type {
  AccidentInsured,
  AccidentProposer,
  AccidentRecord,
  LocalAccident,
} from './accident.model';
import { WITH_PARENTS } from './family';

const NOBODY: Placeholders<AccidentProposer> = {
  firstName: 'Customer',
  lastName: '.',
  mobileNumber: Number(environment.PLACEHOLDER_MOBILE),
  emailId: environment.PLACEHOLDER_EMAIL,
};
const SELF: Placeholders<AccidentInsured> = { firstName: 'Customer', lastName: '.' };
const RELATIVE: Placeholders<AccidentInsured> = { firstName: 'K', lastName: 'T' };
/** What other apps fill in for relatives who aren't entered yet. A child is always a "Daughter" then. */
const OTHERS: Placeholders<AccidentInsured> = {
  firstName: 'firstName',
  lastName: 'lastName',
  gender: 'Male',
};
const OTHERS_BIRTH_DATE = '11/10/1990';

const RELATIONS = ['Self', ...WITH_PARENTS.relations];

const CLAIMS_ADMINISTRATOR = 'Medi Assist Insurance (TPA) Pvt Ltd';

/** The back end wants these, and nobody ever changes them. */
const FIXED = {
  sendConsentMail: 'No',
  declarationsReject: 'No',
  rejectComment: '',
};

const UNSENT: Unsent<LocalAccident> = { price: undefined };

/** The record as it travels. */
export function asSent(record: AccidentRecord): object {
  const { insuredDetails, product } = record;
  const proposer = withPlaceholders(record.proposerDetails, NOBODY);
  const { aadharNumber, emailId, mobileNumber } = proposer;
  // Not every saved quote tells this of the insured, too.
  const [{ gender, occupation = proposer.occupation, occupationDesc }] = insuredDetails;
  const isSame = occupation === proposer.occupation;
  return {
    ...FIXED,
    ...record,
    ...UNSENT,
    product: {
      ...product,
      policyType: insuredDetails.length > 1 ? 'Family Floater' : 'Individual',
      mobileNumber,
      emailId,
    },
    insuredDetails: insuredDetails.map((one) => ({ ...personSent(one), isChecked: true })),
    proposerDetails: {
      ...proposer,
      gender: gender || (proposer.gender ?? ''),
      occupation,
      otherDescP: occupationDesc ?? (isSame ? proposer.otherDescP : undefined),
      tpaName: CLAIMS_ADMINISTRATOR,
      ...(aadharNumber === '' && { aadharNumber: 0 }),
    },
  };
}

function personSent(person: AccidentInsured): AccidentInsured {
  if (person.relationshipWithProposer === CHILD) {
    return { ...withPlaceholders(person, OTHERS), relationshipWithProposer: 'Daughter' };
  }
  return withPlaceholders(person, isSelf(person) ? SELF : RELATIVE);
}

/** Other apps number children, and call them "Child1" until their gender is told. */
export function knownPerson(person: AccidentInsured): AccidentInsured {
  const told = relationInWords(person.relationshipWithProposer.replace(/ ?\d+$/, ''));
  const relationshipWithProposer =
    told === CHILD ? CHILD : relationToSend(told, RELATIONS) || person.relationshipWithProposer;
  const known = { ...person, relationshipWithProposer };
  // Names are asked for together with the nominee: whoever has one may really be called so.
  const one = person.nomineeLastName ? known : { ...known, ...nobodyIn(known) };
  const isOpen = one.relationshipWithProposer === CHILD && !one.firstName;
  return isOpen ? { ...one, gender: '' } : withRelation(one);
}

/** What placeholders leave of somebody. */
function nobodyIn(person: AccidentInsured): Partial<AccidentInsured> {
  const { dateOfBirth, firstName, lastName, relationshipWithProposer: told } = person;
  const nameless = { firstName: '', lastName: '' };
  if (isSelf(person)) return firstName === SELF.firstName ? nameless : {};
  if (firstName === RELATIVE.firstName && lastName === RELATIVE.lastName) return nameless;
  if (firstName !== OTHERS.firstName || lastName !== OTHERS.lastName) return {};
  const relationshipWithProposer = isChild(told) ? CHILD : told;
  return {
    ...nameless,
    relationshipWithProposer,
    gender: genderOf(relationshipWithProposer),
    ...(dateOfBirth === OTHERS_BIRTH_DATE && { dateOfBirth: '' }),
  };
}

/** Somebody who is named may really have no last name. */
export function knownProposer(proposer: AccidentProposer): AccidentProposer {
  const known = withoutPlaceholders(proposer, NOBODY);
  return known.firstName ? { ...known, lastName: proposer.lastName } : known;
}

/** Of a quote that was found. */
export const NOBODY_FOUND = {
  proposerName: NOBODY.firstName,
  proposerEmailId: NOBODY.emailId,
  proposerMobileNo: NOBODY.mobileNumber,
};
