import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  YesNo,
} from '../../common/common.model';
import { KycRecord } from '../../common/kyc/shared-kyc';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Insured } from '../../common/proposal/insured.rules';
import { createPersonKey } from '../../common/record-people/people';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { LifestyleDetails, MedicalDetails, ProposerDetailsData } from '../shared/health.model';

/** Payments a year. */
export const FREQUENCIES = ['1', '2', '4', '12'] as const;
export type Frequency = (typeof FREQUENCIES)[number];

export interface NirvasaInsured extends Insured {
  /** Missing until the person has answered. */
  medicalDetailsData?: Partial<MedicalDetails>;
  lifestyleDetailsData?: Partial<LifestyleDetails>;
  additionMedicalDetails?: {
    additionMedicalQuestionInfo?: (AdditionMedicalDetail & { required1?: 'true' })[];
  };
}

export interface RootObject extends SummaryRecord, KycRecord, LocalNirvasa {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  declarationsReject: YesNo;
  rejectComment: string;
  product: { sumInsured: string; installmentTerm: Frequency };
  insuredDetails: NirvasaInsured[];
  proposerDetails: Partial<ProposerDetailsData>;
  /** [] if there is no previous insurer, undefined if the saved quote omits it. */
  existingInsurerData?: ExistingInsurerData[];
  /** From a saved quote, and sent back unchanged. */
  agentdetails?: object;
  autoRenewal?: YesNo;
  /** "STP" if no underwriter has to review the quote. */
  source?: string;
}

/** Fields that are never sent to the back end. */
export interface LocalNirvasa extends Pick<SummaryRecord, 'otpVerified' | 'quoteStatus'> {
  /** The price of one payment at each frequency. A saved quote has only the chosen one. */
  prices: Partial<Record<Frequency, number>>;
  policyStartDate?: string;
  /** `offline` as it is written in the saved quote, for example "Y". Requests repeat it like this. */
  offlineAsTold?: string;
  /** Whether a signed form is on file, even if it is no longer valid. */
  hasSignedForm?: YesNo;
}

export function newNirvasaQuote(): RootObject {
  return {
    quoteId: '',
    ...NEW_SALE_FLAGS,
    declarationsReject: 'No',
    rejectComment: '',
    eKYCVerified: 'No',
    authenticationDetails: {},
    product: { sumInsured: '500000', installmentTerm: '1' },
    insuredDetails: [newNirvasaInsured('Self')],
    proposerDetails: { form60: 'No', form49: 'No' },
    existingInsurerData: [],
    prices: {},
  };
}

export function newNirvasaInsured(relationshipWithProposer: string): NirvasaInsured {
  return { relationshipWithProposer, firstName: '', lastName: '', gender: '', dateOfBirth: '' };
}

/** Returns a key that identifies the nominee, or '' if no nominee is named. */
export function nomineeKey(proposer: RootObject['proposerDetails']): string {
  const { nomineeDateOfBirth, nomineeFirstName, nomineeLastName } = proposer;
  return createPersonKey({
    firstName: nomineeFirstName,
    lastName: nomineeLastName,
    dateOfBirth: nomineeDateOfBirth,
  });
}

/**
 * Returns the proposer's details. If the nominee is insured, adds a missing relationship and gender from there. They
 * aren't kept in the record, because a merge would treat them as values from the saved quote, and as deleted there with
 * another nominee.
 */
export function proposerWithNomineeRelation({
  insuredDetails,
  proposerDetails: proposer,
}: RootObject): RootObject['proposerDetails'] {
  const nominee = nomineeKey(proposer);
  const insuredNominee =
    nominee && insuredDetails.find((insured) => createPersonKey(insured) === nominee);
  if (!insuredNominee) return proposer;
  return {
    ...proposer,
    nomineeRelationship: proposer.nomineeRelationship || insuredNominee.relationshipWithProposer,
    nomineeGender: proposer.nomineeGender || insuredNominee.gender,
  };
}
