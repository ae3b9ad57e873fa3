/*
 * Connects this travel product to its back end. A single table describes the calls: where one
 * goes, which function builds its body from the record and which one reads the reply, while the
 * inherited class does the sending. Asking for a price and saving the proposer share the body
 * builder `toDevududRequest`, so a change to that function affects both. Loading a quote and
 * searching for quotes send only a few chosen fields instead.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { createDefaultCalls } from '../../common/backend/calls';
import { Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { GProposal } from '../../common/common.model';
import { readTravelProposalReply } from '../shared/travel-replies';
import {
  DEVUDUD_NUMBER_FIELDS,
  DevududPrice,
  readDevududPrice,
  readFoundQuotes,
  readProposerSaveReply,
  readSavedDevududQuote,
  SavedDevudud,
} from './devudud-replies';
import { toDevududRequest } from './devudud-request';
import { DevududModel } from './devudud.model';
import { DEVUDUD } from './devudud.product';

const getOperationPath = (name: string) => `/Product/Devudud/${name}`;

/** Sent with every search for quotes, whoever the seller is. */
const SEARCH_AGENT = {
  agentId: environment.DEVUDUD_SEARCH_AGENT,
  apikey: environment.CLIENT_API_KEY,
  userName: '',
};

export interface DevududProposal extends GProposal {
  /** The customer's e-mail address in a request to send the proposal form. Other requests have it in `emailId`. */
  strEmail?: string;
}

@Injectable({ providedIn: 'root' })
export class DevududService extends ProductService<DevududModel, DevududPrice, void, SavedDevudud> {
  /**
   * Entries without a `path`, such as `calculatePremium`, leave it to `addDefaultCalls`. The
   * functions named `read` decide what the rest of the program gets to see of a reply.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Devudud',
    base: 'DEVUDUD_PATH',
    numbers: DEVUDUD_NUMBER_FIELDS,
    calculatePremium: { body: toDevududRequest, read: readDevududPrice },
    saveProposer: {
      path: getOperationPath('SaveProposerAndInsured'),
      body: toDevududRequest,
      read: readProposerSaveReply,
    },
    saveGProposerDetails: {
      path: getOperationPath('gProposalService'),
      read: readTravelProposalReply,
    },
    retrievequotedetails: {
      path: getOperationPath('retreiveQuoteDetails'),
      body: ({ quoteId }) => ({ quoteId }),
      read: readSavedDevududQuote,
    },
    searchPendingQuotes: {
      // Only the fields picked here reach the request. A new search criterion has to be added to
      // this list, too, or the search ignores it.
      body: ({ mobileNumber, quoteId, status, pageNumber }) => ({
        mobileNumber,
        quoteId,
        status,
        pageNumber,
        authenticationDetails: SEARCH_AGENT,
      }),
      read: readFoundQuotes,
    },
    consentState: createDefaultCalls(DEVUDUD.consent.name!).consentState,
    additionalCalls: {
      getQuote: {
        path: getOperationPath('getQuote'),
        about: 'the price',
        body: toDevududRequest,
        read: readDevududPrice,
      },
    },
  });

  /**
   * Reads its reply with the same function as `calculatePremium`, so callers can handle both
   * prices alike.
   */
  getQuote(record: DevududModel): Observable<Outcome<DevududPrice>> {
    return this.sendCall(this.serviceCalls.additionalCalls.getQuote, record);
  }
}
