import { isYes } from '../../common/backend/reply-values';
import { AuthenticationData, QuoteFlags, YesNo } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import type { BankInfo } from '../../common/quote/bank-details';

/** "Yes" or "No", with or without a capital letter, because products and replies write it differently. */
export type YesNoAnyCase = YesNo | 'yes' | 'no';

export type TypeOfPolicy = 'Home Building' | 'Home Content' | 'Both';

/** Policy terms to choose from, in years. */
export const TERM_OPTIONS = ['1', '2', '3', '5', '10'];

export const COVERS_BY_TERM_HINT =
  '“Terrorism” is included for one year, “Escalation benefit” for a longer term';

interface Taxes {
  cgst?: number;
  sgst?: number;
  igst?: number;
  utgst?: number;
  /** A tax that only the prices of single sections have, not the total price. */
  kcess?: number;
}

/** The price of one section, or of building and contents together. */
interface Price extends Taxes {
  premium?: number;
  grossPremium?: number;
  serviceTax?: number;
}

interface SectionPrice extends Price {
  quoteId?: string;
  referralStatus?: string;
  policyStartDate?: string;
  policyEndDate?: string;
  longTermDiscount?: number;
  terrorismPremium?: number;
}

/** A person whose accident cover belongs to the building section of the policy. */
export interface ListPAInsuredDetail {
  relationshipWithProposer: 'SELF' | 'SPOUSE';
  sumInsured: number;
  firstName?: string;
  lastName?: string;
  dateOfBirth?: string;
  occupation?: string;
  gender?: string;
  nomineeName?: string;
  nomineeDob?: string;
  nomineeGender?: string;
  nomineeOccupation?: string;
  relationshipWithIsnured?: string;
}

/**
 * A person whose accident cover belongs to the policy's section for the contents. Some fields have other names than in
 * `ListPAInsuredDetail`. Quotes from other sales channels may list more people than the proposer and the spouse.
 */
export interface ListPACoverEmployee {
  relationshipWithProposer?: string;
  sumInsured: number;
  name?: string;
  lastName?: string;
  dateofBirth?: string;
  occupation?: string;
  gender?: string;
  nomineeName?: string;
  nomineeDob?: string;
  nomineeGender?: string;
  nomineeOccupation?: string;
  insuredRelationship?: string;
}

/** The building section of a home policy. */
export interface HomeShield extends SectionPrice {
  proposerOwnerSame: YesNo;
  sqftAreaBuilt?: number;
  costOfConstruction?: number;
  buildingSquareMtr?: number | string;
  costOfConstructionPerSquareMtr?: number | string;
  buildingSI?: number;
  compoundwallSI: number;
  /** Sum insured for the landscape, only in the product Domvela. */
  landscapeSI?: number;
  totalSI?: number;
  /** The customer's `coverTerrorismRisk` for a one-year term, restored after a longer term. Not sent. */
  periodOfInsurance?: number;
  buildingAge?: string;
  esclationBenefits: YesNoAnyCase;
  coverTerrorismRisk: YesNoAnyCase;
  /** The customer's `coverTerrorismRisk` for one year, to restore after a longer term. Not sent to the back end. */
  terrorismForOneYear?: YesNoAnyCase;
  lossOfRent: YesNoAnyCase;
  noOfMonths?: number | null;
  alternateAccommodation: YesNoAnyCase;
  acNoOfMonths?: number | null;
  hypothecatedBankFinance: YesNoAnyCase;
  paCoverInsured: YesNoAnyCase;
  paRelationShipSelf: boolean;
  paRelationShipSpouse: boolean;
  listPAInsuredDetails?: ListPAInsuredDetail[];
  noPACoverInsured?: number;
  planName?: string;
  agentId?: string;
  twentyPersentageOfSI?: YesNoAnyCase;
  netPremium?: number;
  buildingPremium?: number;
  compoundWallPremium?: number;
  paPremium?: number;
  lossOfRentPremium?: number;
  accomodationPremium?: number;
}

