import { environment } from '../../../environments/environment';
import { toYesNoByExactText } from '../../common/backend/quote-flags';
import {
  addPlaceholders,
  Placeholders,
  removePlaceholders,
  UnsentFields,
} from '../../common/backend/request-body';
import { QuoteRow } from '../../common/common.model';
import type { Insured } from '../../common/proposal/insured.rules';
import { isProposer } from '../../common/record-people/people';
import {
  getProposerWithNomineeDetails,
  NirvasaInsured,
  NirvasaLocalFields,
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

const OMITTED_FIELDS: UnsentFields<NirvasaLocalFields> = {
  hasSignedForm: undefined,
  offlineAsTold: undefined,
  otpVerified: undefined,
  policyStartDate: undefined,
  prices: undefined,
  quoteStatus: undefined,
};

/** Returns the body of a request, with placeholders for missing names and contact details. */
export function toNirvasaRequest(record: RootObject): object {
  const { insuredDetails, offline, offlineAsTold, product } = record;
  const { proposerAadharNumber, ...proposer } = addPlaceholders(
    getProposerWithNomineeDetails(record),
    PROPOSER_PLACEHOLDERS,
  );
  return {
    ...record,
    ...OMITTED_FIELDS,
    offline: toYesNoByExactText(offlineAsTold) === offline ? (offlineAsTold ?? offline) : offline,
    status: record.quoteStatus,
    product: {
      sumInsured: Number(product.sumInsured),
      installmentTerm: Number(product.installmentTerm),
      noOfInsured: insuredDetails.length,
    },
    insuredDetails: insuredDetails.map((person) => ({
      insuredType: '', // for a person with only a date of birth
      ...addPlaceholders(person, isProposer(person) ? SELF_PLACEHOLDERS : RELATIVE_PLACEHOLDERS),
      isChecked: true,
      height: wasAddedAfterHealthQuestions(person, record)
        ? '0'
        : getHeightInCentimetres(person)?.toString(),
    })),
    proposerDetails: { ...proposer, aadharNumber: proposerAadharNumber },
  };
}

/**
 * Whether the person was added after the others had answered the health questions. Such a person is sent with a height
 * of 0. When the quote is read again, the 0 shows that a saved "No" isn't the person's own answer.
 */
function wasAddedAfterHealthQuestions(
  person: NirvasaInsured,
  { proposerDetails }: RootObject,
): boolean {
  return !person.medicalDetailsData && !!proposerDetails.address1;
}

/**
 * Returns the height in whole centimetres, rounded down as this back end expects. Other health products round to the
 * nearest centimetre.
 */
export function getHeightInCentimetres({
  height,
  heightInFeet,
  heightInInch = 0,
}: Partial<Insured>) {
  return heightInFeet ? Math.floor(heightInFeet * 30.48 + heightInInch * 2.54) : height;
}

/**
 * Removes a placeholder from the person's name. A person with a height has a real name, even if it looks like a
 * placeholder, because the form asks for name and height together.
 */
export function withoutPlaceholderName(person: NirvasaInsured): NirvasaInsured {
  if (person.heightInFeet) return person;
  if (isProposer(person)) return removePlaceholders(person, SELF_PLACEHOLDERS);
  const isPlaceholder =
    person.firstName === RELATIVE_PLACEHOLDERS.firstName &&
    person.lastName === RELATIVE_PLACEHOLDERS.lastName;
  return isPlaceholder ? { ...person, firstName: '', lastName: '' } : person;
}

export function withoutProposerPlaceholders(proposer: Proposer): Proposer {
  return removePlaceholders(proposer, PROPOSER_PLACEHOLDERS);
}

export function withoutQuoteRowPlaceholders(row: QuoteRow): QuoteRow {
  return removePlaceholders(row, ROW_PLACEHOLDERS);
}
