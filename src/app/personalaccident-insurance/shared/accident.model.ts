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
  /** The first insured person is the proposer. */
  insuredDetails: AccidentInsured[];
  proposerDetails: AccidentProposer;
  /** The customer's previous insurers. Undefined if a saved quote omits them. */
  existingInsurerData?: ExistingInsurerData[];
  /** Details such as the relationship manager, if a partner bank sells the policy. Saved quotes can omit them. */
  bankinfo?: BankInfo;
  /** Why an underwriter has to review the quote. '', "No" and "STP" mean that no review is needed. */
  referalReason: string;
  /** This field and the five below contain the placeholders from `NO_CAMPAIGN`, or are missing. */
  utmCampign?: string;
  utmContent?: string;
  utmMedium?: string;
  utmSource?: string;
  utmTerm?: string;
  source?: string;
}

/** Fields of the record that aren't sent to the back end. */
export interface LocalAccident {
  price?: AccidentPrice;
}

/** For each optional cover, maps the field with the customer's choice to the field with the premium. */
export const COVER_PREMIUM_FIELDS = {
  ttdSelected: 'premiumForTTD',
  hospitalisationCoverSelected: 'premiumForHE',
  educationGrantSelected: 'premiumForEG',
} as const;
export type CoverField = keyof typeof COVER_PREMIUM_FIELDS;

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
  /** The occupation as typed, if it isn't in the list. */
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

/** Premiums before taxes, including those of optional covers that aren't chosen. */
export type Premiums = Record<
  'baseCoverPremium' | (typeof COVER_PREMIUM_FIELDS)[CoverField],
  number
>;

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

/**
 * Placeholders for the marketing campaign, which this app doesn't know. The back end requires them in all requests
 * after the first price.
 */
export const NO_CAMPAIGN = {
  utmCampign: 'string',
  utmContent: 'string',
  utmMedium: 'string',
  utmSource: 'string',
  utmTerm: 'string',
  source: 'string',
} satisfies Partial<AccidentRecord>;

/** Returns the amount with taxes, at the tax rate of the given price. */
export function addTaxesToAmount(
  { finalPremium, totalTaxValue }: AccidentPrice,
  amount: number,
): number {
  return Math.round((amount * finalPremium) / (finalPremium - totalTaxValue));
}
