/*
 * Defines how the Travora sale talks to the back end. Each call pairs a function that builds the
 * request with one that reads the reply, and the base class is given the whole set. Requests for a
 * price and for saving the proposer both start from toTravoraRequest, so they treat covers alike.
 */
import { Injectable } from '@angular/core';
import { createDefaultCalls, createFieldRenamer } from '../../common/backend/calls';
import { ProductService } from '../../common/backend/product.service';
import { GProposal } from '../../common/common.model';
import { readTravelProposalReply } from '../shared/travel-replies';
import {
  readPriceFromProposerReply,
  readSavedTravoraQuote,
  readTravoraPrice,
  SavedTravora,
  TRAVORA_NUMBER_FIELDS,
  TravoraPrice,
} from './travora-replies';
import { toTravoraRequest } from './travora-request';
import { TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';

/**
 * Kept apart from the service so that the offline payment call below can extend the default query
 * instead of replacing it.
 */
const defaultCalls = createDefaultCalls('Travora');
const getOperationPath = (name: string) => `/Product/Travora/${name}`;

export interface TravoraProposal extends GProposal {
  /** Replaces `emailId` in the request that sends the customer the proposal form. */
  strEmail?: string;
}

@Injectable({ providedIn: 'root' })
export class TravoraService extends ProductService<
  TravoraModel,
  TravoraPrice,
  TravoraPrice,
  SavedTravora
> {
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Travora',
    base: 'TRV_PATH',
    numbers: TRAVORA_NUMBER_FIELDS,
    calculatePremium: {
      path: getOperationPath('calculatePremium'),
      body: toTravoraRequest,
      read: readTravoraPrice,
    },
    saveProposer: {
      path: getOperationPath('saveProposerAndTraveller'),
      // Sends null for an empty or missing second address line. The proposer is taken out and
      // rebuilt, so the record itself stays unchanged.
      body: (record) => {
        const { proposerDetails: proposer, ...sent } = toTravoraRequest(record);
        return { ...sent, proposerDetails: { ...proposer, address2: proposer.address2 || null } };
      },
      read: readPriceFromProposerReply,
    },
    searchPendingQuotes: {
      // Picks the fields by name, so anything else in the search stays out of the request.
      body: ({ authenticationData, mobileNumber, pageNumber, quoteId, status }) => ({
        mobileNumber,
        quoteId,
        status,
        pageNumber,
        authenticationData,
      }),
    },
    saveGProposerDetails: {
      path: getOperationPath('gProposalService'),
      body: createFieldRenamer({ authenticationData: 'authenticationDetails' }),
      read: readTravelProposalReply,
    },
    retrievequotedetails: {
      path: '/Travora/retrieveQuoteDetails',
      // Sends the id alone, even if the caller passes an object with more fields.
      body: ({ quoteId }) => ({ quoteId }),
      read: readSavedTravoraQuote,
    },
    offlinePayments: {
      path: '/Admin/TRV/StatusChange',
      // For a cheque, the back end wants "null" for missing receipt numbers, not an empty text.
      query: (change) => ({
        ...defaultCalls.offlinePayments.query!(change),
        ...(change.strPaymentType === 'Cheque' && { receiptNo1: null, receiptNo2: null }),
      }),
    },
    consentState: createDefaultCalls(TRAVORA.consent.key).consentState,
  });
}
