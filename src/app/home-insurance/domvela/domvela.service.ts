import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { createFieldRenamer } from '../../common/backend/calls';
import { acceptedOutcome, Outcome, readRefusal } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { createNumberFields } from '../../common/backend/normalize-reply';
import { GProposal, QuoteRow } from '../../common/common.model';
import { hasFinishedPriceScreen } from '../shared/bank-questions';
import {
  HOME_NUMBER_FIELDS,
  HomePremium,
  HomeReply,
  readHomePayment,
  readHomePremium,
  readHomeProposalReply,
  readProposerSaveReply,
  readHomeRefusal,
} from '../shared/home-replies';
import { PinCodePlace } from '../shared/pin-code-look-up';
import { Domvela } from './domvela.model';
import { DOMVELA } from './domvela.product';
import { toDomvelaRequest, toFullDomvelaRequest, toNewQuoteRequest } from './domvela-request';
import {
  fillContentsTaxesAndDropTotal,
  readSavedDomvelaQuote,
  SavedQuote,
} from './domvela-replies';

/** A proposal request. Some requests have the seller in `authenticationDetails`, others in `authenticationData`. */
export interface DomvelaProposal extends GProposal {
  authenticationDetails?: Domvela['auth'];
  uniqueId?: string;
  viewProposal?: 'Yes';
  sendMail?: 'No';
  cKycNumber?: string;
}

const DOMVELA_NUMBER_FIELDS = createNumberFields(
  'buildingHeight premiumAfterDiscount serviceTaxWithoutCess swachhCess krishiCess',
);

const SAVED_QUOTE_CALL = {
  base: 'Domvela_path',
  path: 'Services/TransactionHistoryService/QuoteDetails',
  query: ({ quoteId }: { quoteId: string }) => ({ quoteId }),
  body: () => ({ headers: {} }),
} as const;

const FULL_PRICE_CALL = {
  path: '/CalculatePremium',
  about: 'the price',
  body: toFullDomvelaRequest,
};

@Injectable({ providedIn: 'root' })
export class DomvelaService extends ProductService<Domvela, HomePremium, void, SavedQuote> {
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Domvela',
    base: 'Domvela_Path',
    numbers: { ...HOME_NUMBER_FIELDS, ...DOMVELA_NUMBER_FIELDS },
    calculatePremium: { path: '/CalculatePremium', body: toDomvelaRequest, read: readPremium },
    saveProposer: { path: '/Proposer', body: toDomvelaRequest, read: readProposerSaveReply },
    saveGProposerDetails: {
      path: '/GProposalService',
      body: createFieldRenamer({ authenticationData: 'auth', emailId: 'strEmail' }),
      read: readHomeProposalReply,
    },
    retrievequotedetails: { ...SAVED_QUOTE_CALL, read: readSavedDomvelaQuote },
    // The back end has no list of quotes, so this looks up a single quote by its number.
    searchPendingQuotes: {
      ...SAVED_QUOTE_CALL,
      read: (reply: HomeReply<Domvela>, { quoteId }) => {
        const quoteOutcome = readSavedDomvelaQuote(reply, { quoteId });
        if (!quoteOutcome.ok) return quoteOutcome;
        return acceptedOutcome({
          rows: [toQuoteRow(quoteOutcome.value, quoteId)],
          pages: 1,
          total: 1,
        });
      },
    },
    offlinePayments: {
      base: 'BACKEND_URL_PREFIX',
      path: 'domvela/Services/Admin/Domvela/StatusChange',
      body: () => ({ headers: {} }),
      read: readHomePayment,
    },
    additionalCalls: {
      getQuoteForBuilding: {
        path: '/GetQuote',
        about: 'the price',
        body: toNewQuoteRequest,
        read: readPremium,
      },
      getPriceBeforeSendingLink: { ...FULL_PRICE_CALL, read: readPartialPremium },
      getCalculatePremium: { ...FULL_PRICE_CALL, read: readHomeSuccessOrRefusal },
      saveProposerDetails: {
        path: '/Proposer',
        about: 'the proposer',
        body: toFullDomvelaRequest,
        read: readProposerSaveReply,
      },
      saveBuildingDetails: {
        path: '/PropertyDetails',
        about: 'the address',
        body: toDomvelaRequest,
        read: (reply: HomeReply<unknown> = {}) => readHomeSuccessOrRefusal(reply), // the reply may be empty
      },
      verifyPinCode: {
        base: 'Domvela_path',
        path: 'Services/Common/LookupService/CityArea',
        about: 'the PIN code',
        method: 'GET',
        query: (pincode: string) => ({ pincode }),
        read: readPinCodePlace,
      },
      sendLinkToCustomer: {
        base: 'Domvela_path',
        path: 'Services/getPaymentLink',
        about: 'the link',
        method: 'GET',
        query: (quoteId: string) => ({ quoteId }),
        read: ({ message, statusCode }: { message?: string; statusCode?: string }) =>
          statusCode === 'S-0001' && message === 'Payment Link sent successfully'
            ? acceptedOutcome(message)
            : readRefusal(message, statusCode),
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
        read: () => acceptedOutcome(undefined),
      },
    },
  });

  /**
   * Requests the price for the building, the contents or both. At first, each request creates a new quote. Once the
   * seller has left the price screen or sent a link, the quote stays the same. `isLinkPerhapsSent`: whether the
   * customer may have a link, even if the record doesn't say so.
   */
  getQuoteForBuilding(
    record: Domvela,
    isLinkPerhapsSent = false,
  ): Observable<Outcome<HomePremium>> {
    return isLinkPerhapsSent || hasFinishedPriceScreen(record)
      ? this.calculatePremium(record)
      : this.sendCall(this.serviceCalls.additionalCalls.getQuoteForBuilding, record);
  }

  getPriceBeforeSendingLink(record: Domvela): Observable<Outcome<HomePremium>> {
    return this.sendCall(this.serviceCalls.additionalCalls.getPriceBeforeSendingLink, record);
  }

  /** Requests the price again when the seller confirms that the proposal form was signed on paper. */
  getCalculatePremium(record: Domvela): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.additionalCalls.getCalculatePremium, record);
  }

  /** Saves the full record when the seller confirms that the proposal form was signed on paper. */
  saveProposerDetails(record: Domvela): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.additionalCalls.saveProposerDetails, record);
  }

  saveBuildingDetails(record: Domvela): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.additionalCalls.saveBuildingDetails, record);
  }

  verifyPinCode(pincode: string): Observable<Outcome<PinCodePlace>> {
    return this.sendCall(this.serviceCalls.additionalCalls.verifyPinCode, pincode);
  }

  /** Sends the customer a payment link. Each call sends another message. */
  sendLinkToCustomer(quoteId: string): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.additionalCalls.sendLinkToCustomer, quoteId);
  }

  /** Tells the back end that a proposal was opened. Despite the name, no code is sent or checked. */
  validateOTP(quote: SavedQuote): Observable<unknown> {
    return this.sendCall(this.serviceCalls.additionalCalls.validateOTP, quote).pipe(
      map(() => undefined),
    );
  }
}