export interface HomeContent extends SectionPrice {
  proposerOwnerSame: YesNo;
  contents: YesNoAnyCase;
  contentsValue?: number | null;
  appliances: YesNoAnyCase;
  appliancesValue?: number | null;
  externalEquipments: YesNoAnyCase;
  externalEquipmentsValue?: number | null;
  mobileEquipments: YesNoAnyCase;
  mobileEquipmentsValue?: number | null;
  jewelleryValuables: YesNoAnyCase;
  jewelleryValuablesValue?: number | null;
  paintingValuables: YesNoAnyCase;
  paintingValuablesValue?: number | null;
  baggage: YesNoAnyCase;
  baggageValue?: number | null;
  /** Only Domvela offers this cover. */
  thirdPartyLiability?: YesNoAnyCase;
  thirdPartyLiabilityValue?: number | null;
  /** Only Domvela offers this cover. */
  tempResettlement?: YesNoAnyCase;
  tempResettlementValue?: number | null;
  /** Only Domvela offers this cover. */
  lossofCash?: YesNoAnyCase;
  lossofCashValue?: number | null;
  /** Whether each piece of jewellery or art is worth ₹1 lakh or less. Only the product Hemavara asks. */
  perItemLimit?: YesNoAnyCase;
  paCoverEmployees: YesNoAnyCase;
  paRelationShipSelf: boolean;
  paRelationShipSpouse: boolean;
  listPACoverEmployees?: ListPACoverEmployee[];
  noPACoverEmployees?: number;
  periodOfInsurance?: number;
  planName?: string;
  clientCode?: string;
  /** Holds the premium, despite its name. */
  totalSI?: number;
  contentsPremium?: number;
  appliancesPremium?: number;
  mobileEquipmentPremium?: number;
  externalEquipmentPremium?: number;
  jewelleryValuablePremium?: number;
  paintingValuablePremium?: number;
  paCoverPremium?: number;
  valuebleContents?: number;
}

export interface PropertyDetails {
  /** Whether the proposer lives in the insured home. */
  commAddrSame?: YesNoAnyCase;
  address1?: string;
  address2?: string;
  address3?: string;
  address4?: string;
  area?: string;
  city?: string | null;
  district?: string | null;
  state?: string;
  pincode?: number;
  floorNumber?: number;
  /** Exact age of a building that is older than 30 years. */
  actualYears?: number;
}

/** What the policy insures, with its price. A section that isn't insured is null. */
export interface HomeProduct extends Price {
  typeOfPolicy?: TypeOfPolicy;
  propertyDetails: PropertyDetails;
  homeShield: HomeShield | null;
  homeContent: HomeContent | null;
  agentId?: string;
  product?: string;
  isCombo?: boolean;
}

export interface HomeProposer {
  firstName?: string;
  middleName?: string;
  lastName?: string;
  dateofBirth?: string;
  gender?: string;
  mobileNumber?: string;
  email?: string;
  occupation?: string;
  panNumber?: string;
  aadharNumber?: string;
  validatePan: YesNo;
  addressLine1?: string;
  addressLine2?: string;
  addressLine3?: string;
  addressLine4?: string;
  area?: string;
  city?: string;
  district?: string;
  state?: string;
  pincode?: number;
  permanentAddress1?: string;
  permanentAddress2?: string;
  permanentAddress3?: string;
  permanentAddress4?: string;
  permanentCity?: string;
  permanentState?: string;
  nomineFirstName?: string;
  nomineLastName?: string;
  nomineeDOB?: string;
  nomineeGender?: string;
  nomineeOccupation?: string;
  nomineeRelationShipWithProposer?: string;
  /** Whether the KYC check is done. Only Domvela stores this here. Hemavara stores it in the record itself. */
  kycDone?: YesNo;
  cKycNumber?: string;
  /** The signed Form 60 as Base64 text. */
  uploadForm?: string;
  fileName?: string;
}

