import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { renamed, usualCalls } from '../../common/backend/calls';
import { Outcome } from '../../common/backend/outcome';
import { readDocuments } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import {
  NIRVASA_NUMBERS,
  NirvasaFlags,
  NirvasaPrice,
  readNirvasaPayment,
  readNirvasaProposal,
  readPrice,
  readSavedPrice,
  readSavedProposer,
  readSavedQuote,
  SavedNirvasa,
} from './nirvasa-replies';
import { asSent } from './nirvasa-request';
import { RootObject } from './nirvasa.model';

const usual = usualCalls('Nirvasa');
const signed = renamed({ authenticationData: 'authenticationDetails' });
const at = (name: string) => `/Product/Nirvasa/${name}`;

@Injectable({ providedIn: 'root' })
export class NirvasaService extends ProductService<
  RootObject,
  NirvasaPrice,
  NirvasaFlags,
  SavedNirvasa
> {
  protected readonly calls = this.table({
    ...usual,
    base: 'NVP_PATH',
    numbers: NIRVASA_NUMBERS,
    calculatePremium: {
      ...usual.calculatePremium,
      path: at('calculatePremium'),
      body: asSent,
      read: readSavedPrice,
    },
    saveProposer: {
      ...usual.saveProposer,
      path: at('saveProposer'),
      body: asSent,
      read: readSavedProposer,
    },
    saveGProposerDetails: {
      ...usual.saveGProposerDetails,
      path: at('gProposalService'),
      body: renamed({ authenticationData: 'authData' }),
      read: readNirvasaProposal,
    },
    retrievequotedetails: {
      ...usual.retrievequotedetails,
      path: at('retrievequotedetails'),
      read: readSavedQuote,
    },
    searchPendingQuotes: { ...usual.searchPendingQuotes, body: signed },
    getProposaldata: {
      ...usual.getProposaldata,
      path: at('sendMailPrintPolicy'),
      body: signed,
    },
    getexpireyDate: { ...usual.getexpireyDate, path: at('expiryDate') },
    offlinePayments: {
      ...usual.offlinePayments,
      path: '/Admin/NVP/StatusChange',
      read: readNirvasaPayment,
    },
    uploadDocument: {
      ...usual.uploadDocument,
      body: (upload) => ({ ...upload, fileType: upload.fileType?.replace(' ', '') }),
    },
    // The list tells no types. Whether the signed form is there, only the saved quote says.
    getDocumentDetails: {
      ...usual.getDocumentDetails,
      read: (reply: Parameters<typeof readDocuments>[0]) =>
        readDocuments({
          documents: reply?.documents?.map((one, at) => ({
            ...one,
            fileType: `Document ${at + 1}`,
          })),
        }),
    },
  });

  /** The prices of all frequencies; nothing is saved. */
  getQuote(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.ask(
      { path: at('getQuote'), about: 'the price', body: asSent, read: readPrice },
      record,
    );
  }
}
