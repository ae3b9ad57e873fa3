/*
 * Describes the Hemavara record and decides whether it can be priced and whether it is complete.
 * There are two styles of check: `checkRecord` and its helpers throw a `Refusal`, while the
 * `missing` functions return a message, or an empty string if nothing is missing. `sections` picks
 * the insured parts by `typeOfPolicy`, so details left over from an earlier choice are neither
 * checked nor priced. The functions read the record and don't change it.
 */
import { need, Refusal } from './core';
import { ageOf, readDate } from './dates';
import { Product, YesNo } from './store';
import { AuthenticationBlock } from './users';

type Flag = string | null | undefined;

/** The building, as far as it decides on prices and refusals. */
export interface HomeShield {
  /**
   * Amounts and terms can arrive as numbers or as text, so the checks convert them with `Number`
   * before comparing.
   */
  buildingSI?: number | string;
  compoundwallSI?: number | string;
  costOfConstruction?: number | string;
  periodOfInsurance?: number | string;
  coverTerrorismRisk?: Flag;
  esclationBenefits?: Flag;
  lossOfRent?: Flag;
  /**
   * Neither this nor `acNoOfMonths` may exceed the policy term in months. Left out, they become
   * NaN or 0 and pass.
   */
  noOfMonths?: number | string | null;
  alternateAccommodation?: Flag;
  acNoOfMonths?: number | string | null;
  listPAInsuredDetails?: object[];
}

export interface HomeContent {
  periodOfInsurance?: number | string;
  contentsValue?: number | string | null;
  appliancesValue?: number | string | null;
  externalEquipmentsValue?: number | string | null;
  mobileEquipmentsValue?: number | string | null;
  jewelleryValuablesValue?: number | string | null;
  paintingValuablesValue?: number | string | null;
  baggageValue?: number | string | null;
  listPACoverEmployees?: object[];
}

export interface HemavaraRecord {
  quoteId?: string;
  auth?: AuthenticationBlock;
  usertype?: string;
  eKYCVerified?: YesNo;
  submitproposaltoOperations?: YesNo;
  homeProduct: {
    typeOfPolicy: 'Home Building' | 'Home Content' | 'Both';
    homeShield?: HomeShield | null;
    homeContent?: HomeContent | null;
    propertyDetails?: {
      address1?: string;
      city?: string;
      state?: string;
      pincode?: number | string;
      floorNumber?: number | string;
    };
  };
  proposer: {
    firstName?: string;
    lastName?: string;
    dateofBirth?: string;
    gender?: string;
    mobileNumber?: string | number;
    email?: string;
    panNumber?: string;
    form60?: YesNo;
    uploadForm?: string;
    addressLine1?: string;
    city?: string;
    state?: string;
    pincode?: number | string;
    nomineFirstName?: string;
  };
}

export const HEMAVARA: Product<HemavaraRecord> = {
  name: 'Hemavara',
  letters: 'HMV',
  // `??` steps in for null and undefined only, so an empty proposer city stays empty and isn't
  // replaced by the property's.
  customer: ({ proposer, homeProduct }) => ({
    firstName: proposer.firstName ?? '',
    lastName: proposer.lastName ?? '',
    birthDate: proposer.dateofBirth ?? '',
    mobile: String(proposer.mobileNumber ?? ''),
    email: proposer.email ?? '',
    pan: proposer.panNumber ?? '',
    city: proposer.city ?? homeProduct.propertyDetails?.city ?? '',
  }),
  // An empty string is falsy, so the proposer is checked only once the property has nothing
  // missing. One message is returned at a time.
  missing: (record) => missingProperty(record) || missingProposer(record.proposer),
  zone: () => '',
};

/**
 * The amounts that `checkContent` adds up. `as const` keeps the names as literal types, which lets
 * `content[name]` type-check.
 */
const CONTENT_VALUES = [
  'contentsValue',
  'appliancesValue',
  'externalEquipmentsValue',
  'mobileEquipmentsValue',
  'jewelleryValuablesValue',
  'paintingValuablesValue',
  'baggageValue',
] as const;

/** The sections that the policy has. The other one may be left over from an earlier choice. */
export function sections({ homeProduct }: HemavaraRecord) {
  const { typeOfPolicy, homeShield, homeContent } = homeProduct;
  return {
    shield: typeOfPolicy === 'Home Content' ? undefined : homeShield,
    content: typeOfPolicy === 'Home Building' ? undefined : homeContent,
  };
}

/**
 * Ignores case, so "Yes", "yes" and "Y" all count. Null, undefined and other text mean no.
 */
export function isYes(flag: Flag): boolean {
  return ['yes', 'y'].includes(flag?.toLowerCase() ?? '');
}

