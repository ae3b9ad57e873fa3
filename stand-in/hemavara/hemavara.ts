/**
 * Hemavara, cover for a home and what is in it. What decides:
 *
 * - A square foot costs 2000 to 7500 to build; for the banks' customers also less.
 * - Contents are insured for 1 to 25 lakh, with the building also for less.
 * - Nothing is referred to an underwriter, and no proof of address is needed.
 *
 * Its replies write dates as "2026-12-23T00:00:00".
 */
import { format } from 'date-fns';
import type { HomePolicyDetails } from '../../src/app/home-insurance/hemavara/hemavara.model';
import { Call, need, Refusal, refusing, Routes } from '../core';
import { fromTomorrow } from '../dates';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import { paise } from '../quotes/money';
import { proposalCall } from '../quotes/proposals';
import { Customer, Price, Product, Quote } from '../quotes/quote';
import { flags, priceCall, quoteOf, savedFlags } from '../quotes/store';
import { usualRoutes } from '../quotes/usual-routes';
import { checkProperty, checkRecord, sections } from './checks';
import { priceOfBuilding, priceOfContents } from './price';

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
    checkProperty(record);
    checkDetails(proposerOf(record));
    checkTaxPapers(record.proposer);
  },
  customer: (record) => ({
    city: record.homeProduct.propertyDetails?.city ?? '',
    ...proposerOf(record),
  }),
  isOnPaper: ({ submitproposaltoOperations }) => submitproposaltoOperations === 'Yes',
  pageModel,
};

const refused = ({ code, message }: Refusal) => ({
  code: code || 'E-0001',
  message,
  fieldErrors: [{ message }],
});

const priced = (code: string, check?: (record: HomePolicyDetails) => void) =>
  priceCall(product, refused, (quote) => ({ code, data: prices(quote) }), check);

export const routes: Routes = {
  ...usualRoutes(product, SERVICES, 'authenticationDetails'),

  [`POST ${ROOT}/GetQuote`]: priced('S-0001'),
  [`POST ${ROOT}/CalculatePremium`]: priced('S-0001'),
  [`POST ${ROOT}/PropertyDetails`]: priced('S-0001', checkProperty),
  [`POST ${ROOT}/Proposer`]: priced('S-0003', product.checkComplete),

  [`POST ${ROOT}/GProposalService`]: proposalCall(product, {
    block: ({ auth, authData }) => auth ?? authData,
    reply: (statusCode, message) => ({
      statusCode,
      message,
      SAVEDDETAILS: { StatusCode: statusCode, Message: message },
    }),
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
  const { shield, content } = sections(record);
  return {
    ...fromTomorrow(Number((shield ?? content)!.periodOfInsurance)),
    due: totals(record).premium,
    otherPrices: [],
    referral: 'STP',
  };
}

function proposerOf({ proposer }: HomePolicyDetails): Customer {
  return {
    ...proposer,
    dateOfBirth: proposer.dateofBirth,
    emailId: proposer.email,
    address1: proposer.addressLine1,
    pinCode: proposer.pincode,
    nomineeFirstName: proposer.nomineFirstName,
  };
}

/** The prices of the sections together. */
function totals(record: HomePolicyDetails) {
  const { shield, content } = sections(record);
  const parts = [shield && priceOfBuilding(shield), content && priceOfContents(content)];
  const sum = (name: 'premium' | 'grossPremium' | 'serviceTax' | 'cgst' | 'sgst') =>
    paise(parts.reduce((all, section) => all + (section ? section[name] : 0), 0));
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

/** What the quote costs. Each section of a policy for both has a quote id of its own. */
function prices(quote: Quote<HomePolicyDetails>) {
  const { shield, content } = sections(quote.record);
  const section = {
    ...flags(quote),
    referralStatus: quote.referral,
    policyStartDate: timestamp(quote.startDate),
    policyEndDate: timestamp(quote.expiryDate),
  };
  const id = (letter: string) => (shield && content ? `${quote.id}-${letter}` : quote.id);
  return {
    quoteId: quote.id,
    ...flags(quote),
    homeProduct: {
      ...totals(quote.record),
      usertype: quote.record.usertype,
      homeShield: shield && { ...priceOfBuilding(shield), ...section, quoteId: id('B') },
      homeContent: content && {
        ...priceOfContents(content),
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
    ...savedFlags(quote),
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

function timestamp(date: Date): string {
  return format(date, "yyyy-MM-dd'T'00:00:00");
}
