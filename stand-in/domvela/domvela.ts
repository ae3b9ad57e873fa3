/**
 * Domvela, insurance for a home and its contents, with more covers than Hemavara. Rules:
 *
 * - Building a square foot costs 1500 to 7500 rupees. The compound wall and the landscape are
 *   insured for 10 to 20 % of the building's sum, contents for 1 to 25 lakh, or for less together
 *   with the building.
 * - A premium above 50,000 needs a PAN. A proposal is not approved if the KYC register doesn't know
 *   the PAN, unless there is a CKYC number. Buildings older than 30 years need an underwriter's
 *   approval.
 * - PIN code 411038 has several areas, 413102 has one. All others are unknown.
 *
 * A cheque that is more than 100 rupees too low is recorded, but doesn't pay the premium.
 *
 * Replies have amounts as texts and dates in milliseconds. Saved quotes return the consent as the
 * app sent it.
 */
import type { Domvela } from '../../src/app/home-insurance/domvela/domvela.model';
import { readSavedRecord } from '../../src/app/home-insurance/domvela/domvela-request';
import { Answer, Call, need, Refusal, refuse, refusing, Routes } from '../core';
import { consentRoutes } from '../quotes/consent';
import { checkDetails, isPan } from '../quotes/customer';
import {
  checkProperty,
  customerOf,
  homePrice,
  homeProposal,
  payment,
  periodOf,
  proposerOf,
  raised,
  refused as refusedHome,
  toldTotalsOf,
  totalsOf,
  WAITING,
} from '../quotes/home';
import { priceOfBuilding, priceOfContents } from '../quotes/home-price';
import { paise } from '../quotes/money';
import { Price, Product, Quote } from '../quotes/quote';
import { flags, isPrice, priceCall, quoteOf, statusOf } from '../quotes/store';
import { spelled, withoutGaps } from '../quotes/writing';
import { authorise } from '../users';
import { checkRecord, sections } from './checks';

export { samples } from './samples';

const SERVICES = '/api/domvela/Services';
const ROOT = `${SERVICES}/Product/Domvela`;
const MOST_WITHOUT_PAN = 50000;

/** Rupees a year: `EXTRAS` for each 1000 rupees insured, `EMPLOYEE` for each employee. */
const EXTRAS = 2;
const EMPLOYEE = 120;

/** A refusal also contains an empty `data`. */
const refused = (refusal: Refusal) => ({ ...refusedHome(refusal), data: {} });

const PLACES: Record<string, { state: string; district: string; areas: string[] }> = {
  411038: { state: 'Maharashtra', district: 'Pune', areas: ['Kothrud', 'Karve Nagar', 'Warje'] },
  413102: { state: 'Maharashtra', district: 'Pune', areas: ['Baramati'] },
};

export const product: Product<Domvela> = {
  tells: { writing: [withoutGaps] },
  name: 'Domvela',
  letters: 'DM',
  about: { text: 'covers the building and what is in it, with more covers', word: 'domvela' },
  consent: { at: `${SERVICES}/OTP`, names: ['Motor'] },
  block: ({ auth }) => auth,
  price,
  checkComplete: (record) => {
    const { panNumber: pan } = record.proposer;
    checkProperty(record);
    checkDetails(proposerOf(record));
    refuse({
      'The PAN is not valid': pan && !isPan(pan),
      'A PAN is needed for this premium':
        !pan && totalsOf(partsOf(record)).premium > MOST_WITHOUT_PAN,
    });
  },
  customer: customerOf,
  isOnPaper: ({ submitproposaltoOperations }) => submitproposaltoOperations === 'Yes',
  pageModel,
};

const consent = consentRoutes(product);
const generate = consent[`POST ${SERVICES}/OTP/Generate`] as Answer;

const propose = homeProposal(product);

