import { environment } from '../../../environments/environment';
import {
  Placeholders,
  without,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { isSelf } from '../../common/kyc/kyc-parts';
import type { NirvasaInsured, RootObject } from './nirvasa.model';

type Proposer = RootObject['proposerDetails'];

const NOBODY: Placeholders<Proposer> = {
  firstName: 'Customer',
  mobileNumber: '1111111111',
  emailId: environment.PLACEHOLDER_EMAIL,
};
const SELF = { firstName: 'Customer' };
const RELATIVE = { firstName: 'K', lastName: 'T' };

const kept = without<RootObject>('otpVerified', 'policyStartDate', 'prices', 'quoteStatus');
const unmeasured = without<NirvasaInsured>('height', 'heightInFeet', 'heightInInch');

/**
 * The record as it travels. Beside a proposer, a saved quote would seem to hold the health answers of everybody who has a
 * height: see `readPeople`. So it goes out together with them.
 */
export function asSent(record: RootObject): object {
  const { insuredDetails, product, proposerDetails } = record;
  const { proposerAadharNumber, ...proposer } = withPlaceholders(proposerDetails, NOBODY);
  return {
    ...kept(record),
    product: {
      sumInsured: Number(product.sumInsured),
      installmentTerm: Number(product.installmentTerm),
      noOfInsured: insuredDetails.length,
    },
    insuredDetails: insuredDetails
      .map((person) =>
        person.medicalDetailsData || !proposer.address1 ? person : unmeasured(person),
      )
      .map((person) => ({
        ...withPlaceholders(person, isSelf(person) ? SELF : RELATIVE),
        ...(person.heightInFeet && { height: heightOf(person.heightInFeet, person.heightInInch) }),
      })),
    proposerDetails: { ...proposer, aadharNumber: proposerAadharNumber },
  };
}

/** A text of whole centimetres: the back end wants what is over cut off. */
function heightOf(feet: number, inches = 0): string {
  return String(Math.floor(feet * 30.48 + inches * 2.54));
}

/** Names are asked for together with the height: whoever has one may really be called so. */
export function withoutNobody(person: NirvasaInsured): NirvasaInsured {
  if (person.height) return person;
  if (isSelf(person)) return withoutPlaceholders(person, SELF);
  const isNobody = person.firstName === RELATIVE.firstName && person.lastName === RELATIVE.lastName;
  return isNobody ? { ...person, firstName: '', lastName: '' } : person;
}

export function knownProposer(proposer: Proposer): Proposer {
  return withoutPlaceholders(proposer, NOBODY);
}