export interface HomePolicyRecord extends QuoteFlags {
  otpVerified: boolean;
  referalStatus: string;
  declarationsReject: YesNo;
  rejectComment: string;
  submitproposaltoOperations: YesNo;
  /** Whether there is a loan on the home. Undefined until answered. Domvela stores this in the building section. */
  isLoanApplicable?: boolean;
  homeProduct: HomeProduct;
  proposer: HomeProposer;
  auth?: AuthenticationData;
  quoteId?: string;
  /** Status of the saved quote: "B" means paid. */
  quoteStatus?: string;
  process?: string;
  bankinfo?: BankInfo;
  agentdetails?: { agentId?: string };
  /** Code of an agent of the partner bank Zozeza. These agents have no sign-in. */
  zozezaAgent?: string;
}

const INSURED_PARTS_TEXTS: Readonly<Record<string, string>> = {
  'Home Building': 'Building',
  'Home Content': 'Contents',
  Both: 'Building and contents',
} satisfies Record<TypeOfPolicy, string>;

export function getInsuredPartsText(typeOfPolicy = ''): string {
  return INSURED_PARTS_TEXTS[typeOfPolicy] ?? 'Nothing chosen yet';
}

/** Returns the price of the insured section, or the total if both sections are insured. */
export function getPolicyPrice({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): Price | null {
  if (homeProduct.typeOfPolicy === 'Home Building') return homeProduct.homeShield;
  return homeProduct.typeOfPolicy === 'Home Content' ? homeProduct.homeContent : homeProduct;
}

/** Returns the policy's term, which is the same for both sections. */
export function getTermInYears({ homeProduct }: Pick<HomePolicyRecord, 'homeProduct'>): number {
  const { homeShield, homeContent } = homeProduct;
  return (homeShield ?? homeContent)?.periodOfInsurance ?? 0;
}

/** Returns the policy's first and last day as dd/MM/yyyy. Some quotes have these dates in only one section. */
export function getPolicyPeriod({ homeProduct }: Pick<HomePolicyRecord, 'homeProduct'>): string[] {
  const { homeContent, homeShield } = homeProduct;
  const section = homeShield?.policyStartDate ? homeShield : (homeContent ?? homeShield);
  return [
    formatDateFromReply(section?.policyStartDate),
    formatDateFromReply(section?.policyEndDate),
  ];
}

/** Returns the names of the building's chosen covers, for example "Loss of rent for 6 months" and "Terrorism". */
export function getRentAndTerrorismTexts(record: Pick<HomePolicyRecord, 'homeProduct'>): string[] {
  const coversTerrorism = isYes(record.homeProduct.homeShield?.coverTerrorismRisk);
  return [...getRentCoverTexts(record), ...(coversTerrorism ? ['Terrorism'] : [])];
}

export function getRentCoverTexts({
  homeProduct,
}: Pick<HomePolicyRecord, 'homeProduct'>): string[] {
  const building = homeProduct.homeShield;
  const monthsText = (count?: number | null) => `${count} ${count === 1 ? 'month' : 'months'}`;
  return [
    isYes(building?.lossOfRent) ? `Loss of rent for ${monthsText(building!.noOfMonths)}` : '',
    isYes(building?.alternateAccommodation)
      ? `Rent for another home for ${monthsText(building!.acNoOfMonths)}`
      : '',
  ].filter(Boolean);
}

export function sumTaxes({ cgst = 0, sgst = 0, igst = 0, utgst = 0, kcess = 0 }: Taxes): number {
  return cgst + sgst + igst + utgst + kcess;
}

export function getContentsSumInsured(contents: HomeContent): number {
  const goodsSums = [
    contents.contentsValue,
    contents.appliancesValue,
    contents.externalEquipmentsValue,
    contents.mobileEquipmentsValue,
    contents.jewelleryValuablesValue,
    contents.paintingValuablesValue,
    contents.baggageValue,
  ];
  return goodsSums.reduce<number>((sum, value) => sum + (value ?? 0), 0);
}
