import { createNumberFields } from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  Outcome,
  readRefusal,
  refusedOutcome,
} from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  createOfflinePaymentReader,
  ProposalReply,
  readProposalFailure,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readExistingFlags,
  readQuoteFlags,
  readSavedQuoteFlags,
} from '../../common/backend/quote-flags';
import { isYes, ReplyFlag, requireValue } from '../../common/backend/reply-values';
import { GProposal, QuoteFlags, YesNo } from '../../common/common.model';
import { toPaise } from '../../common/fields/money';
import { addMissingAddressLines } from './home-address';
import {
  getPolicyPrice,
  HomeContent,
  HomePolicyRecord,
  HomeProduct,
  HomeShield,
  TypeOfPolicy,
} from './home.model';

export const HOME_NUMBER_FIELDS = createNumberFields(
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

/** The quote number, and the prices of the building, the contents and both together. */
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

type PriceRequest = Pick<HomePolicyRecord, 'homeProduct'>;

export function readHomePremium(
  reply: HomeReply<HomePremium>,
  { homeProduct: { typeOfPolicy } }: PriceRequest,
): Outcome<HomePremium> {
  const { data } = reply;
  if (!data?.quoteId) return readHomeRefusal(reply);
  const homeProduct = readPricedHomeProduct({ ...data.homeProduct, typeOfPolicy });
  return acceptedOutcome({ quoteId: data.quoteId, homeProduct });
}

/** Reads the reply after saving the home's address. It has flags for the progress of the sale, but no price. */
export function readQuoteFlagsFromPropertyReply(
  reply: HomeReply<{
    quoteId?: string;
    homeProduct?: Partial<Record<'homeShield' | 'homeContent', FlagsReply>>;
  }>,
): Outcome<Partial<QuoteFlags>> {
  const { code, data } = reply;
  if (code !== 'S-0001' || !data?.quoteId) return readHomeRefusal(reply);
  const { homeContent, homeShield } = data.homeProduct ?? {};
  return acceptedOutcome(readQuoteFlags(homeContent ?? homeShield ?? {}));
}

/** Returns the flags in the saved quote that show the progress of the sale, such as `isPaymentDone`. */
export function readSaleProgressFlags(
  savedQuote: object,
): Partial<QuoteFlags & ConsentFlags & { otpVerified: boolean }> {
  const {
    otpVerified,
    ...flags
  }: FlagsReply & Partial<Record<'otpVerified' | ConsentFlag, ReplyFlag>> = savedQuote;
  return {
    ...readSavedQuoteFlags(flags),
    ...readExistingFlags(flags, CONSENT_FLAGS),
    ...(otpVerified !== undefined && { otpVerified: isYes(otpVerified) }),
  };
}

/** Flags for a customer's consent without a one-time code, for example on a signed form. */
const CONSENT_FLAGS = ['offline', 'offlineConsent', 'submitproposaltoOperations'] as const;
type ConsentFlag = (typeof CONSENT_FLAGS)[number];
type ConsentFlags = Record<ConsentFlag, YesNo>;

export function readProposerSaveReply(reply: HomeReply<unknown>): Outcome {
  return reply.code === 'S-0003' ? acceptedOutcome(undefined) : readHomeRefusal(reply);
}

/**
 * Returns the product with its price. Adds up the prices of building and contents if there is no total. Throws if a
 * price is missing.
 */
export function readPricedHomeProduct<P extends HomePremium['homeProduct']>(product: P) {
  const sections = readSectionsAndPolicyType(product);
  const productWithPrice = {
    ...product,
    ...sections,
    propertyDetails: addMissingAddressLines(product.propertyDetails ?? {}),
  };
  if (productWithPrice.typeOfPolicy === 'Both') {
    productWithPrice.premium ??= addPremiums(
      productWithPrice.homeShield?.premium,
      productWithPrice.homeContent?.premium,
    );
  }
  requireValue(getPolicyPrice({ homeProduct: productWithPrice })?.premium);
  return productWithPrice;
}

/**
 * Returns the insured sections, and the policy's type even if the reply omits it. A section that isn't insured becomes
 * null, because replies may have an empty object for it.
 */
export function readSectionsAndPolicyType<P extends HomePremium['homeProduct']>(product: P) {
  const homeShield = nullIfEmptySection<NonNullable<P['homeShield']>>(product.homeShield);
  const homeContent = nullIfEmptySection<NonNullable<P['homeContent']>>(product.homeContent);
  const policyTypesBySections: readonly [unknown, TypeOfPolicy][] = [
    [homeShield && homeContent, 'Both'],
    [homeShield, 'Home Building'],
    [homeContent, 'Home Content'],
  ];
  const typeOfPolicy =
    product.typeOfPolicy ?? policyTypesBySections.find(([isInsured]) => isInsured)?.[1];
  return { homeShield, homeContent, typeOfPolicy };
}

function nullIfEmptySection<T extends object>(section?: object | null): T | null {
  return section && Object.keys(section).length ? (section as T) : null;
}

/** Returns the total, or undefined if a price is missing. Contents can cost 0 if no goods are insured. */
function addPremiums(buildingPremium?: number, contentsPremium?: number): number | undefined {
  return buildingPremium && contentsPremium !== undefined
    ? toPaise(buildingPremium + contentsPremium) / 100
    : undefined;
}

/**
 * Reads the reply to a proposal or a link. Usually, its message must confirm the approval, because the status code only
 * says that the proposal is saved. For signed forms and reported payments, the status code is enough. Requests with
 * `authData` come from the thank-you screen, and never report a signed form.
 */
export function readHomeProposalReply(
  reply: Partial<ProposalReply> & { message?: string; statusCode?: string },
  proposal: GProposal & { sendMail?: 'No'; authData?: unknown },
): Outcome<string> {
  const { referralStatus, ruvivoPayment, sendProposerForm } = proposal;
  const { StatusCode, Message } = reply.SAVEDDETAILS ?? {};
  const { message = Message, statusCode = StatusCode } = reply;
  const isSaved = [StatusCode, statusCode].includes('S-001');
  const wasSignedFormSent =
    sendProposerForm === 'Yes' && referralStatus !== undefined && !proposal.authData;
  const isAccepted = (wasSignedFormSent || !!ruvivoPayment) && isSaved;
  if (isAccepted || message === APPROVAL_MESSAGE) return acceptedOutcome(message ?? '');
  const code = StatusCode ?? statusCode;
  // `sendMail: 'No'` means that nothing is sent to the customer, so the usual message "This was not sent" would be
  // wrong.
  return code === 'E-054' && proposal.sendMail
    ? refusedOutcome('The insurer has no data for this quote')
    : readProposalFailure(Message ?? message, code);
}

/**
 * Reads the reply for an offline payment. The quote is paid only if the reply says so, because a cheque may still
 * bounce.
 */
export const readHomePayment = createOfflinePaymentReader({ isPaid: false });

export function readHomeRefusal({
  code,
  message,
  fieldErrors,
}: HomeReply<unknown>): Outcome<never> {
  if (!fieldErrors?.length) return readRefusal(message, code);
  return { ok: false, messages: fieldErrors.map((field) => field.message) };
}

const TAX_FIELDS = ['cgst', 'sgst', 'igst', 'utgst'] as const;
const PRICE_FIELDS = ['premium', 'grossPremium', 'serviceTax', ...TAX_FIELDS] as const;
const SECTION_FIELDS = [...PRICE_FIELDS, 'kcess', 'longTermDiscount', 'terrorismPremium'] as const;
const BUILDING_FIELDS = [
  ...SECTION_FIELDS,
  'buildingPremium',
  'compoundWallPremium',
  'paPremium',
  'lossOfRentPremium',
  'accomodationPremium',
] as const;
const CONTENTS_FIELDS = [
  ...SECTION_FIELDS,
  'contentsPremium',
  'appliancesPremium',
  'mobileEquipmentPremium',
  'externalEquipmentPremium',
  'jewelleryValuablePremium',
  'paintingValuablePremium',
  'paCoverPremium',
  'valuebleContents',
] as const;
const POLICY_FIELDS = ['quoteId', 'policyStartDate', 'policyEndDate'] as const;

/**
 * Writes new prices into the record. Keeps the customer's choices, and also the policy dates if the reply omits them.
 */
export function applyPrice(record: HomePolicyRecord, premium: HomePremium): void {
  const { homeShield: building, homeContent: contents, typeOfPolicy } = record.homeProduct;
  const pricedProduct = premium.homeProduct;
  const { quoteId: previousQuoteId } = record;
  if (building && pricedProduct.homeShield) {
    copyFields(
      [...POLICY_FIELDS, ...BUILDING_FIELDS],
      { ...pickPolicyDates(building), ...pricedProduct.homeShield },
      building,
    );
    building.netPremium = building.premium;
    record.quoteId = building.quoteId ?? premium.quoteId;
    record.referalStatus = pricedProduct.homeShield.referralStatus ?? record.referalStatus;
    // The back end sends the building's taxes both in the building section and outside it, and expects both back.
    if (TAX_FIELDS.some((tax) => pricedProduct[tax] !== undefined))
      copyFields(TAX_FIELDS, pricedProduct, record.homeProduct);
  }
  if (contents && pricedProduct.homeContent) {
    copyFields(
      [...POLICY_FIELDS, ...CONTENTS_FIELDS, 'clientCode'],
      { ...pickPolicyDates(contents), ...pricedProduct.homeContent },
      contents,
    );
    contents.totalSI = contents.premium;
    record.quoteId = contents.quoteId ?? premium.quoteId;
    record.referalStatus = pricedProduct.homeContent.referralStatus ?? record.referalStatus;
  }
  if (typeOfPolicy === 'Both') {
    copyFields(PRICE_FIELDS, pricedProduct, record.homeProduct);
    record.quoteId = premium.quoteId;
    record.referalStatus = pricedProduct.homeShield?.referralStatus ?? record.referalStatus;
  }
  if (previousQuoteId && record.quoteId !== previousQuoteId) record.otpVerified = false; // the consent was for the previous quote number
}

function pickPolicyDates({ policyStartDate, policyEndDate }: HomeShield | HomeContent) {
  return { policyStartDate, policyEndDate };
}

function copyFields<T, K extends keyof T>(
  fields: readonly K[],
  source: Pick<T, K>,
  target: T,
): void {
  for (const field of fields) target[field] = source[field];
}
