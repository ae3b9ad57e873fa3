import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { QuoteFlags } from '../../common/common.model';
import { HomeContent, HomePolicyRecord, HomeProduct, HomeShield } from './home.model';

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

export function readHomePremium(reply: HomeReply<HomePremium>): Outcome<HomePremium> {
  return reply.data?.quoteId ? accepted(reply.data) : refusal(reply);
}

/** The answer to the saved property. */
export function readHomeProperty(reply: HomeReply<HomePremium>): Outcome<HomePremium> {
  return reply.code === 'S-0001' ? readHomePremium(reply) : refusal(reply);
}

/** The answer to the saved proposer. */
export function readHomeProposer(reply: HomeReply<unknown>): Outcome {
  return reply.code === 'S-0003' ? accepted(undefined) : refusal(reply);
}

function refusal({ code, message, fieldErrors }: HomeReply<unknown>): Outcome<never> {
  if (!fieldErrors?.length) return refused(message, code);
  return { ok: false, messages: fieldErrors.map((field) => field.message) };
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
    : refused(message, code);
}

const PRICE = ['premium', 'grossPremium', 'serviceTax', 'cgst', 'sgst', 'igst', 'utgst'] as const;
const SECTION = [
  ...PRICE,
  'kcess',
  'quoteId',
  'policyStartDate',
  'policyEndDate',
  'longTermDiscount',
  'terrorismPremium',
] as const;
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
  'clientCode',
  'contentsPremium',
  'appliancesPremium',
  'mobileEquipmentPremium',
  'externalEquipmentPremium',
  'jewelleryValuablePremium',
  'paintingValuablePremium',
  'paCoverPremium',
  'valuebleContents',
] as const;

/** Takes a new price into the record. What the customer has chosen stays as it is. */
export function takeHomePremium(record: HomePolicyRecord, premium: HomePremium): void {
  const { homeShield: building, homeContent: contents, typeOfPolicy } = record.homeProduct;
  const priced = premium.homeProduct;
  if (building && priced.homeShield) {
    copy(BUILDING, priced.homeShield, building);
    building.netPremium = building.premium;
    record.quoteId = building.quoteId;
    record.referalStatus = priced.homeShield.referralStatus ?? record.referalStatus;
  }
  if (contents && priced.homeContent) {
    copy(CONTENTS, priced.homeContent, contents);
    contents.totalSI = contents.premium;
    record.quoteId = contents.quoteId;
    record.referalStatus = priced.homeContent.referralStatus ?? record.referalStatus;
  }
  if (typeOfPolicy === 'Both') {
    copy(PRICE, priced, record.homeProduct);
    record.quoteId = premium.quoteId;
  }
}

function copy<T, K extends keyof T>(fields: readonly K[], from: Pick<T, K>, to: T): void {
  for (const field of fields) to[field] = from[field];
}
