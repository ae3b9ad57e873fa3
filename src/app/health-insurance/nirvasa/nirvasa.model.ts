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

/** The possible numbers of payments a year. */
export const PAYMENT_FREQUENCIES = ['1', '2', '4', '12'] as const;
export type PaymentFrequency = (typeof PAYMENT_FREQUENCIES)[number];

export interface NirvasaInsured extends Insured {
  /** The answers to the health questions. Missing until the person has answered them. */
  medicalDetailsData?: Partial<MedicalDetails>;
  lifestyleDetailsData?: Partial<LifestyleDetails>;
  additionMedicalDetails?: {
    additionMedicalQuestionInfo?: (AdditionMedicalDetail & { required1?: 'true' })[];
  };
}

export interface RootObject extends SummaryRecord, KycRecord, NirvasaLocalFields {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  declarationsReject: YesNo;
  rejectComment: string;
  product: { sumInsured: string; installmentTerm: PaymentFrequency };
  insuredDetails: NirvasaInsured[];
  proposerDetails: Partial<ProposerDetailsData>;
  /** The customer's previous insurers. [] if there are none, undefined if the saved quote omits them. */
  existingInsurerData?: ExistingInsurerData[];
  /** The agent's details from a saved quote. Requests send them back unchanged. */
  agentdetails?: object;
  autoRenewal?: YesNo;
  /** "STP" if no underwriter has to review the quote. */
  source?: string;
}

/** Fields of the record that requests leave out. */
export interface NirvasaLocalFields extends Pick<SummaryRecord, 'otpVerified' | 'quoteStatus'> {
  /**
   * The price of one payment, by the number of payments a year. A saved quote has only the price for the chosen number.
   */
  prices: Partial<Record<PaymentFrequency, number>>;
  policyStartDate?: string;
  /** The value of `offline` in the saved quote, for example "Y" instead of "Yes". Requests send it back unchanged. */
  offlineAsTold?: string;
  /** Whether the back end has a signed proposal form, even if the form is outdated. */
  hasSignedForm?: YesNo;
}

export function newNirvasaRecord(): RootObject {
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

export function createNomineeKey(proposer: RootObject['proposerDetails']): string {
  const { nomineeDateOfBirth, nomineeFirstName, nomineeLastName } = proposer;
  return createPersonKey({
    firstName: nomineeFirstName,
    lastName: nomineeLastName,
    dateOfBirth: nomineeDateOfBirth,
  });
}

/**
 * Returns the proposer's details. If the nominee is also insured, fills in the nominee's relationship and gender from
 * the insured person. The record doesn't store these two values: saved quotes omit them, so it would look as if another
 * user had deleted them.
 */
export function getProposerWithNomineeDetails({
  insuredDetails,
  proposerDetails: proposer,
}: RootObject): RootObject['proposerDetails'] {
  const nomineeKey = createNomineeKey(proposer);
  const insuredNominee =
    nomineeKey && insuredDetails.find((insured) => createPersonKey(insured) === nomineeKey);
  if (!insuredNominee) return proposer;
  return {
    ...proposer,
    nomineeRelationship: proposer.nomineeRelationship || insuredNominee.relationshipWithProposer,
    nomineeGender: proposer.nomineeGender || insuredNominee.gender,
  };
}