/** Refuses what no price can be given for. */
export function checkRecord(record: HemavaraRecord): void {
  need(record, 'homeProduct', 'proposer');
  const { typeOfPolicy } = record.homeProduct;
  // The declared type isn't enforced on data that arrives at run time. Without this test,
  // `sections` would treat an unknown type like 'Both'.
  if (!['Home Building', 'Home Content', 'Both'].includes(typeOfPolicy)) {
    throw new Refusal('Choose what is to be insured');
  }
  const { shield, content } = sections(record);
  // An insured section that is absent is checked as an empty object, so it ends in a refusal
  // instead of a TypeError.
  if (typeOfPolicy !== 'Home Content') checkShield(shield ?? {}, record.usertype);
  if (typeOfPolicy !== 'Home Building') checkContent(content ?? {}, typeOfPolicy === 'Both');
}

function checkShield(shield: HomeShield, usertype = ''): void {
  const { buildingSI, costOfConstruction, periodOfInsurance } = shield;
  // The comparison is negated so that NaN, from a missing or unreadable sum, is refused too. The
  // cost of construction below is tested the same way.
  if (!(Number(buildingSI) > 0)) throw new Refusal('The sum insured of the building is missing');
  checkPeriod(periodOfInsurance);
  // A cost of 1500 passes for these three user types and is refused for others. Both limits are
  // inclusive.
  const least = ['ruvivoUser', 'zozezaUser', 'ostrelUser'].includes(usertype) ? 100 : 2000;
  if (!(Number(costOfConstruction) >= least && Number(costOfConstruction) <= 7500)) {
    throw new Refusal(`The cost of construction must lie between ${least} and 7500 a square foot`);
  }
  // A policy of 1 year allows up to 12 months of rent, so 13 is refused. `checkPeriod` has run by
  // now, so `months` is a real number.
  const months = 12 * Number(periodOfInsurance);
  if (Number(shield.noOfMonths) > months || Number(shield.acNoOfMonths) > months) {
    throw new Refusal(`Rent can be covered for at most ${months} months`);
  }
}

function checkContent(content: HomeContent, withBuilding: boolean): void {
  checkPeriod(content.periodOfInsurance);
  // Absent values count as 0. Contents of 400000 and appliances of 150000 give 550000, which lies
  // within both limits.
  const total = CONTENT_VALUES.reduce((sum, name) => sum + Number(content[name] ?? 0), 0);
  if (total > 2500000) throw new Refusal('Contents can be insured for at most 25 lakh');
  // The lower limit holds for contents insured alone: 60000 is refused there but accepted together
  // with a building.
  if (total < 100000 && !withBuilding) throw new Refusal('Contents are insured from 1 lakh');
}

function checkPeriod(years: number | string | undefined): void {
  // Accepts whole years, also as text: "2" passes, while 0, 1.5, 31 and undefined are refused.
  if (!(Number.isInteger(Number(years)) && Number(years) >= 1 && Number(years) <= 30)) {
    throw new Refusal('The policy can run for 1 to 30 years');
  }
}

export function missingProperty({ homeProduct }: HemavaraRecord): string {
  // Without property details, the empty object leaves all fields undefined, and the first test
  // reports the address.
  const { address1, city, state, pincode, floorNumber } = homeProduct.propertyDetails ?? {};
  if (!address1 || !city || !state) return 'The address of the property is incomplete';
  // A missing PIN code becomes the text "undefined", which fails the pattern like any other wrong
  // value.
  if (!/^\d{6}$/.test(String(pincode))) return 'The PIN code of the property must have 6 digits';
  return Number(floorNumber ?? 1) ? '' : 'The floor must be 1 or higher';
}

function missingProposer(proposer: HemavaraRecord['proposer']): string {
  const birth = readDate(proposer.dateofBirth);
  if (!proposer.firstName || !proposer.gender || !birth) {
    return "The proposer's name, birth date or gender is missing";
  }
  if (ageOf(birth) < 18) return 'The proposer must be 18 or older';
  if (!/^\d{10}$/.test(String(proposer.mobileNumber)) || !proposer.email) {
    return "The proposer's mobile number or e-mail address is missing";
  }
  if (!proposer.addressLine1 || !proposer.city || !proposer.state) {
    return "The proposer's address is incomplete";
  }
  if (!/^\d{6}$/.test(String(proposer.pincode))) return 'The PIN code must have 6 digits';
  if (!proposer.nomineFirstName) return 'The nominee is missing';
  // A PAN that is given must fit the pattern, as "ABCPM4321K" does; lower-case letters fail. Form
  // 60 counts only when there is no PAN.
  if (proposer.panNumber) {
    return /^[A-Z]{5}\d{4}[A-Z]$/.test(proposer.panNumber) ? '' : 'The PAN is not valid';
  }
  return proposer.form60 === 'Yes' && proposer.uploadForm ? '' : 'Give a PAN or a signed Form 60';
}
