import { environment } from '../../../environments/environment';
import { markerIn } from '../../common/backend/quote-flags';
import {
  Placeholders,
  Unsent,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import type { Insured } from '../../common/proposal/insured.rules';
import { isSelf } from '../../common/record/who';
import { LocalNirvasa, NirvasaInsured, proposerOf, RootObject } from './nirvasa.model';

type Proposer = RootObject['proposerDetails'];

const NOBODY: Placeholders<Proposer> = {
  firstName: 'Customer',
  mobileNumber: environment.PLACEHOLDER_MOBILE,
  emailId: environment.PLACEHOLDER_EMAIL,
};
const IN_LIST: Placeholders<QuoteRow> = {
  proposerName: NOBODY.firstName,
  proposerMobileNo: NOBODY.mobileNumber,
};
const SELF = { firstName: 'Customer' };
const RELATIVE = { firstName: 'K', lastName: 'T' };

const UNSENT: Unsent<LocalNirvasa> = {
  hasSignedForm: undefined,
  offlineAsTold: undefined,
  otpVerified: undefined,
  policyStartDate: undefined,
  prices: undefined,
  quoteStatus: undefined,
};

/** The record as it travels. */
export function asSent(record: RootObject): object {
  const { insuredDetails, offline, offlineAsTold, product } = record;
  const { proposerAadharNumber, ...proposer } = withPlaceholders(proposerOf(record), NOBODY);
  return {
    ...record,
    ...UNSENT,
    offline: markerIn(offlineAsTold) === offline ? (offlineAsTold ?? offline) : offline,
    status: record.quoteStatus,
    product: {
      sumInsured: Number(product.sumInsured),
      installmentTerm: Number(product.installmentTerm),
      noOfInsured: insuredDetails.length,
    },
    insuredDetails: insuredDetails.map((person) => ({
      insuredType: '', // as long as nobody has told more than a birth date
      ...withPlaceholders(person, isSelf(person) ? SELF : RELATIVE),
      isChecked: true,
      height: isOpen(person, record) ? '0' : heightOf(person)?.toString(),
    })),
    proposerDetails: { ...proposer, aadharNumber: proposerAadharNumber },
  };
}

/** Whoever joins beside a proposer goes with a height of 0: see `readPeople`. */
function isOpen(person: NirvasaInsured, { proposerDetails }: RootObject): boolean {
  return !person.medicalDetailsData && !!proposerDetails.address1;
}

/** Whole centimetres. Other back ends want them rounded, this one wants what is over cut off. */
export function heightOf({ height, heightInFeet, heightInInch = 0 }: Partial<Insured>) {
  return heightInFeet ? Math.floor(heightInFeet * 30.48 + heightInInch * 2.54) : height;
}

/** Names are asked for together with the height: whoever has one may really be called so. */
export function withoutNobody(person: NirvasaInsured): NirvasaInsured {
  if (person.heightInFeet) return person;
  if (isSelf(person)) return withoutPlaceholders(person, SELF);
  const isNobody = person.firstName === RELATIVE.firstName && person.lastName === RELATIVE.lastName;
  return isNobody ? { ...person, firstName: '', lastName: '' } : person;
}

export function knownProposer(proposer: Proposer): Proposer {
  return withoutPlaceholders(proposer, NOBODY);
}

export function knownRow(row: QuoteRow): QuoteRow {
  return withoutPlaceholders(row, IN_LIST);
}