/** Reads a price reply. Later requests need the building's quote number, even if the contents have their own. */
function readPremium(reply: HomeReply<HomePremium>, record: Domvela): Outcome<HomePremium> {
  if (!reply.data?.quoteId) return readHomeRefusal(reply);
  const data = {
    ...reply.data,
    homeProduct: fillContentsTaxesAndDropTotal(reply.data.homeProduct),
  };
  const outcome = readHomePremium({ ...reply, data }, record);
  if (!outcome.ok) return outcome;
  const { homeProduct, quoteId } = outcome.value;
  return acceptedOutcome({ ...outcome.value, quoteId: homeProduct.homeShield?.quoteId || quoteId });
}

/** Reads a price reply that may lack prices. Missing prices stay as they are in the record. */
function readPartialPremium(
  reply: HomeReply<Pick<HomePremium, 'quoteId'> & Partial<HomePremium>>,
  record: Domvela,
): Outcome<HomePremium> {
  const { homeContent, homeShield } = reply.data?.homeProduct ?? {};
  const currentProduct = record.homeProduct;
  const homeProduct = {
    ...currentProduct,
    homeShield: currentProduct.homeShield && { ...currentProduct.homeShield, ...homeShield },
    homeContent: currentProduct.homeContent && { ...currentProduct.homeContent, ...homeContent },
  };
  return readPremium({ ...reply, data: reply.data && { ...reply.data, homeProduct } }, record);
}

function readHomeSuccessOrRefusal(reply: HomeReply<unknown>): Outcome {
  return reply.code?.startsWith('E') || reply.fieldErrors?.length
    ? readHomeRefusal(reply)
    : acceptedOutcome(undefined);
}

function toQuoteRow(record: SavedQuote, quoteId: string): QuoteRow {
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

function readPinCodePlace(reply: {
  code?: string;
  message?: string;
  data?: {
    state?: string;
    district?: string;
    PaPinCodeMasterMap?: Record<string, string>;
  };
}): Outcome<PinCodePlace> {
  const { code, data, message } = reply;
  if (code !== 'S-0001' || message !== 'Success' || !data) return readRefusal(message, code);
  const areas = Object.values(data.PaPinCodeMasterMap ?? {}).filter(Boolean);
  return acceptedOutcome({ state: data.state ?? '', district: data.district ?? '', areas });
}
