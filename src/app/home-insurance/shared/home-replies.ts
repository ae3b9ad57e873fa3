import { accepted, Outcome, refusalIn, refused } from '../../common/backend/outcome';
import {
  APPROVAL,
  paymentReader,
  ProposalReply,
  refusedProposal,
} from '../../common/backend/product-replies';
import { flagsIn, FlagsReply, toldFlags, toldMarkers } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { Flag, isYes, needed } from '../../common/backend/reply-values';
import { GProposal, QuoteFlags, YesNo } from '../../common/common.model';
import { toPaise } from '../../common/fields/money';
import { withEmptyLines } from './home-address';
import {
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeShield,
  pricedPart,
  TypeOfPolicy,
} from './home.model';

export const HOME_NUMBERS = named(
  'sumInsured periodOfInsurance pincode grossPremium igst cgst sgst utgst premium serviceTax',
  'kcess sqftAreaBuilt costOfConstruction buildingSquareMtr costOfConstructionPerSquareMtr',
  'buildingSI compoundwallSI landscapeSI totalSI noOfMonths acNoOfMonths noPACoverInsured',
  'netPremium buildingPremium compoundWallPremium paPremium lossOfRentPremium',
  'accomodationPremium longTermDiscount terrorismPremium floorNumber actualYears',
  'contentsValue appliancesValue externalEquipmentsValue mobileEquipmentsValue',
  'jewelleryValuablesValue paintingValuablesValue baggageValue thirdPartyLiabilityValue',
  'tempResettlementValue lossofCashValue noPACoverEmployees noEmployeesCompensation contentsPremium',
  'appliancesPremium mobileEquipmentPremium externalEquipmentPremium',
  'jewelleryValuablePremium paintingValuablePremium paCoverPremium valuebleContents',
);

/** What a home product costs, each section by itself and both together. */
export interface HomePremium {
  quoteId: string;
  homeProduct: Omit<HomeProduct, 'homeShield' | 'homeContent'> & {
    homeShield?: (HomeShield & Partial<QuoteFlags>) | null;
    homeContent?: (HomeContent & Partial<QuoteFlags>) | null;
  };
}

export interface HomeReply<T> {
  code?: string;
  data?: T;
  message?: string;
  fieldErrors?: { message: string }[];
}

type Asked = Pick<HomePolicyRecord, 'homeProduct'>;

export function readHomePremium(
  reply: HomeReply<HomePremium>,
  { homeProduct: { typeOfPolicy } }: Asked,
): Outcome<HomePremium> {
  const { data } = reply;
  if (!data?.quoteId) return refusal(reply);
  const homeProduct = readHomeProduct({ ...data.homeProduct, typeOfPolicy });
  return accepted({ quoteId: data.quoteId, homeProduct });
}

/** The answer to the saved property tells no price, only how far the sale has come. */
export function readHomeProperty(
  reply: HomeReply<{
    quoteId?: string;
    homeProduct?: Partial<Record<'homeShield' | 'homeContent', FlagsReply>>;
  }>,
): Outcome<Partial<QuoteFlags>> {
  const { code, data } = reply;
  if (code !== 'S-0001' || !data?.quoteId) return refusal(reply);
  const { homeContent, homeShield } = data.homeProduct ?? {};
  return accepted(flagsIn(homeContent ?? homeShield ?? {}));
}

/** How far the sale has come, as far as a saved quote tells it. */
export function progressIn(saved: object): Partial<QuoteFlags & Agreed & { otpVerified: boolean }> {
  const { otpVerified, ...flags }: FlagsReply & Partial<Record<'otpVerified' | Agreement, Flag>> =
    saved;
  return {
    ...toldFlags(flags),
    ...toldMarkers(flags, AGREEMENTS),
    ...(otpVerified !== undefined && { otpVerified: isYes(otpVerified) }),
  };
}

/** How the customer has agreed, if not by code. */
const AGREEMENTS = ['offline', 'offlineConsent', 'submitproposaltoOperations'] as const;
type Agreement = (typeof AGREEMENTS)[number];
type Agreed = Record<Agreement, YesNo>;

/** The answer to the saved proposer. */
export function readHomeProposer(reply: HomeReply<unknown>): Outcome {
  return reply.code === 'S-0003' ? accepted(undefined) : refusal(reply);
}

/**
 * With the price of what is insured, which must be there. Not every reply adds up that of both sections, and a saved
 * quote may have no property yet.
 */
export function readHomeProduct<P extends HomePremium['homeProduct']>(product: P) {
  const parts = partsIn(product);
  const read = {
    ...product,
    ...parts,
    propertyDetails: withEmptyLines(product.propertyDetails ?? {}),
  };
  if (read.typeOfPolicy === 'Both') {
    read.premium ??= sumOf(read.homeShield?.premium, read.homeContent?.premium);
  }
  needed(pricedPart({ homeProduct: read })?.premium);
  return read;
}

