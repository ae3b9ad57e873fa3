/**
 * Simulated back end for Hemavara, insurance for a home and its contents.
 *
 * - The cost of construction must be 2000 to 7500 rupees a square foot. If a bank sells the policy,
 *   100 rupees are enough.
 * - Contents can be insured for 1 to 25 lakh, or for less together with the building.
 * - An underwriter has to approve buildings older than 30 years.
 *
 * Dates in replies have a time, such as "23/12/2026 00:00:00".
 */
import { format } from 'date-fns';
import type { HomePolicyDetails } from '../../src/app/home-insurance/hemavara/hemavara.model';
import { Call, need, refusing, Routes } from '../core';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import {
  customerOf,
  homePrice,
  homeProposal,
  payment,
  periodOf,
  proposerOf,
  raised,
  refused,
  toldTotalsOf,
} from '../quotes/home';
import { priceOfBuilding, priceOfContents } from '../quotes/home-price';
import { Price, Product, Quote } from '../quotes/quote';
import { flags, knownFlags, priceCall, quoteOf, yesNo } from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { inTexts, spelled } from '../quotes/writing';
import { checkHome, checkRecord, sections } from './checks';

export { samples } from './samples';

const HOME = '/api/backend/hemavara';
const SERVICES = `${HOME}/Services`;
const ROOT = `${SERVICES}/Product/Hemavara`;

export const product: Product<HomePolicyDetails> = {
  tells: { writing: [inTexts] },
  name: 'Hemavara',
  letters: 'HMV',
  about: { text: 'covers the building and what is in it', word: 'home' },
  consent: { at: `${SERVICES}/OTP`, names: ['Hemavara'] },
  block: ({ auth }) => auth,
  price,
  checkComplete: (record) => {
    checkHome(record);
    checkDetails(proposerOf(record));
    checkTaxPapers(record.proposer);
  },
  customer: customerOf,
  isOnPaper: ({ submitproposaltoOperations }) => submitproposaltoOperations === 'Yes',
  pageModel,
};

const day = (date: Date) => format(date, 'dd/MM/yyyy HH:mm:ss');

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),
  [`POST ${SERVICES}/Admin/Hemavara/StatusChange`]: payment,

  [`POST ${ROOT}/GetQuote`]: priceCall(product, refused, (quote) => ({
    code: 'S-0001',
    data: prices(quote, periodOf(quote, day)),
  })),
  [`POST ${ROOT}/CalculatePremium`]: priceCall(product, refused, (quote) => ({
    code: 'S-0001',
    data: {
      ...raised(quote, false),
      ...prices(quote, {
        ...periodOf(quote, day),
        referralStatus: quote.referral,
        isPaymentDone: yesNo(!!quote.paid),
      }),
    },
  })),
  [`POST ${ROOT}/PropertyDetails`]: priceCall(
    product,
    refused,
    (quote) => {
      const { shield, content } = sections(quote.record);
      const homeProduct = {
        ...(shield && { homeShield: raised(quote) }),
        ...(content && { homeContent: raised(quote) }),
      };
      return { code: 'S-0001', data: { quoteId: quote.id, homeProduct } };
    },
    checkHome,
  ),
  [`POST ${ROOT}/Proposer`]: priceCall(
    product,
    refused,
    () => ({ code: 'S-0003' }),
    product.checkComplete,
  ),

  [`POST ${ROOT}/GProposalService`]: homeProposal(product),

  [`POST ${HOME}/Retrievequotedetails`]: refusing(
    refused,
    ({ body }: Call<{ quoteId: string }>) => ({
      data: saved(quoteOf(need(body, 'quoteId').quoteId, product)),
    }),
  ),
};

function price(record: HomePolicyDetails): Price {
  checkRecord(record);
  return homePrice(sections(record), partsOf(record));
}

function partsOf(record: HomePolicyDetails) {
  const { shield, content } = sections(record);
  return {
    shield: shield && priceOfBuilding(shield),
    content: content && priceOfContents(content),
  };
}

/**
 * Returns the prices of the quote. If building and contents are both insured, each has its own
 * quote id.
 */
function prices<S extends object>(quote: Quote<HomePolicyDetails>, section: S) {
  const { shield, content } = partsOf(quote.record);
  const id = (letter: string) => (shield && content ? `${quote.id}-${letter}` : quote.id);
  return {
    quoteId: quote.id,
    homeProduct: {
      ...toldTotalsOf({ shield, content }),
      usertype: quote.record.usertype,
      homeShield: shield && { ...shield, ...section, quoteId: id('B') },
      homeContent: content && {
        ...content,
        ...section,
        quoteId: id('C'),
        clientCode: `C${quote.id.slice(4)}`,
      },
    },
  };
}

/**
 * Returns the saved quote without the agent's API key. `isPaymentDone` is missing, so the app has
 * to read from `quoteStatus` whether the premium is paid.
 */
function saved(quote: Quote<HomePolicyDetails>) {
  const { offline, offlineConsent, record } = quote;
  const { submitproposaltoOperations } = record;
  const agreed = { offline, offlineConsent, submitproposaltoOperations };
  const progress = {
    ...spelled({ ...flags(quote), ...agreed }, 'Y', 'N'),
    isPaymentDone: undefined,
  };
  return { ...pageModel(quote), ...progress, auth: undefined };
}

/** Returns the record as the app stores it, with its latest prices. */
function pageModel(quote: Quote<HomePolicyDetails>) {
  const { homeProduct, ...record } = quote.record;
  const { homeShield, homeContent, ...parts } = prices(quote, periodOf(quote, day)).homeProduct;
  return {
    ...record,
    ...knownFlags(quote),
    ruvivoOffline: quote.ruvivoOffline,
    otpVerified: quote.otpVerified,
    eKYCVerified: record.eKYCVerified, // what the app has sent, not the result of the KYC check
    referalStatus: quote.referral,
    agentdetails: { agentId: quote.agentId },
    homeProduct: {
      ...homeProduct,
      ...parts,
      homeShield: homeShield && {
        ...homeProduct.homeShield,
        ...homeShield,
        netPremium: homeShield.premium,
      },
      homeContent: homeContent && {
        ...homeProduct.homeContent,
        ...homeContent,
        totalSI: homeContent.premium,
      },
    },
  };
}
