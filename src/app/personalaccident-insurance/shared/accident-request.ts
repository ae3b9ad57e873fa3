import { environment } from '../../../environments/environment';
import {
  Placeholders,
  without,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { isSelf } from '../../common/kyc/kyc-parts';
import type { AccidentInsured, AccidentProposer, AccidentRecord } from './accident.model';

const NOBODY: Placeholders<AccidentProposer> = {
  firstName: 'Customer',
  mobileNumber: 1111111111,
  emailId: environment.PLACEHOLDER_EMAIL,
};
const SELF: Placeholders<AccidentInsured> = { firstName: 'Customer', lastName: '.' };
const RELATIVE: Placeholders<AccidentInsured> = { firstName: 'K', lastName: 'T' };
/** Other apps fill in these, with a birth date. */
const OTHER_RELATIVE = 'firstName lastName';
const OTHER_BIRTH_DATE = '11/10/1990';

const CLAIMS_ADMINISTRATOR = 'Medi Assist Insurance (TPA) Pvt Ltd';

/** The back end wants these, and nobody ever changes them. */
const FIXED = {
  sendConsentMail: 'No',
  declarationsReject: 'No',
  rejectComment: '',
  utmCampign: 'string',
  utmContent: 'string',
  utmMedium: 'string',
  utmSource: 'string',
  utmTerm: 'string',
  source: 'string',
};

const kept = without<AccidentRecord>('price');

/** The record as it travels. */
export function asSent(record: AccidentRecord): object {
  const { insuredDetails, product } = record;
  const proposer = withPlaceholders(record.proposerDetails, NOBODY);
  const { aadharNumber, emailId, mobileNumber } = proposer;
  const [{ gender, occupation, occupationDesc: otherDescP }] = insuredDetails;
  return {
    ...FIXED,
    ...kept(record),
    product: {
      ...product,
      policyType: insuredDetails.length > 1 ? 'Family Floater' : 'Individual',
      mobileNumber,
      emailId,
    },
    insuredDetails: insuredDetails.map((person) =>
      withPlaceholders(person, isSelf(person) ? SELF : RELATIVE),
    ),
    proposerDetails: {
      ...proposer,
      ...{ gender, occupation, otherDescP, tpaName: CLAIMS_ADMINISTRATOR },
      ...(aadharNumber === '' && { aadharNumber: 0 }),
    },
  };
}

/** Names are asked for together with the nominee: whoever has one may really be called so. */
export function knownPerson(person: AccidentInsured): AccidentInsured {
  const { dateOfBirth, firstName, lastName, nomineeLastName } = person;
  const isNobody = isSelf(person)
    ? firstName === SELF.firstName
    : [`${RELATIVE.firstName} ${RELATIVE.lastName}`, OTHER_RELATIVE].includes(
        `${firstName} ${lastName}`,
      );
  if (nomineeLastName || !isNobody) return person;
  const birth = dateOfBirth === OTHER_BIRTH_DATE ? '' : dateOfBirth;
  return { ...person, firstName: '', lastName: '', dateOfBirth: birth };
}

export function knownProposer(proposer: AccidentProposer): AccidentProposer {
  return withoutPlaceholders(proposer, NOBODY);
}

/** Of a quote that was found. */
export const NOBODY_FOUND = {
  proposerName: NOBODY.firstName,
  proposerEmailId: NOBODY.emailId,
  proposerMobileNo: NOBODY.mobileNumber,
};