/** A part that isn't insured may come back empty, and not every reply names those that are. */
export function partsIn<P extends HomePremium['homeProduct']>(product: P) {
  const homeShield = insuredIn<NonNullable<P['homeShield']>>(product.homeShield);
  const homeContent = insuredIn<NonNullable<P['homeContent']>>(product.homeContent);
  const types: readonly [unknown, TypeOfPolicy][] = [
    [homeShield && homeContent, 'Both'],
    [homeShield, 'Home Building'],
    [homeContent, 'Home Content'],
  ];
  const typeOfPolicy = product.typeOfPolicy ?? types.find(([isInsured]) => isInsured)?.[1];
  return { homeShield, homeContent, typeOfPolicy };
}

function insuredIn<T extends object>(part?: object | null): T | null {
  return part && Object.keys(part).length ? (part as T) : null;
}

/** Contents of which nothing is insured cost nothing. */
function sumOf(building?: number, contents?: number): number | undefined {
  return building && contents !== undefined ? toPaise(building + contents) / 100 : undefined;
}

/**
 * Only its message approves a proposal, or sends the customer a link: what is merely saved may have to wait for an
 * underwriter. The signed form and the report of a payment need no approval, so a code says yes to them. What the
 * thank-you screen hands in looks like a form, but for `authData`.
 */
export function readHomeProposal(
  reply: Partial<ProposalReply> & { message?: string; statusCode?: string },
  proposal: GProposal & { sendMail?: 'No'; authData?: unknown },
): Outcome<string> {
  const { referralStatus, ruvivoPayment, sendProposerForm } = proposal;
  const { StatusCode, Message } = reply.SAVEDDETAILS ?? {};
  const { message = Message, statusCode = StatusCode } = reply;
  const isSaved = [StatusCode, statusCode].includes('S-001');
  const isForm = sendProposerForm === 'Yes' && referralStatus !== undefined && !proposal.authData;
  const isTaken = (isForm || !!ruvivoPayment) && isSaved;
  if (isTaken || message === APPROVAL) return accepted(message ?? '');
  const code = StatusCode ?? statusCode;
  // Asked only whether a proposal may go on, it was to send nothing.
  return code === 'E-054' && proposal.sendMail
    ? refused('The insurer has no data for this quote')
    : refusedProposal(Message ?? message, code);
}

/** What is recorded may still fail, such as a cheque. It is paid only if the reply says so. */
export const readHomePayment = paymentReader({ isPaid: false });

/** Each wrong field has a message of its own. */
export function refusal({ code, message, fieldErrors }: HomeReply<unknown>): Outcome<never> {
  if (!fieldErrors?.length) return refusalIn(message, code);
  return { ok: false, messages: fieldErrors.map((field) => field.message) };
}

const TAXES = ['cgst', 'sgst', 'igst', 'utgst'] as const;
const PRICE = ['premium', 'grossPremium', 'serviceTax', ...TAXES] as const;
const SECTION = [...PRICE, 'kcess', 'longTermDiscount', 'terrorismPremium'] as const;
const BUILDING = [
  ...SECTION,
  'buildingPremium',
  'compoundWallPremium',
  'paPremium',
  'lossOfRentPremium',
  'accomodationPremium',
] as const;
const CONTENTS = [
  ...SECTION,
  'contentsPremium',
  'appliancesPremium',
  'mobileEquipmentPremium',
  'externalEquipmentPremium',
  'jewelleryValuablePremium',
  'paintingValuablePremium',
  'paCoverPremium',
  'valuebleContents',
] as const;
const POLICY = ['quoteId', 'policyStartDate', 'policyEndDate'] as const;

/** Takes a new price into the record. What the customer has chosen stays as it is, and so do the days if it tells none. */
export function takePrice(record: HomePolicyRecord, premium: HomePremium): void {
  const { homeShield: building, homeContent: contents, typeOfPolicy } = record.homeProduct;
  const priced = premium.homeProduct;
  const { quoteId } = record;
  if (building && priced.homeShield) {
    copy([...POLICY, ...BUILDING], { ...daysOf(building), ...priced.homeShield }, building);
    building.netPremium = building.premium;
    record.quoteId = building.quoteId ?? premium.quoteId;
    record.referalStatus = priced.homeShield.referralStatus ?? record.referalStatus;
    // The back end tells the building's taxes twice, and wants them back so.
    if (TAXES.some((tax) => priced[tax] !== undefined)) copy(TAXES, priced, record.homeProduct);
  }
  if (contents && priced.homeContent) {
    copy(
      [...POLICY, ...CONTENTS, 'clientCode'],
      { ...daysOf(contents), ...priced.homeContent },
      contents,
    );
    contents.totalSI = contents.premium;
    record.quoteId = contents.quoteId ?? premium.quoteId;
    record.referalStatus = priced.homeContent.referralStatus ?? record.referalStatus;
  }
  if (typeOfPolicy === 'Both') {
    copy(PRICE, priced, record.homeProduct);
    record.quoteId = premium.quoteId;
    record.referalStatus = priced.homeShield?.referralStatus ?? record.referalStatus;
  }
  if (quoteId && record.quoteId !== quoteId) record.otpVerified = false; // the code was given for that one
}

function daysOf({ policyStartDate, policyEndDate }: HomeShield | HomeContent) {
  return { policyStartDate, policyEndDate };
}

function copy<T, K extends keyof T>(fields: readonly K[], from: Pick<T, K>, to: T): void {
  for (const field of fields) to[field] = from[field];
}
