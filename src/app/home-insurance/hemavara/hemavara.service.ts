import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { renamed } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import {
  APPROVAL,
  readSearch,
  refusedProposal,
  SearchReply,
} from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { withoutPlaceholders } from '../../common/backend/request-body';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import {
  HOME_NUMBERS,
  HomePremium,
  readHomePayment,
  readHomePremium,
  readHomeProperty,
  readHomeProposal,
  readHomeProposer,
} from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { readSavedPolicy, SavedPolicy } from './hemavara-replies';
import { asSent, NOBODY } from './hemavara-request';

/** What the thank-you screen hands in names the seller otherwise, and the e-mail address as we do. */
export interface HemavaraProposal extends GProposal {
  authData?: HomePolicyDetails['auth'];
}

const PROPOSAL = '/Product/Hemavara/GProposalService';
const inOwnWords = renamed({ authenticationData: 'auth', emailId: 'strEmail' });

@Injectable({ providedIn: 'root' })
export class HemavaraService extends ProductService<
  HomePolicyDetails,
  HomePremium,
  void,
  SavedPolicy
> {
  protected readonly calls = this.table({
    name: 'Hemavara',
    base: 'HMV_PATH',
    numbers: HOME_NUMBERS,
    calculatePremium: { body: asSent, read: readHomePremium },
    saveProposer: { path: '/Product/Hemavara/Proposer', body: asSent, read: readHomeProposer },
    saveGProposerDetails: {
      path: PROPOSAL,
      body: (proposal: HemavaraProposal) => (proposal.authData ? proposal : inOwnWords(proposal)),
      read: readHomeProposal,
    },
    retrievequotedetails: {
      base: 'BACKEND_URL_PREFIX',
      path: 'hemavara/Retrievequotedetails',
      body: ({ quoteId }) => ({ quoteId }),
      read: readSavedPolicy,
    },
    searchPendingQuotes: {
      body: renamed({ authenticationData: 'authenticationDetails' }),
      read: readFoundQuotes,
    },
    getProposaldata: { body: renamed({ authenticationData: 'authenticationDetails' }) },
    uploadDocument: {
      // Both answers are wanted with every document.
      body: (upload) => ({ offlineConsent: 'No', submitproposaltoOperations: 'No', ...upload }),
    },
    offlinePayments: {
      base: 'BACKEND_URL_PREFIX',
      path: 'hemavara/Services/Admin/Hemavara/StatusChange',
      read: readHomePayment,
    },
    more: {
      getQuoteForBuilding: {
        path: '/Product/Hemavara/GetQuote',
        about: 'the price',
        body: asSent,
        read: readHomePremium,
      },
      saveBuildingDetails: {
        path: '/Product/Hemavara/PropertyDetails',
        about: 'the address',
        body: asSent,
        read: readHomeProperty,
      },
      // The code tells whether it went out, elsewhere the message, as also here without a code.
      sendListedLink: {
        path: PROPOSAL,
        about: 'the link',
        body: inOwnWords,
        read: ({ message, statusCode }: { message?: string; statusCode?: string }) => {
          const isSent = statusCode ? statusCode === 'S-001' : message === APPROVAL;
          return isSent ? accepted(message ?? '') : refusedProposal(message, statusCode);
        },
      },
    },
  });

  /** Of a quote in the list. */
  sendListedLink(link: GProposal): Observable<Outcome<string>> {
    return this.ask(this.calls.more.sendListedLink, link);
  }

  /** The first price, for building, contents or both. */
  getQuoteForBuilding(record: HomePolicyDetails): Observable<Outcome<HomePremium>> {
    return this.ask(this.calls.more.getQuoteForBuilding, record);
  }

  saveBuildingDetails(record: HomePolicyDetails): Observable<Outcome<Partial<QuoteFlags>>> {
    return this.ask(this.calls.more.saveBuildingDetails, record);
  }
}

function readFoundQuotes(reply?: SearchReply): Outcome<QuotePage> {
  const found = readSearch(reply);
  if (!found.ok) return found;
  const nobody = { proposerEmailId: NOBODY.email, proposerMobileNo: NOBODY.mobileNumber };
  const rows = found.value.rows.map((row) => withoutPlaceholders(row, nobody));
  return accepted({ ...found.value, rows });
}
