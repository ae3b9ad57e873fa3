import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { renamed } from '../../common/backend/calls';
import { accepted, Outcome, refusalIn } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { named } from '../../common/backend/reply-form';
import { GProposal, QuoteRow } from '../../common/common.model';
import { isPastPlan } from '../shared/bank-questions';
import {
  HOME_NUMBERS,
  HomePremium,
  HomeReply,
  readHomePayment,
  readHomePremium,
  readHomeProposal,
  readHomeProposer,
  refusal,
} from '../shared/home-replies';
import { PinPlace } from '../shared/pin-code';
import { Domvela } from './domvela.model';
import { DOMVELA } from './domvela.product';
import { asSent, sentInFull, withoutNumber } from './domvela-request';
import { eachPriced, readSavedQuote, SavedQuote } from './domvela-replies';

/** The service knows a proposal's seller under two names. */
export interface DomvelaProposal extends GProposal {
  authenticationDetails?: Domvela['auth'];
  uniqueId?: string;
  viewProposal?: 'Yes';
  sendMail?: 'No';
  cKycNumber?: string;
}

const MORE_NUMBERS = named(
  'buildingHeight premiumAfterDiscount serviceTaxWithoutCess swachhCess krishiCess',
);

const SAVED_QUOTE = {
  base: 'Domvela_path',
  path: 'Services/TransactionHistoryService/QuoteDetails',
  query: ({ quoteId }: { quoteId: string }) => ({ quoteId }),
  body: () => ({ headers: {} }),
} as const;

const PRICE_IN_FULL = { path: '/CalculatePremium', about: 'the price', body: sentInFull };

@Injectable({ providedIn: 'root' })
export class DomvelaService extends ProductService<Domvela, HomePremium, void, SavedQuote> {
  protected readonly calls = this.table({
    name: 'Domvela',
    base: 'Domvela_Path',
    numbers: { ...HOME_NUMBERS, ...MORE_NUMBERS },
    calculatePremium: { path: '/CalculatePremium', body: asSent, read: readPremium },
    saveProposer: { path: '/Proposer', body: asSent, read: readHomeProposer },
    saveGProposerDetails: {
      path: '/GProposalService',
      body: renamed({ authenticationData: 'auth', emailId: 'strEmail' }),
      read: readHomeProposal,
    },
    retrievequotedetails: { ...SAVED_QUOTE, read: readSavedQuote },
    // There are no lists of quotes: this one is looked up, and tells how far it has come.
    searchPendingQuotes: {
      ...SAVED_QUOTE,
      read: (reply: HomeReply<Domvela>, { quoteId }) => {
        const saved = readSavedQuote(reply, { quoteId });
        if (!saved.ok) return saved;
        return accepted({ rows: [rowOf(saved.value, quoteId)], pages: 1, total: 1 });
      },
    },
    offlinePayments: {
      base: 'BACKEND_URL_PREFIX',
      path: 'domvela/Services/Admin/Domvela/StatusChange',
      body: () => ({ headers: {} }),
      read: readHomePayment,
    },
    more: {
      getQuoteForBuilding: {
        path: '/GetQuote',
        about: 'the price',
        body: withoutNumber,
        read: readPremium,
      },
      priceForLink: { ...PRICE_IN_FULL, read: readKnownPremium },
      getCalculatePremium: { ...PRICE_IN_FULL, read: readTaken },
      saveProposerDetails: {
        path: '/Proposer',
        about: 'the proposer',
        body: sentInFull,
        read: readHomeProposer,
      },
      saveBuildingDetails: {
        path: '/PropertyDetails',
        about: 'the address',
        body: asSent,
        read: (reply: HomeReply<unknown> = {}) => readTaken(reply), // it may say nothing at all
      },
      verifyPinCode: {
        base: 'Domvela_path',
        path: 'Services/Common/LookupService/CityArea',
        about: 'the PIN code',
        method: 'GET',
        query: (pincode: string) => ({ pincode }),
        read: readPlace,
      },
      sendLinkToCustomer: {
        base: 'Domvela_path',
        path: 'Services/getPaymentLink',
        about: 'the link',
        method: 'GET',
        query: (quoteId: string) => ({ quoteId }),
        read: ({ message, statusCode }: { message?: string; statusCode?: string }) =>
          statusCode === 'S-0001' && message === 'Payment Link sent successfully'
            ? accepted(message)
            : refusalIn(message, statusCode),
      },
      validateOTP: {
        base: 'Domvela_path',
        path: 'Services/OTP/Validate',
        body: ({ proposer, quoteId }: SavedQuote) => ({
          message: '',
          mobileNo: proposer.mobileNumber,
          product: DOMVELA.consent.name,
          quoteId,
          requestType: 'string',
        }),
        read: () => accepted(undefined),
      },
    },
  });

