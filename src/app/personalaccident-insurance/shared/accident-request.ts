import { environment } from '../../../environments/environment';
import {
  addPlaceholders,
  Placeholders,
  removePlaceholders,
  UnsentFields,
} from '../../common/backend/request-body';
import {
  formatRelation,
  inferGenderFromRelation,
  isChild,
  specifyChildRelation,
  toBackEndRelation,
  UNKNOWN_CHILD,
} from '../../common/people/relations';
import { isProposer } from '../../common/record-people/people';
import type {
  AccidentInsured,
  AccidentProposer,
  AccidentRecord,
  LocalAccident,
} from './accident.model';
import { FAMILY_WITH_PARENTS } from './family';

const PROPOSER_PLACEHOLDERS: Placeholders<AccidentProposer> = {
  firstName: 'Customer',
  lastName: '.',
  mobileNumber: Number(environment.PLACEHOLDER_MOBILE),
  emailId: environment.PLACEHOLDER_EMAIL,
};
const SELF_PLACEHOLDERS: Placeholders<AccidentInsured> = { firstName: 'Customer', lastName: '.' };
const RELATIVE_PLACEHOLDERS: Placeholders<AccidentInsured> = { firstName: 'K', lastName: 'T' };
/**
 * Placeholders that other sales apps save for relatives whose details aren't entered yet. For a child, the relationship
 * "Daughter" is a placeholder, too.
 */
const OTHER_APPS_PLACEHOLDERS: Placeholders<AccidentInsured> = {
  firstName: 'firstName',
  lastName: 'lastName',
  gender: 'Male',
};
const OTHER_APPS_BIRTH_DATE = '11/10/1990';

const RELATIONS = ['Self', ...FAMILY_WITH_PARENTS.relations];

const CLAIMS_ADMINISTRATOR = 'Medi Assist Insurance (TPA) Pvt Ltd';

/** Fields that the back end requires, always with these values. */
const CONSTANT_REQUEST_FIELDS = {
  sendConsentMail: 'No',
  declarationsReject: 'No',
  rejectComment: '',
};

const OMITTED_FIELDS: UnsentFields<LocalAccident> = { price: undefined };

export function toAccidentRequest(record: AccidentRecord): object {
  const { insuredDetails, product } = record;
  const proposer = addPlaceholders(record.proposerDetails, PROPOSER_PLACEHOLDERS);
  const { aadharNumber, emailId, mobileNumber } = proposer;
  // Saved quotes may have the occupation only in `proposerDetails`.
  const [{ gender, occupation = proposer.occupation, occupationDesc }] = insuredDetails;
  const isProposerOccupation = occupation === proposer.occupation;
  return {
    ...CONSTANT_REQUEST_FIELDS,
    ...record,
    ...OMITTED_FIELDS,
    product: {
      ...product,
      policyType: insuredDetails.length > 1 ? 'Family Floater' : 'Individual',
      mobileNumber,
      emailId,
    },
    insuredDetails: insuredDetails.map((insured) => ({
      ...getPersonToSend(insured),
      isChecked: true,
    })),
    proposerDetails: {
      ...proposer,
      gender: gender || (proposer.gender ?? ''),
      occupation,
      otherDescP: occupationDesc ?? (isProposerOccupation ? proposer.otherDescP : undefined),
      tpaName: CLAIMS_ADMINISTRATOR,
      ...(aadharNumber === '' && { aadharNumber: 0 }),
    },
  };
}

function getPersonToSend(person: AccidentInsured): AccidentInsured {
  if (person.relationshipWithProposer === UNKNOWN_CHILD) {
    return {
      ...addPlaceholders(person, OTHER_APPS_PLACEHOLDERS),
      relationshipWithProposer: 'Daughter',
    };
  }
  return addPlaceholders(person, isProposer(person) ? SELF_PLACEHOLDERS : RELATIVE_PLACEHOLDERS);
}

/**
 * Returns an insured person of a saved quote without placeholders. Also removes the numbers that other sales apps add
 * to relationships, such as "Child1".
 */
export function readSavedInsuredPerson(person: AccidentInsured): AccidentInsured {
  const relation = formatRelation(person.relationshipWithProposer.replace(/ ?\d+$/, ''));
  const relationshipWithProposer =
    relation === UNKNOWN_CHILD
      ? UNKNOWN_CHILD
      : toBackEndRelation(relation, RELATIONS) || person.relationshipWithProposer;
  const personWithBackEndRelation = { ...person, relationshipWithProposer };
  // The form that asks for the nominee also asks for the name. If there is a nominee, the name is real, even if it
  // equals a placeholder.
  const cleanedPerson = person.nomineeLastName
    ? personWithBackEndRelation
    : { ...personWithBackEndRelation, ...getPlaceholderReplacements(personWithBackEndRelation) };
  const isUnnamedChild =
    cleanedPerson.relationshipWithProposer === UNKNOWN_CHILD && !cleanedPerson.firstName;
  return isUnnamedChild ? { ...cleanedPerson, gender: '' } : specifyChildRelation(cleanedPerson);
}

/** Returns new values for fields that contain placeholders. Most are '', but a child becomes `UNKNOWN_CHILD`. */
function getPlaceholderReplacements(person: AccidentInsured): Partial<AccidentInsured> {
  const { dateOfBirth, firstName, lastName, relationshipWithProposer: relation } = person;
  const emptyName = { firstName: '', lastName: '' };
  if (isProposer(person)) return firstName === SELF_PLACEHOLDERS.firstName ? emptyName : {};
  if (firstName === RELATIVE_PLACEHOLDERS.firstName && lastName === RELATIVE_PLACEHOLDERS.lastName)
    return emptyName;
  if (
    firstName !== OTHER_APPS_PLACEHOLDERS.firstName ||
    lastName !== OTHER_APPS_PLACEHOLDERS.lastName
  )
    return {};
  const relationshipWithProposer = isChild(relation) ? UNKNOWN_CHILD : relation;
  return {
    ...emptyName,
    relationshipWithProposer,
    gender: inferGenderFromRelation(relationshipWithProposer),
    ...(dateOfBirth === OTHER_APPS_BIRTH_DATE && { dateOfBirth: '' }),
  };
}

/**
 * Returns the proposer's details without placeholders. The last name "." is kept after a real first name, because some
 * people have no last name.
 */
export function readSavedProposer(proposer: AccidentProposer): AccidentProposer {
  const cleanedProposer = removePlaceholders(proposer, PROPOSER_PLACEHOLDERS);
  return cleanedProposer.firstName
    ? { ...cleanedProposer, lastName: proposer.lastName }
    : cleanedProposer;
}

/** Placeholders in search results, for quotes whose proposer isn't entered yet. */
export const ROW_PLACEHOLDERS = {
  proposerName: PROPOSER_PLACEHOLDERS.firstName,
  proposerEmailId: PROPOSER_PLACEHOLDERS.emailId,
  proposerMobileNo: PROPOSER_PLACEHOLDERS.mobileNumber,
};