export const routes: Routes = {
  ...consent,
  // Always sends a code, because Domvela's requests have no `type`.
  [`POST ${SERVICES}/OTP/Generate`]: (call: Call) =>
    generate({ ...call, body: { ...call.body, type: 'generateOtp' } }),

  [`POST ${ROOT}/GetQuote`]: priceCall(product, refused, firstPrice),
  [`POST ${ROOT}/CalculatePremium`]: priceCall(product, refused, nextPrice),
  [`POST ${ROOT}/PropertyDetails`]: priceCall(
    product,
    refused,
    () => ({ saved: 'yes' }),
    checkProperty,
  ),
  [`POST ${ROOT}/Proposer`]: priceCall(
    product,
    refused,
    ({ record }) => {
      const { premium, igst, sgst, cgst } = totalsOf(partsOf(record));
      return { code: 'S-0003', data: inTexts({ premium, igst, sgst, cgst }) };
    },
    product.checkComplete,
  ),

  [`POST ${ROOT}/GProposalService`]: (call: Call<Approval>) =>
    call.body.sendMail === 'No' ? approve(call) : propose(call as never),

  [`POST ${SERVICES}/TransactionHistoryService/QuoteDetails`]: refusing(refused, ({ query }) => ({
    data: saved(quoteOf(query['quoteId'], product)),
  })),

  [`GET ${SERVICES}/getPaymentLink`]: refusing(
    ({ message }) => ({ statusCode: 'E-0001', message }),
    ({ query }) => {
      const quote = quoteOf(query['quoteId'], product);
      product.checkComplete(quote.record);
      return { statusCode: 'S-0001', message: 'Payment Link sent successfully' };
    },
  ),

  [`GET ${SERVICES}/Common/LookupService/CityArea`]: ({ query }) => {
    const place = PLACES[query['pincode']];
    if (!place) return { code: 'E-0010', message: 'Unknown PIN code' };
    const { areas, ...data } = place;
    return {
      code: 'S-0001',
      message: 'Success',
      data: { ...data, PaPinCodeMasterMap: Object.fromEntries(Object.entries(areas)) },
    };
  },

  'POST /api/backend/domvela/Services/Admin/Domvela/StatusChange': refusing(
    ({ message }) => ({ statusCode: 'E-0002', message }),
    (call: Call) => {
      if (!isSmallCheque(call.query)) return payment(call);
      quoteOf(call.query['strQuoteNumber'], product).isChequeNoted = true;
      return { statusCode: 'S-0005' };
    },
  ),
};

function isSmallCheque(query: Record<string, string>): boolean {
  const { amount1, premium, strPaymentType } = query;
  return strPaymentType === 'Cheque' && Number(amount1) < Number(premium) - 100;
}

interface Approval {
  quoteId: string;
  premium: number;
  authenticationDetails?: Domvela['auth'];
  cKycNumber?: string;
  sendMail?: string;
}

/** Checks whether the customer can buy the policy, without changing the quote. */
const approve: Answer<Approval> = refusing(
  ({ message }) => ({ statusCode: 'E-0001', message }),
  ({ body }) => {
    const quote = quoteOf(need(body, 'quoteId', 'premium').quoteId, product);
    authorise(body.authenticationDetails);
    quote.product.checkComplete(quote.record);
    const { panNumber: pan } = quote.record.proposer;
    refuse({
      'The premium has changed. Please calculate it again': !isPrice(body.premium, quote.due),
      'The KYC register does not know this PAN': pan?.startsWith('NO') && !body.cKycNumber,
    });
    return quote.referral === 'STP'
      ? { message: 'Quote Approved,Proceed Buy Policy' }
      : { statusCode: 'S-001', message: WAITING };
  },
);

function price(record: Domvela): Price {
  checkRecord(need(record, 'homeProduct', 'proposer'));
  return homePrice(sections(record), partsOf(record));
}

function partsOf(record: Domvela) {
  const { shield, content } = sections(record);
  return {
    shield: shield && priceOfBuilding(shield),
    content: content && priceOfContents(content, extrasOf(content)),
  };
}

function extrasOf(content: NonNullable<Domvela['homeProduct']['homeContent']>): number {
  const sums = [content.thirdPartyLiabilityValue, content.tempResettlementValue];
  const sum = [...sums, content.lossofCashValue].reduce<number>(
    (all, one) => all + Number(one ?? 0),
    0,
  );
  const terrorism = content.terrorism === 'yes' ? Number(content.contentsValue ?? 0) * 0.05 : 0;
  const employees = EMPLOYEE * Number(content.noEmployeesCompensation ?? 0);
  const years = Number(content.periodOfInsurance);
  return paise(years * ((sum * EXTRAS + terrorism) / 1000 + employees));
}

const inTexts = <P>(prices: P) =>
  JSON.parse(
    JSON.stringify(prices, (_, value: unknown) =>
      typeof value === 'number' ? String(value) : value,
    ),
  ) as P;

/**
 * Returns the price of each section, without its covers and without a total. Together with a
 * building, the contents have only a premium.
 */
