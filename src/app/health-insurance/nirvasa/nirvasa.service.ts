/*
 * Connects the Nirvasa sale to its back end. Each entry in `serviceCalls` joins a path, a function
 * that turns the input into a request body and one that reads the reply; ProductService supplies
 * the defaults and sends the calls. Bodies made from a record go through toNirvasaRequest. The
 * readers come mainly from nirvasa-replies, so callers get values such as NirvasaPrice, which
 * nirvasa.rules.ts writes into the record.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { createFieldRenamer } from '../../common/backend/calls';
import { Outcome } from '../../common/backend/outcome';
import { createOfflinePaymentReader, readDocumentList } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { GProposal } from '../../common/common.model';
import {
  NIRVASA_NUMBER_FIELDS,
  NirvasaPrice,
  readChosenPriceReply,
  readFoundQuotes,
  readNirvasaProposalReply,
  readPrice,
  readPriceFlagsAndQuoteId,
  readProposerSaveReply,
  readQuoteLinkReply,
  readSavedNirvasaQuote,
  SavedNirvasaQuote,
  SavedProposer,
} from './nirvasa-replies';
import { toNirvasaRequest } from './nirvasa-request';
import { RootObject } from './nirvasa.model';

/**
 * The back end expects the agent's data under different names: `authenticationDetails` in searches
 * and mails, but `authData` in the proposal call below.
 */
const withBackEndNames = createFieldRenamer({ authenticationData: 'authenticationDetails' });
const getOperationPath = (name: string) => `/Product/Nirvasa/${name}`;
/**
 * Shared by two calls that send the same kind of request but read the reply differently: one for
 * the proposal, the other for the quote link.
 */
const PROPOSAL_CALL = {
  path: getOperationPath('gProposalService'),
  body: createFieldRenamer({ authenticationData: 'authData' }),
};

@Injectable({ providedIn: 'root' })
export class NirvasaService extends ProductService<
  RootObject,
  NirvasaPrice,
  SavedProposer,
  SavedNirvasaQuote
> {
  /**
   * `calculatePremium` and `saveChosenPrice` send the same body to the same path and differ in how
   * they read the reply. A change to that request affects both.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Nirvasa',
    base: 'NVP_PATH',
    numbers: NIRVASA_NUMBER_FIELDS,
    calculatePremium: {
      path: getOperationPath('calculatePremium'),
      body: toNirvasaRequest,
      read: readPriceFlagsAndQuoteId,
    },
    saveProposer: {
      path: getOperationPath('saveProposer'),
      body: toNirvasaRequest,
      read: readProposerSaveReply,
    },
    saveGProposerDetails: { ...PROPOSAL_CALL, read: readNirvasaProposalReply },
    retrievequotedetails: {
      path: getOperationPath('retrievequotedetails'),
      read: readSavedNirvasaQuote,
    },
    searchPendingQuotes: { body: withBackEndNames, read: readFoundQuotes },
    getProposaldata: { path: getOperationPath('sendMailPrintPolicy'), body: withBackEndNames },
    getexpireyDate: { path: getOperationPath('expiryDate') },
    offlinePayments: {
      path: '/Admin/NVP/StatusChange',
      read: createOfflinePaymentReader({ successCode: 'S-001', refusalCode: 'E-0001' }),
    },
    uploadDocument: {
      // Sends a copy in which the first space of the file type is removed, for example
      // "ProposalForm" for "Proposal Form". A missing file type stays undefined.
      body: (upload) => ({ ...upload, fileType: upload.fileType?.replace(' ', '') }),
    },
    // The back end lists documents without file types. Only the saved quote shows whether the signed form is among
    // them.
    getDocumentDetails: {
      // Numbers the documents from 1 in the order of the reply, so two files become "Document 1"
      // and "Document 2". The number depends on the position and doesn't identify a file.
      read: (reply: Parameters<typeof readDocumentList>[0]) =>
        readDocumentList({
          documents: reply?.documents?.map((file, index) => ({
            ...file,
            fileType: `Document ${index + 1}`,
          })),
        }),
    },
    additionalCalls: {
      sendQuoteLink: { ...PROPOSAL_CALL, about: 'the link', read: readQuoteLinkReply },
      getQuote: {
        path: getOperationPath('getQuote'),
        about: 'the price',
        body: toNirvasaRequest,
        read: readPrice,
      },
      saveChosenPrice: {
        path: getOperationPath('calculatePremium'),
        about: 'the price',
        body: toNirvasaRequest,
        read: readChosenPriceReply,
      },
    },
  });

  sendQuoteLink(link: GProposal): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.additionalCalls.sendQuoteLink, link);
  }

  /** Gets the prices for one, two, four and twelve payments a year, without saving the quote. */
  getQuote(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.sendCall(this.serviceCalls.additionalCalls.getQuote, record);
  }

  /**
   * Returns the price without writing it into the record; applyPrice does that.
   */
  saveChosenPrice(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.sendCall(this.serviceCalls.additionalCalls.saveChosenPrice, record);
  }
}
