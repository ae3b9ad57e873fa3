import type {
  HomeContent,
  HomePolicyRecord,
  HomeShield,
} from '../../src/app/home-insurance/shared/home.model';
import { Answer, Call, Refusal, refuse } from '../core';
import { fromTomorrow } from '../dates';
import { priceOfBuilding, priceOfContents } from './home-price';
import { paise } from './money';
import { statusChange } from './payments';
import { Proposal, proposalCall } from './proposals';
import { Customer, Price, Product, Quote } from './quote';
import { flags } from './store';

/**
 * The two sections of a home policy: `shield` for the building, `content` for its contents. A
 * section that isn't insured is null.
 */
interface Sections {
  shield: HomeShield | null;
  content: HomeContent | null;
}

interface SectionPrices {
  shield: ReturnType<typeof priceOfBuilding> | null;
  content: ReturnType<typeof priceOfContents> | null;
}

export const refused = ({ code, message }: Refusal) => ({
  code: code || 'E-0001',
  fieldErrors: [{ message }],
});

/**
 * Records an offline payment. Successful replies for home products have an additional field,
 * `isPaymentSuccess`.
 */
export const payment: Answer = (call) => {
  const reply = statusChange(call) as { statusCode: string };
  return reply.statusCode === 'S-0005' ? { ...reply, data: { isPaymentSuccess: 'true' } } : reply;
};

/** Message in the reply to a proposal that is saved, but still needs an underwriter's approval. */
export const WAITING = 'An underwriter has to look at this proposal. We will call the customer';

/**
 * Answers requests that submit the proposal, send the customer a link, or request a proposal form.
 * The format of the reply depends on the request.
 */
export function homeProposal<R>(product: Product<R>): Answer<Proposal> {
  return (call: Call<Proposal>) =>
    proposalCall(product, {
      block: ({ auth, authData, authenticationDetails }) =>
        authenticationDetails ?? auth ?? authData,
      reply: (code, message) => said(call.body, code, message),
    })(call);
}

function said(sent: Proposal, code: string, message: string) {
  const statusCode = message === WAITING ? 'S-001' : code;
  const saved = { SAVEDDETAILS: { StatusCode: statusCode, Message: message } };
  const { authData, offline, referralStatus, sendLinktoCustomer, sendProposerForm } = sent;
  const isAccepted = code === 'S-001';
  if (sendProposerForm === 'Yes' && referralStatus && !authData) return saved; // asks only for the form
  if (offline === 'Yes') {
    return isAccepted ? { message, SAVEDDETAILS: { Message: 'The customer has the link' } } : saved;
  }
  const isLink = sendLinktoCustomer === 'Yes';
  return isAccepted && !isLink ? { message } : { statusCode, message };
}

export function proposerOf({ proposer }: HomePolicyRecord): Customer {
  return {
    ...proposer,
    dateOfBirth: proposer.dateofBirth,
    emailId: proposer.email,
    address1: proposer.addressLine1,
    pinCode: proposer.pincode,
    nomineeFirstName: proposer.nomineFirstName,
  };
}

/**
 * Returns the proposer. Until the proposer's address is known, the city is that of the insured
 * home.
 */
export function customerOf(record: HomePolicyRecord): Customer {
  return { city: record.homeProduct.propertyDetails?.city ?? '', ...proposerOf(record) };
}

/**
 * Returns the price and the period of the policy. An underwriter has to approve buildings older
 * than 30 years.
 */
export function homePrice({ shield, content }: Sections, prices: SectionPrices): Price {
  return {
    ...fromTomorrow(Number((shield ?? content)!.periodOfInsurance)),
    due: totalsOf(prices).premium,
    otherPrices: [],
    referral: shield?.buildingAge === 'above 30' ? 'REF' : 'STP',
  };
}

export function totalsOf({ shield, content }: SectionPrices) {
  const sum = (name: 'premium' | 'grossPremium' | 'serviceTax' | 'cgst' | 'sgst') =>
    paise((shield?.[name] ?? 0) + (content?.[name] ?? 0));
  return {
    premium: sum('premium'),
    grossPremium: sum('grossPremium'),
    serviceTax: sum('serviceTax'),
    cgst: sum('cgst'),
    sgst: sum('sgst'),
    igst: 0,
    utgst: 0,
  };
}

/**
 * Returns the taxes for a reply and, if both the building and the contents are insured, the total
 * premium.
 */
export function toldTotalsOf(parts: SectionPrices) {
  const { premium, grossPremium, serviceTax, ...taxes } = totalsOf(parts);
  return { ...(parts.shield && parts.content && { premium, grossPremium, serviceTax }), ...taxes };
}

export function periodOf<R, D>(quote: Quote<R>, day: (date: Date) => D) {
  return { policyStartDate: day(quote.startDate), policyEndDate: day(quote.expiryDate) };
}

/**
 * Returns the flags of the sale that are "Yes". Pass false as `linkSent` for replies that never
 * contain `sendLinkToCustomer`.
 */
export function raised<R>(quote: Quote<R>, linkSent = quote.linkSent) {
  const known = Object.entries(flags({ ...quote, linkSent }));
  return Object.fromEntries(known.filter(([, flag]) => flag === 'Yes'));
}

export function worthOf(content: HomeContent): number {
  const values = [
    content.contentsValue,
    content.appliancesValue,
    content.externalEquipmentsValue,
    content.mobileEquipmentsValue,
    content.jewelleryValuablesValue,
    content.paintingValuablesValue,
    content.baggageValue,
  ];
  return values.reduce<number>((sum, value) => sum + Number(value ?? 0), 0);
}

export function isTerm(years: number | undefined): boolean {
  return Number.isInteger(Number(years)) && Number(years) >= 1 && Number(years) <= 30;
}

export function checkProperty({ homeProduct }: HomePolicyRecord): void {
  const { address1, city, pincode } = homeProduct.propertyDetails ?? {};
  refuse({
    'The address of the property is incomplete': !address1 || !city,
    'The PIN code of the property must have 6 digits': !/^\d{6}$/.test(String(pincode)),
  });
}