  /**
   * For building, contents or both. Each first price gives out a new number. A quote that has gone on keeps its own, as
   * the customer may have a link to it. `isSent`: they may, though the record doesn't say so.
   */
  getQuoteForBuilding(record: Domvela, isSent = false): Observable<Outcome<HomePremium>> {
    return isSent || isPastPlan(record)
      ? this.calculatePremium(record)
      : this.ask(this.calls.more.getQuoteForBuilding, record);
  }

  priceForLink(record: Domvela): Observable<Outcome<HomePremium>> {
    return this.ask(this.calls.more.priceForLink, record);
  }

  /** For a form that goes to the insurer's operations. */
  getCalculatePremium(record: Domvela): Observable<Outcome> {
    return this.ask(this.calls.more.getCalculatePremium, record);
  }

  /** The same. */
  saveProposerDetails(record: Domvela): Observable<Outcome> {
    return this.ask(this.calls.more.saveProposerDetails, record);
  }

  saveBuildingDetails(record: Domvela): Observable<Outcome> {
    return this.ask(this.calls.more.saveBuildingDetails, record);
  }

  verifyPinCode(pincode: string): Observable<Outcome<PinPlace>> {
    return this.ask(this.calls.more.verifyPinCode, pincode);
  }

  /** Sends a message to the customer each time. */
  sendLinkToCustomer(quoteId: string): Observable<Outcome<string>> {
    return this.ask(this.calls.more.sendLinkToCustomer, quoteId);
  }

  /** The back end wants to hear of each proposal that is opened. It sends no code. */
  validateOTP(quote: SavedQuote): Observable<unknown> {
    return this.ask(this.calls.more.validateOTP, quote).pipe(map(() => undefined));
  }
}

/** Later requests know a quote for both by the number of its building. */
function readPremium(reply: HomeReply<HomePremium>, record: Domvela): Outcome<HomePremium> {
  if (!reply.data?.quoteId) return refusal(reply);
  const data = { ...reply.data, homeProduct: eachPriced(reply.data.homeProduct) };
  const outcome = readHomePremium({ ...reply, data }, record);
  if (!outcome.ok) return outcome;
  const { homeProduct, quoteId } = outcome.value;
  return accepted({ ...outcome.value, quoteId: homeProduct.homeShield?.quoteId || quoteId });
}

/** Sent the whole record, the back end may tell no price: then the one that is known stays. */
function readKnownPremium(
  reply: HomeReply<Pick<HomePremium, 'quoteId'> & Partial<HomePremium>>,
  record: Domvela,
): Outcome<HomePremium> {
  const { homeContent, homeShield } = reply.data?.homeProduct ?? {};
  const known = record.homeProduct;
  const homeProduct = {
    ...known,
    homeShield: known.homeShield && { ...known.homeShield, ...homeShield },
    homeContent: known.homeContent && { ...known.homeContent, ...homeContent },
  };
  return readPremium({ ...reply, data: reply.data && { ...reply.data, homeProduct } }, record);
}

/** Only a refusal tells something. */
function readTaken(reply: HomeReply<unknown>): Outcome {
  return reply.code?.startsWith('E') || reply.fieldErrors?.length
    ? refusal(reply)
    : accepted(undefined);
}

function rowOf(record: SavedQuote, quoteId: string): QuoteRow {
  const { declarations, documentUpload, isPaymentDone, proposer, sendLinkToCustomer } = record;
  return {
    ...{ declarations, documentUpload, isPaymentDone, sendLinkToCustomer },
    quoteId,
    quoteCreatedOn: '',
    proposerName: proposer.firstName ?? '',
    status: record.quoteStatus ?? '',
    issued: false,
  };
}

function readPlace(reply: {
  code?: string;
  message?: string;
  data?: {
    state?: string;
    district?: string;
    PaPinCodeMasterMap?: Record<string, string>;
  };
}): Outcome<PinPlace> {
  const { code, data, message } = reply;
  if (code !== 'S-0001' || message !== 'Success' || !data) return refusalIn(message, code);
  const areas = Object.values(data.PaPinCodeMasterMap ?? {}).filter(Boolean);
  return accepted({ state: data.state ?? '', district: data.district ?? '', areas });
}
