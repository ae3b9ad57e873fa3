import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  YesNo,
} from '../../common/common.model';
import { KycRecord } from '../../common/kyc/shared-kyc';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Insured } from '../../common/proposal/insured.rules';
import { personKey } from '../../common/record-people/people';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { LifestyleDetails, MedicalDetails, ProposerDetailsData } from '../shared/health.model';

/** How many payments a year. */
export const FREQUENCIES = ['1', '2', '4', '12'] as const;
export type Frequency = (typeof FREQUENCIES)[number];

export interface NirvasaInsured extends Insured {
  /** Missing as long as nobody has answered. */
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
  /** Missing where nobody knows it. */
  existingInsurerData?: ExistingInsurerData[];
  /** Comes with a saved quote, and goes back as it came. */
  agentdetails?: object;
  autoRenewal?: YesNo;
  /** "STP": no underwriter has to look at it. */
  source?: string;
}

/** What stays in the browser. */
export interface LocalNirvasa extends Pick<SummaryRecord, 'otpVerified' | 'quoteStatus'> {
  /** What one payment costs. A saved quote knows only its own. */
  prices: Partial<Record<Frequency, number>>;
  policyStartDate?: string;
  /** As the saved quote writes `offline`. It goes back so. */
  offlineAsTold?: string;
  /** The signed form is on file, whether it still counts or not. */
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

/** Who the nominee is; '' as long as nobody is named. */
export function nomineeKey(proposer: RootObject['proposerDetails']): string {
  const { nomineeDateOfBirth, nomineeFirstName, nomineeLastName } = proposer;
  return personKey({
    firstName: nomineeFirstName,
    lastName: nomineeLastName,
    dateOfBirth: nomineeDateOfBirth,
  });
}

/**
 * With what an insured nominee is to the proposer, where nobody has told it. Not for the record: the saved quote would
 * seem to have told it, and to have taken it back with another nominee.
 */
export function proposerWithNomineeRelation({
  insuredDetails,
  proposerDetails: proposer,
}: RootObject): RootObject['proposerDetails'] {
  const nominee = nomineeKey(proposer);
  const insuredNominee =
    nominee && insuredDetails.find((insured) => personKey(insured) === nominee);
  if (!insuredNominee) return proposer;
  return {
    ...proposer,
    nomineeRelationship: proposer.nomineeRelationship || insuredNominee.relationshipWithProposer,
    nomineeGender: proposer.nomineeGender || insuredNominee.gender,
  };
}
