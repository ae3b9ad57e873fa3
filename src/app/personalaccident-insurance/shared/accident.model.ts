import { AuthenticationData, ExistingInsurerData, YesNo } from '../../common/common.model';
import { KycRecord } from '../../common/kyc/shared-kyc';
import { ProposerDetails } from '../../common/product/describe';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Insured } from '../../common/proposal/insured.rules';
import { TaxPapers } from '../../common/proposal/tax-papers.rules';
import { BankInfo } from '../../common/quote/bank-details';
import { SummaryRecord } from '../../common/summary/summary.rules';

/** What the records of accident and loan cover have alike. */
export interface AccidentRecord extends SummaryRecord, KycRecord, LocalAccident {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  product: AccidentProduct;
  /** The proposer comes first. */
  insuredDetails: AccidentInsured[];
  proposerDetails: AccidentProposer;
  /** No saved quote tells it. Left out where nobody knows whether there is one. */
  existingInsurerData?: ExistingInsurerData[];
  /** Of a partner bank's sale. Left out where nobody knows what the back end holds. */
  bankinfo?: BankInfo;
  /** "STP": no underwriter has to look at it. */
  referalReason: string;
  /** Of a sale that began in this browser. */
  utmCampign?: string;
  utmContent?: string;
  utmMedium?: string;
  utmSource?: string;
  utmTerm?: string;
  source?: string;
}

/** What stays in the browser. */
export interface LocalAccident {
  /** The last one */
  price?: AccidentPrice;
}

/** The optional covers, by the fields of the record that switch them on, each with the name of its premium. */
export const PREMIUM_FIELDS = {
  ttdSelected: 'premiumForTTD',
  hospitalisationCoverSelected: 'premiumForHE',
  educationGrantSelected: 'premiumForEG',
} as const;
export type CoverField = keyof typeof PREMIUM_FIELDS;

export interface AccidentProduct extends Partial<Record<CoverField, YesNo>> {
  productName: string;
  sumInsured?: number;
  periodOfInsurance?: string;
  additionalSumInsured?: number;
  installmentTerm?: number;
}

export interface AccidentInsured extends Insured {
  occupationDesc?: string;
  sumInsured?: number;
  deathCoverLimit?: number;
  nomineeRelationship?: string;
  nomineeFirstName?: string;
  nomineeLastName?: string;
  nomineeDateOfBirth?: string;
  nomineeGender?: string;
}

export interface AccidentProposer extends ProposerDetails, Omit<TaxPapers, 'panNumber'> {
  gender?: string;
  occupation?: string;
  /** Of an occupation that the list doesn't have. */
  otherDescP?: string;
  address1?: string;
  address2?: string;
  address3?: string;
  address4?: string;
  city?: string;
  state?: string;
  pinCode?: string;
  aadharNumber?: string;
  gstNumber?: string;
  tpaName?: string;
  form49?: YesNo;
}

/** Before taxes, of an optional cover also while it is off. */
export type Premiums = Record<'baseCoverPremium' | (typeof PREMIUM_FIELDS)[CoverField], number>;

export interface AccidentPrice extends Premiums {
  finalPremium: number;
  totalTaxValue: number;
  /** What each insured person costs, in their order. */
  people: readonly Premiums[];
  startDate: string;
  expiryDate: string;
}

export function newPerson(relationshipWithProposer: string): AccidentInsured {
  return { relationshipWithProposer, firstName: '', lastName: '', gender: '', dateOfBirth: '' };
}

export function newProposer(): AccidentProposer {
  return { validatePan: 'No', form60: 'No', form49: 'No' };
}

export function newAccidentRecord(productName: string): AccidentRecord {
  return {
    quoteId: '',
    ...NEW_SALE_FLAGS,
    eKYCVerified: 'No',
    referalReason: '',
    authenticationDetails: {},
    product: { productName },
    insuredDetails: [newPerson('Self')],
    proposerDetails: newProposer(),
  };
}

/** Nobody knows the campaign behind a sale: the back end wants to hear so from its first price on. */
export const NO_CAMPAIGN = {
  utmCampign: 'string',
  utmContent: 'string',
  utmMedium: 'string',
  utmSource: 'string',
  utmTerm: 'string',
  source: 'string',
} satisfies Partial<AccidentRecord>;

/** An amount that is told before taxes, as it changes the price. */
export function withTaxes({ finalPremium, totalTaxValue }: AccidentPrice, amount: number): number {
  return Math.round((amount * finalPremium) / (finalPremium - totalTaxValue));
}
