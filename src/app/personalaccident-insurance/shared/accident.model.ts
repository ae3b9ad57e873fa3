import { AuthenticationData, ExistingInsurerData, YesNo } from '../../common/common.model';
import { KycRecord } from '../../common/kyc/shared-kyc';
import { ProposerDetails } from '../../common/product/describe';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Insured } from '../../common/proposal/insured.rules';
import { TaxPapers } from '../../common/proposal/tax-papers.rules';
import { BankInfo } from '../../common/quote/bank-details';
import { SummaryRecord } from '../../common/summary/summary.rules';

/** The fields that the records of accident and loan insurance share. */
export interface AccidentRecord extends SummaryRecord, KycRecord, LocalAccident {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  product: AccidentProduct;
  /** The first one is the proposer. */
  insuredDetails: AccidentInsured[];
  proposerDetails: AccidentProposer;
  /** Previous insurers. Undefined in a reopened quote if the reply omits them. */
  existingInsurerData?: ExistingInsurerData[];
  /** Only in sales by a partner bank. Undefined in a reopened quote if the reply omits it. */
  bankinfo?: BankInfo;
  /** "STP" if no underwriter has to review the quote. */
  referalReason: string;
  /** The next six fields contain the placeholders in `NO_CAMPAIGN`. They are set if the sale began in this browser. */
  utmCampign?: string;
  utmContent?: string;
  utmMedium?: string;
  utmSource?: string;
  utmTerm?: string;
  source?: string;
}

/** Fields that aren't sent to the back end. */
export interface LocalAccident {
  price?: AccidentPrice;
}

/** The fields that switch optional covers on, with the field of each cover's premium. */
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
  /** Describes an occupation that isn't in the list. */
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

/** Amounts before taxes. Optional covers have a premium even while they are off. */
export type Premiums = Record<'baseCoverPremium' | (typeof PREMIUM_FIELDS)[CoverField], number>;

export interface AccidentPrice extends Premiums {
  finalPremium: number;
  totalTaxValue: number;
  /** The premiums of each insured person, in the order of `insuredDetails`. */
  people: readonly Premiums[];
  startDate: string;
  expiryDate: string;
}

export function newInsuredPerson(relationshipWithProposer: string): AccidentInsured {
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
    insuredDetails: [newInsuredPerson('Self')],
    proposerDetails: newProposer(),
  };
}

/** Placeholders that the back end requires after the first price, because the app doesn't know a sale's campaign. */
export const NO_CAMPAIGN = {
  utmCampign: 'string',
  utmContent: 'string',
  utmMedium: 'string',
  utmSource: 'string',
  utmTerm: 'string',
  source: 'string',
} satisfies Partial<AccidentRecord>;

/** Adds taxes to an amount, at the same rate as in the price. */
export function addTaxesToAmount(
  { finalPremium, totalTaxValue }: AccidentPrice,
  amount: number,
): number {
  return Math.round((amount * finalPremium) / (finalPremium - totalTaxValue));
}
