/**
 * Hemavara, cover for a home and what is in it. What decides:
 *
 * - A square foot costs 2000 to 7500 to build; for the banks' customers also less.
 * - Contents are insured for 1 to 25 lakh, with the building also for less.
 * - Nothing is referred to an underwriter, and no proof of address is needed.
 *
 * Its replies write dates as "2026-12-23T00:00:00".
 */
import type { HomePolicyDetails } from '../../src/app/home-insurance/hemavara/hemavara.model';
import { Call, need, refusing, Routes } from '../core';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import {
  customerOf,
  homePrice,
  payment,
  proposerOf,
  refused,
  said,
  sectionOf,
  totalsOf,
} from '../quotes/home';
import { priceOfBuilding, priceOfContents } from '../quotes/home-price';
import { proposalCall } from '../quotes/proposals';
import { Price, Product, Quote } from '../quotes/quote';
import { flags, priceCall, quoteOf, knownFlags } from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { checkHome, checkRecord, sections } from './checks';

export { samples } from './samples';

const HOME = '/api/backend/hemavara';
const SERVICES = `${HOME}/Services`;
const ROOT = `${SERVICES}/Product/Hemavara`;

export const product: Product<HomePolicyDetails> = {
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

const priced = (code: string, check?: (record: HomePolicyDetails) => void) =>
  priceCall(product, refused, (quote) => ({ code, data: prices(quote) }), check);

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),
  [`POST ${SERVICES}/Admin/Hemavara/StatusChange`]: payment,

  [`POST ${ROOT}/GetQuote`]: priced('S-0001'),
  [`POST ${ROOT}/CalculatePremium`]: priced('S-0001'),
  [`POST ${ROOT}/PropertyDetails`]: priced('S-0001', checkHome),
  [`POST ${ROOT}/Proposer`]: priced('S-0003', product.checkComplete),

  [`POST ${ROOT}/GProposalService`]: proposalCall(product, {
    block: ({ auth, authData }) => auth ?? authData,
    reply: said,
  }),

  [`POST ${HOME}/Retrievequotedetails`]: refusing(
    refused,
    ({ body }: Call<{ quoteId: string }>) => ({
      code: 'S-0001',
      data: pageModel(quoteOf(need(body, 'quoteId').quoteId, product)),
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

/** What the quote costs. Each section of a policy for both has a quote id of its own. */
function prices(quote: Quote<HomePolicyDetails>) {
  const { shield, content } = partsOf(quote.record);
  const section = sectionOf(quote);
  const id = (letter: string) => (shield && content ? `${quote.id}-${letter}` : quote.id);
  return {
    quoteId: quote.id,
    ...flags(quote),
    homeProduct: {
      ...totalsOf({ shield, content }),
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

/** The record as it was sent, with the quote ids, prices and dates of its last reply. */
function pageModel(quote: Quote<HomePolicyDetails>) {
  const { homeProduct, ...record } = quote.record;
  const { homeShield, homeContent, ...parts } = prices(quote).homeProduct;
  return {
    ...record,
    ...knownFlags(quote),
    otpVerified: quote.otpVerified,
    eKYCVerified: record.eKYCVerified, // as the app has saved it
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
