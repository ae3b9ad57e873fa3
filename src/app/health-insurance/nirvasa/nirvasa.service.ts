import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { renameFields } from '../../common/backend/calls';
import { Outcome } from '../../common/backend/outcome';
import { paymentReader, readDocuments } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { GProposal } from '../../common/common.model';
import {
  NIRVASA_NUMBERS,
  NirvasaPrice,
  readChosenPrice,
  readFoundQuotes,
  readListedLink,
  readNirvasaProposal,
  readPrice,
  readSavedPrice,
  readSavedProposer,
  readSavedQuote,
  SavedNirvasaQuote,
  SavedProposer,
} from './nirvasa-replies';
import { toRequest } from './nirvasa-request';
import { RootObject } from './nirvasa.model';

const withBackEndNames = renameFields({ authenticationData: 'authenticationDetails' });
const operationPath = (name: string) => `/Product/Nirvasa/${name}`;
const PROPOSAL_CALL = {
  path: operationPath('gProposalService'),
  body: renameFields({ authenticationData: 'authData' }),
};

@Injectable({ providedIn: 'root' })
export class NirvasaService extends ProductService<
  RootObject,
  NirvasaPrice,
  SavedProposer,
  SavedNirvasaQuote
> {
  protected readonly calls = this.defineCalls({
    name: 'Nirvasa',
    base: 'NVP_PATH',
    numbers: NIRVASA_NUMBERS,
    calculatePremium: {
      path: operationPath('calculatePremium'),
      body: toRequest,
      read: readSavedPrice,
    },
    saveProposer: { path: operationPath('saveProposer'), body: toRequest, read: readSavedProposer },
    saveGProposerDetails: { ...PROPOSAL_CALL, read: readNirvasaProposal },
    retrievequotedetails: { path: operationPath('retrievequotedetails'), read: readSavedQuote },
    searchPendingQuotes: { body: withBackEndNames, read: readFoundQuotes },
    getProposaldata: { path: operationPath('sendMailPrintPolicy'), body: withBackEndNames },
    getexpireyDate: { path: operationPath('expiryDate') },
    offlinePayments: {
      path: '/Admin/NVP/StatusChange',
      read: paymentReader({ yes: 'S-001', no: 'E-0001' }),
    },
    uploadDocument: {
      body: (upload) => ({ ...upload, fileType: upload.fileType?.replace(' ', '') }),
    },
    // The list tells no types. Whether the signed form is there, only the saved quote says.
    getDocumentDetails: {
      read: (reply: Parameters<typeof readDocuments>[0]) =>
        readDocuments({
          documents: reply?.documents?.map((one, at) => ({
            ...one,
            fileType: `Document ${at + 1}`,
          })),
        }),
    },
    more: {
      sendListedLink: { ...PROPOSAL_CALL, about: 'the link', read: readListedLink },
      getQuote: {
        path: operationPath('getQuote'),
        about: 'the price',
        body: toRequest,
        read: readPrice,
      },
      saveChoice: {
        path: operationPath('calculatePremium'),
        about: 'the price',
        body: toRequest,
        read: readChosenPrice,
      },
    },
  });

  /** Of a quote in the list. */
  sendListedLink(link: GProposal): Observable<Outcome<string>> {
    return this.send(this.calls.more.sendListedLink, link);
  }

  /** The prices of all frequencies; nothing is saved. */
  getQuote(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.send(this.calls.more.getQuote, record);
  }

  /** Saves which of the prices is chosen. */
  saveChoice(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.send(this.calls.more.saveChoice, record);
  }
}