function firstPrice(quote: Quote<Domvela>) {
  const { shield, content } = partsOf(quote.record);
  const { cgst, sgst, igst, utgst } = totalsOf({ shield, content });
  const costs = ({
    premium,
    grossPremium,
    serviceTax,
    ...part
  }: NonNullable<typeof shield | typeof content>) => {
    const { cgst, sgst, igst, utgst, kcess } = part;
    const taxes = { cgst, sgst, igst, utgst, kcess };
    return { premium, grossPremium, serviceTax, ...taxes, ...periodOf(quote, Number) };
  };
  const homeProduct = {
    ...{ cgst, sgst, igst, utgst },
    homeShield: shield && { ...costs(shield), quoteId: quote.id },
    homeContent: content && (shield ? { premium: content.premium } : costs(content)),
  };
  return { data: inTexts({ quoteId: numberOf(quote), homeProduct }) };
}

/**
 * Returns the new price. A request with `typeOfPolicy` contains the whole record with its price, so
 * the reply omits the price.
 */
function nextPrice(quote: Quote<Domvela>) {
  const { homeShield, typeOfPolicy } = quote.record.homeProduct;
  const quoteId = numberOf(quote);
  if (typeOfPolicy) {
    const homeProduct = homeShield ? { homeShield: { referralStatus: quote.referral } } : {};
    return { data: { quoteId, ...raised(quote, false), homeProduct } };
  }
  const section = { ...periodOf(quote, Number), referralStatus: quote.referral };
  const homeProduct = { ...prices(quote, section), ...newPricesOfBoth(quote) };
  return { code: 'S-0001', data: inTexts({ quoteId, homeProduct }) };
}

/**
 * If building and contents are insured, the reply to a new price has neither dates nor covers, and
 * no taxes of the contents. The total is the one that the app has sent.
 */
function newPricesOfBoth({ id: quoteId, record, referral: referralStatus }: Quote<Domvela>) {
  const { shield, content } = partsOf(record);
  if (!shield || !content) return {};
  const { cgst, sgst, igst, utgst, kcess, premium } = shield;
  return {
    premium: record.homeProduct.premium,
    homeShield: { cgst, sgst, igst, utgst, kcess, premium, quoteId, referralStatus },
    homeContent: { premium: content.premium, grossPremium: content.grossPremium },
  };
}

/**
 * Returns the quote id of a reply. If building and contents are insured, it isn't the id that later
 * requests use: that one is in `homeShield`.
 */
function numberOf({ id, record }: Quote<Domvela>): string {
  const { shield, content } = sections(record);
  return shield && content ? `${id}-P` : id;
}

function prices<S extends object>(quote: Quote<Domvela>, section: S) {
  const { shield, content } = partsOf(quote.record);
  return {
    ...toldTotalsOf({ shield, content }),
    homeShield: shield && { ...shield, ...section, quoteId: quote.id },
    homeContent: content && {
      ...content,
      ...section,
      quoteId: shield ? `${quote.id}-C` : quote.id,
    },
  };
}

/** Returns the record as it was sent, with its latest prices. */
function pageModel(quote: Quote<Domvela>): Domvela {
  const record = withPrices(
    quote,
    prices(
      quote,
      periodOf(quote, (date) => String(Number(date))),
    ),
  );
  return readSavedRecord({ ...record, otpVerified: quote.otpVerified });
}

/** Old taxes and discounts, which are always 0. */
const OLD_AMOUNTS = {
  premiumAfterDiscount: '0',
  serviceTaxWithoutCess: '0',
  swachhCess: '0',
  krishiCess: '0',
};

/** Returns the saved quote. It has the price of each section but no total, and not the agent's API key. */
function saved(quote: Quote<Domvela>) {
  const { submitproposaltoOperations } = quote.record;
  const { homeShield, homeContent } = inTexts(prices(quote, periodOf(quote, Number)));
  const noSum = { premium: undefined, grossPremium: undefined, serviceTax: undefined };
  return {
    ...withPrices(quote, {
      ...{ ...noSum, ...OLD_AMOUNTS },
      homeShield: homeShield && { ...homeShield, buildingHeight: '0' },
      homeContent,
    }),
    ...spelled({ ...flags(quote), submitproposaltoOperations }, true, false),
    ...(quote.isChequeNoted && { isOfflinePaymentDone: 'Yes' }),
    auth: { agentId: quote.record.auth?.agentId },
  };
}

function withPrices<P extends Record<'homeShield' | 'homeContent', object | null>>(
  quote: Quote<Domvela>,
  priced: P,
) {
  const { homeProduct, ...record } = quote.record;
  const { homeShield, homeContent } = priced;
  return {
    ...record,
    ...flags(quote),
    quoteStatus: statusOf(quote),
    homeProduct: {
      ...homeProduct,
      ...priced,
      homeShield: homeShield && { ...homeProduct.homeShield!, ...homeShield },
      homeContent: homeContent && { ...homeProduct.homeContent!, ...homeContent },
    },
  };
}
