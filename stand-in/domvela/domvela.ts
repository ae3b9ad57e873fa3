/**
 * Simulated back end for Domvela, insurance for a home and its contents.
 *
 * - The cost of construction must be 1500 to 7500 rupees a square foot.
 * - The compound wall and the landscape can each be insured for 10 to 20 % of the building's sum.
 * - Contents can be insured for 1 to 25 lakh, or for less together with the building.
 * - A premium above 50,000 rupees needs a PAN. If the KYC register doesn't know the PAN, the
 *   proposal needs a CKYC number.
 * - An underwriter has to approve buildings older than 30 years.
 * - Only two PIN codes are known: 411038 has several areas, 413102 has one.
 * - A cheque that is more than 100 rupees too low is recorded, but doesn't pay the premium.
 *
 * Replies contain amounts as text, and dates in milliseconds since 1970.
 */
import type { Domvela } from '../../src/app/home-insurance/domvela/domvela.model';
import { convertSavedQuoteToRecord } from '../../src/app/home-insurance/domvela/domvela-request';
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

/** Yearly price in rupees of the additional covers, for each 1000 rupees insured. */
const EXTRAS = 2;
/** Yearly price in rupees for each insured employee. */
const EMPLOYEE = 120;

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
  // Domvela's requests for a consent code lack the `type`, which the shared consent service
  // requires.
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

/** Checks whether the customer can buy the policy, without submitting the proposal. */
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
 * Returns the reply to the first price request. It has separate prices for the building and the
 * contents, but no total premium.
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
 * Returns the reply to a price request for an existing quote. A request with `typeOfPolicy` already
 * contains the price, so the reply omits it.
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
 * Returns the fields that replace those of `prices` if both the building and the contents are
 * insured, otherwise none. The total premium is copied from the request.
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
 * Returns the quote id for the top level of a reply. If both the building and the contents are
 * insured, other routes refuse this id, so the app has to use the one in `homeShield`.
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

/** Returns the record as the app stores it, with its latest prices. */
function pageModel(quote: Quote<Domvela>): Domvela {
  const record = withPrices(
    quote,
    prices(
      quote,
      periodOf(quote, (date) => String(Number(date))),
    ),
  );
  return convertSavedQuoteToRecord({ ...record, otpVerified: quote.otpVerified });
}

/** Taxes and discounts that no longer exist. Saved quotes still contain them as 0. */
const OLD_AMOUNTS = {
  premiumAfterDiscount: '0',
  serviceTaxWithoutCess: '0',
  swachhCess: '0',
  krishiCess: '0',
};

/**
 * Returns the saved quote. It has prices for the building and the contents, but no total. The
 * agent's API key is left out.
 */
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
