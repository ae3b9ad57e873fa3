import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { renamed } from '../../common/backend/calls';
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
  SavedNirvasa,
  SavedProposer,
} from './nirvasa-replies';
import { asSent } from './nirvasa-request';
import { RootObject } from './nirvasa.model';

const signed = renamed({ authenticationData: 'authenticationDetails' });
const at = (name: string) => `/Product/Nirvasa/${name}`;
const PROPOSAL = {
  path: at('gProposalService'),
  body: renamed({ authenticationData: 'authData' }),
};

@Injectable({ providedIn: 'root' })
export class NirvasaService extends ProductService<
  RootObject,
  NirvasaPrice,
  SavedProposer,
  SavedNirvasa
> {
  protected readonly calls = this.table({
    name: 'Nirvasa',
    base: 'NVP_PATH',
    numbers: NIRVASA_NUMBERS,
    calculatePremium: { path: at('calculatePremium'), body: asSent, read: readSavedPrice },
    saveProposer: { path: at('saveProposer'), body: asSent, read: readSavedProposer },
    saveGProposerDetails: { ...PROPOSAL, read: readNirvasaProposal },
    retrievequotedetails: { path: at('retrievequotedetails'), read: readSavedQuote },
    searchPendingQuotes: { body: signed, read: readFoundQuotes },
    getProposaldata: { path: at('sendMailPrintPolicy'), body: signed },
    getexpireyDate: { path: at('expiryDate') },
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
      sendListedLink: { ...PROPOSAL, about: 'the link', read: readListedLink },
      getQuote: { path: at('getQuote'), about: 'the price', body: asSent, read: readPrice },
      saveChoice: {
        path: at('calculatePremium'),
        about: 'the price',
        body: asSent,
        read: readChosenPrice,
      },
    },
  });

  /** Of a quote in the list. */
  sendListedLink(link: GProposal): Observable<Outcome<string>> {
    return this.ask(this.calls.more.sendListedLink, link);
  }

  /** The prices of all frequencies; nothing is saved. */
  getQuote(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.ask(this.calls.more.getQuote, record);
  }

  /** Saves which of the prices is chosen. */
  saveChoice(record: RootObject): Observable<Outcome<NirvasaPrice>> {
    return this.ask(this.calls.more.saveChoice, record);
  }
}
