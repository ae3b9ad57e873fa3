/*
 * Describes the calls to the Hemavara back end: where each goes, how its body is built and how its
 * reply becomes an outcome. The table of calls is handed to the shared product service, which does
 * the sending. Three further calls, for the first price, the address and the link, get methods of
 * their own at the end of the class. Request builders and reply readers work in pairs around
 * placeholders: unknown customer details are filled in on the way out and removed on the way back.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { createFieldRenamer } from '../../common/backend/calls';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readQuotePage,
  readProposalFailure,
  SearchReply,
} from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { removePlaceholders } from '../../common/backend/request-body';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import {
  HOME_NUMBER_FIELDS,
  HomePremium,
  readHomePayment,
  readHomePremium,
  readQuoteFlagsFromPropertyReply,
  readHomeProposalReply,
  readProposerSaveReply,
} from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { readSavedHemavaraQuote, SavedQuote } from './hemavara-replies';
import { toHemavaraRequest, PROPOSER_PLACEHOLDERS } from './hemavara-request';

/** A proposal request. Only requests from the thank-you screen have `authData`, and their fields aren't renamed. */
export interface HemavaraProposal extends GProposal {
  authData?: HomePolicyDetails['auth'];
}

/**
 * Shared by the proposal and the link, which differ in how they read the reply.
 */
const PROPOSAL_PATH = '/Product/Hemavara/GProposalService';
const renameProposalFields = createFieldRenamer({
  authenticationData: 'auth',
  emailId: 'strEmail',
});

@Injectable({ providedIn: 'root' })
export class HemavaraService extends ProductService<
  HomePolicyDetails,
  HomePremium,
  void,
  SavedQuote
> {
  /**
   * An entry states only what is special to Hemavara. For example, `calculatePremium` names no
   * path here, yet its requests go to `/Product/Hemavara/CalculatePremium` under `HMV_PATH`.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Hemavara',
    base: 'HMV_PATH',
    numbers: HOME_NUMBER_FIELDS,
    calculatePremium: { body: toHemavaraRequest, read: readHomePremium },
    saveProposer: {
      path: '/Product/Hemavara/Proposer',
      body: toHemavaraRequest,
      read: readProposerSaveReply,
    },
    saveGProposerDetails: {
      path: PROPOSAL_PATH,
      // The presence of `authData` decides, so a caller that sets it must already use the field
      // names that the back end is to receive.
      body: (proposal: HemavaraProposal) =>
        proposal.authData ? proposal : renameProposalFields(proposal),
      read: readHomeProposalReply,
    },
    retrievequotedetails: {
      base: 'BACKEND_URL_PREFIX',
      path: 'hemavara/Retrievequotedetails',
      // Sends the quote id alone and drops whatever else the caller passes.
      body: ({ quoteId }) => ({ quoteId }),
      read: readSavedHemavaraQuote,
    },
    searchPendingQuotes: {
      body: createFieldRenamer({ authenticationData: 'authenticationDetails' }),
      read: readFoundQuotes,
    },
    getProposaldata: { body: createFieldRenamer({ authenticationData: 'authenticationDetails' }) },
    uploadDocument: {
      // The back end expects both flags with every document.
      body: (upload) => ({ offlineConsent: 'No', submitproposaltoOperations: 'No', ...upload }),
    },
    offlinePayments: {
      base: 'BACKEND_URL_PREFIX',
      path: 'hemavara/Services/Admin/Hemavara/StatusChange',
      read: readHomePayment,
    },
    additionalCalls: {
      getQuoteForBuilding: {
        path: '/Product/Hemavara/GetQuote',
        about: 'the price',
        body: toHemavaraRequest,
        read: readHomePremium,
      },
      saveBuildingDetails: {
        path: '/Product/Hemavara/PropertyDetails',
        about: 'the address',
        body: toHemavaraRequest,
        read: readQuoteFlagsFromPropertyReply,
      },
      // The reply's status code says whether the link was sent. If there is no status code, the message says so.
      sendQuoteLink: {
        path: PROPOSAL_PATH,
        about: 'the link',
        body: renameProposalFields,
        read: ({ message, statusCode }: { message?: string; statusCode?: string }) => {
          // A status code outranks the message: E-054 means not sent even beside the approval
          // message. An empty code counts as missing, and then the message must match exactly.
          const isSent = statusCode ? statusCode === 'S-001' : message === APPROVAL_MESSAGE;
          return isSent ? acceptedOutcome(message ?? '') : readProposalFailure(message, statusCode);
        },
      },
    },
  });

  /**
   * Unlike `saveGProposerDetails`, accepts S-001 with any message, and renames the fields of every
   * request.
   */
  sendQuoteLink(link: GProposal): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.additionalCalls.sendQuoteLink, link);
  }

  /** Gets the first price of a quote, for the building, the contents or both. */
  getQuoteForBuilding(record: HomePolicyDetails): Observable<Outcome<HomePremium>> {
    return this.sendCall(this.serviceCalls.additionalCalls.getQuoteForBuilding, record);
  }

  /**
   * The outcome holds just the flags of the quote, and perhaps not all of them, so a caller must
   * not replace its record with it.
   */
  saveBuildingDetails(record: HomePolicyDetails): Observable<Outcome<Partial<QuoteFlags>>> {
    return this.sendCall(this.serviceCalls.additionalCalls.saveBuildingDetails, record);
  }
}

/**
 * Passes a failed search on unchanged. Otherwise it blanks the placeholder contacts in each row,
 * so that the list doesn't show them as a customer's own.
 */
function readFoundQuotes(reply?: SearchReply): Outcome<QuotePage> {
  const searchOutcome = readQuotePage(reply);
  if (!searchOutcome.ok) return searchOutcome;
  // The same placeholders as in the requests, under the names that the rows use. Taking them from
  // one constant keeps the two sides equal.
  const placeholders = {
    proposerEmailId: PROPOSER_PLACEHOLDERS.email,
    proposerMobileNo: PROPOSER_PLACEHOLDERS.mobileNumber,
  };
  // Only the rows are replaced; the other fields of the page stay as they were read.
  const rows = searchOutcome.value.rows.map((row) => removePlaceholders(row, placeholders));
  return acceptedOutcome({ ...searchOutcome.value, rows });
}
