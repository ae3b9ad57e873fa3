import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedProposal } from '../../common/backend/product-replies';
import {
  dayIn,
  FLAGS,
  flagsIn,
  needed,
  numberIn,
  reading,
  refusalIn,
  yesNo,
} from '../../common/backend/reply-values';
import { QuoteFlags } from '../../common/common.model';
import { HomeContent, HomePolicyRecord, HomeProduct, HomeShield, pricedPart } from './home.model';

/** What a home product costs, each section by itself and both together. */
export interface HomePremium extends Partial<QuoteFlags> {
  quoteId: string;
  homeProduct: Omit<HomeProduct, 'homeShield' | 'homeContent'> & {
    homeShield?: (HomeShield & Partial<QuoteFlags>) | null;
    homeContent?: (HomeContent & Partial<QuoteFlags>) | null;
  };
}

export interface HomeReply<T> {
  code: string;
  data?: T | null;
  message?: string;
  fieldErrors?: { message: string }[] | null;
}

type Asked = Pick<HomePolicyRecord, 'homeProduct'>;

export function readHomePremium(
  reply: HomeReply<HomePremium>,
  { homeProduct: { typeOfPolicy } }: Asked,
): Outcome<HomePremium> {
  const { data } = reply;
  if (!data?.quoteId) return refusal(reply);
  const homeProduct = readHomeProduct({ ...data.homeProduct, typeOfPolicy });
  return accepted({ ...data, ...flagsIn(data), homeProduct });
}

/** The answer to the saved property. */
export function readHomeProperty(
  reply: HomeReply<HomePremium>,
  record: Asked,
): Outcome<HomePremium> {
  return reply.code === 'S-0001' ? readHomePremium(reply, record) : refusal(reply);
}

/** The answer to the saved proposer. */
export function readHomeProposer(reply: HomeReply<unknown>): Outcome {
  return reply.code === 'S-0003' ? accepted(undefined) : refusal(reply);
}

/** With the price of what is insured, which must be there. */
export function readHomeProduct<P extends HomePremium['homeProduct']>(product: P) {
  const { homeShield, homeContent } = product;
  const read = {
    ...reading(product, numberIn, ...PRICE),
    homeShield: homeShield ? readSection(homeShield, BUILDING) : null,
    homeContent: homeContent ? readSection(homeContent, CONTENTS) : null,
  };
  needed(pricedPart({ homeProduct: read })?.premium);
  return read;
}

function readSection<S extends HomeShield | HomeContent>(
  section: S & Partial<QuoteFlags>,
  amounts: readonly (keyof S)[],
) {
  const priced = reading(section, numberIn, ...amounts);
  const dated = reading(priced, dayIn, 'policyStartDate', 'policyEndDate');
  return reading(dated, yesNo, ...FLAGS);
}

/** The answer to a proposal comes in three forms, by what was asked for. */
export function readHomeProposal(reply: {
  message?: string;
  statusCode?: string;
  SAVEDDETAILS?: { StatusCode?: string; Message?: string };
}): Outcome<string> {
  const { StatusCode: code = reply.statusCode, Message: message = reply.message } =
    reply.SAVEDDETAILS ?? {};
  return code === 'S-001' || message === 'Quote Approved,Proceed Buy Policy'
    ? accepted(message ?? '')
    : refusedProposal(message, code);
}

/** Each wrong field has a message of its own. */
export function refusal({ code, message, fieldErrors }: HomeReply<unknown>): Outcome<never> {
  if (!fieldErrors?.length) return refusalIn(message, code);
  return { ok: false, messages: fieldErrors.map((field) => field.message) };
}

const PRICE = ['premium', 'grossPremium', 'serviceTax', 'cgst', 'sgst', 'igst', 'utgst'] as const;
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

/** Takes a new price into the record. What the customer has chosen stays as it is. */
export function takePrice(record: HomePolicyRecord, premium: HomePremium): void {
  const { homeShield: building, homeContent: contents, typeOfPolicy } = record.homeProduct;
  const priced = premium.homeProduct;
  if (building && priced.homeShield) {
    copy([...POLICY, ...BUILDING], priced.homeShield, building);
    building.netPremium = building.premium;
    record.quoteId = building.quoteId;
    record.referalStatus = priced.homeShield.referralStatus ?? record.referalStatus;
  }
  if (contents && priced.homeContent) {
    copy([...POLICY, ...CONTENTS, 'clientCode'], priced.homeContent, contents);
    contents.totalSI = contents.premium;
    record.quoteId = contents.quoteId;
    record.referalStatus = priced.homeContent.referralStatus ?? record.referalStatus;
  }
  if (typeOfPolicy === 'Both') {
    copy(PRICE, priced, record.homeProduct);
    record.quoteId = premium.quoteId;
    record.referalStatus = priced.homeShield?.referralStatus ?? record.referalStatus;
  }
}

function copy<T, K extends keyof T>(fields: readonly K[], from: Pick<T, K>, to: T): void {
  for (const field of fields) to[field] = from[field];
}
