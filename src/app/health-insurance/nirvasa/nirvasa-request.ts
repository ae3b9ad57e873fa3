import { environment } from '../../../environments/environment';
import { toStrictYesNo } from '../../common/backend/quote-flags';
import {
  Placeholders,
  UnsentFields,
  withoutPlaceholders,
  withPlaceholders,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import type { Insured } from '../../common/proposal/insured.rules';
import { isProposer } from '../../common/record-people/people';
import {
  LocalNirvasa,
  NirvasaInsured,
  proposerWithNomineeRelation,
  RootObject,
} from './nirvasa.model';

type Proposer = RootObject['proposerDetails'];

const PROPOSER_PLACEHOLDERS: Placeholders<Proposer> = {
  firstName: 'Customer',
  mobileNumber: environment.PLACEHOLDER_MOBILE,
  emailId: environment.PLACEHOLDER_EMAIL,
};
const ROW_PLACEHOLDERS: Placeholders<QuoteRow> = {
  proposerName: PROPOSER_PLACEHOLDERS.firstName,
  proposerMobileNo: PROPOSER_PLACEHOLDERS.mobileNumber,
};
const SELF_PLACEHOLDERS = { firstName: 'Customer' };
const RELATIVE_PLACEHOLDERS = { firstName: 'K', lastName: 'T' };

const LOCAL_FIELDS: UnsentFields<LocalNirvasa> = {
  hasSignedForm: undefined,
  offlineAsTold: undefined,
  otpVerified: undefined,
  policyStartDate: undefined,
  prices: undefined,
  quoteStatus: undefined,
};

/** The record as it travels. */
export function toRequest(record: RootObject): object {
  const { insuredDetails, offline, offlineAsTold, product } = record;
  const { proposerAadharNumber, ...proposer } = withPlaceholders(
    proposerWithNomineeRelation(record),
    PROPOSER_PLACEHOLDERS,
  );
  return {
    ...record,
    ...LOCAL_FIELDS,
    offline: toStrictYesNo(offlineAsTold) === offline ? (offlineAsTold ?? offline) : offline,
    status: record.quoteStatus,
    product: {
      sumInsured: Number(product.sumInsured),
      installmentTerm: Number(product.installmentTerm),
      noOfInsured: insuredDetails.length,
    },
    insuredDetails: insuredDetails.map((person) => ({
      insuredType: '', // as long as nobody has told more than a birth date
      ...withPlaceholders(person, isProposer(person) ? SELF_PLACEHOLDERS : RELATIVE_PLACEHOLDERS),
      isChecked: true,
      height: joinedAfterQuestions(person, record) ? '0' : heightInCentimetres(person)?.toString(),
    })),
    proposerDetails: { ...proposer, aadharNumber: proposerAadharNumber },
  };
}

/** Whoever joins beside a proposer goes with a height of 0: see `readInsuredPeople`. */
function joinedAfterQuestions(person: NirvasaInsured, { proposerDetails }: RootObject): boolean {
  return !person.medicalDetailsData && !!proposerDetails.address1;
}

/** Whole centimetres. Other back ends want them rounded, this one wants what is over cut off. */
export function heightInCentimetres({ height, heightInFeet, heightInInch = 0 }: Partial<Insured>) {
  return heightInFeet ? Math.floor(heightInFeet * 30.48 + heightInInch * 2.54) : height;
}

/** Names are asked for together with the height: whoever has one may really be called so. */
export function withoutPlaceholderName(person: NirvasaInsured): NirvasaInsured {
  if (person.heightInFeet) return person;
  if (isProposer(person)) return withoutPlaceholders(person, SELF_PLACEHOLDERS);
  const isPlaceholder =
    person.firstName === RELATIVE_PLACEHOLDERS.firstName &&
    person.lastName === RELATIVE_PLACEHOLDERS.lastName;
  return isPlaceholder ? { ...person, firstName: '', lastName: '' } : person;
}

export function withoutProposerPlaceholders(proposer: Proposer): Proposer {
  return withoutPlaceholders(proposer, PROPOSER_PLACEHOLDERS);
}

export function withoutRowPlaceholders(row: QuoteRow): QuoteRow {
  return withoutPlaceholders(row, ROW_PLACEHOLDERS);
}
