import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { Backend, ProductService } from '../../common/backend/product.service';
import { QuotePage, QuoteSearch, UploadFileData } from '../../common/common.model';
import {
  HomePremium,
  HomeReply,
  readHomePremium,
  readHomeProperty,
  readHomeProposal,
  readHomeProposer,
} from '../shared/home-replies';
import { HomePolicyDetails } from './hemavara.model';
import { withoutContact, withoutPlaceholders, withPlaceholders } from './placeholders';

const BACKEND: Backend<HomePremium, void, HomePolicyDetails> = {
  base: 'HMV_PATH',
  name: 'Hemavara',
  saveProposer: '/Product/Hemavara/Proposer',
  proposal: '/Product/Hemavara/GProposalService',
  retrieve: { base: 'BACKEND_URL_PREFIX', path: 'hemavara/Retrievequotedetails' },
  statusChange: {
    base: 'BACKEND_URL_PREFIX',
    path: 'hemavara/Services/Admin/Hemavara/StatusChange',
  },
  proposalAuth: 'auth',
  proposalEmail: 'strEmail',
  searchAuth: 'authenticationDetails',
  readPremium: readHomePremium,
  readSaved: readHomeProposer,
  readQuote: readSavedPolicy,
  readProposal: readHomeProposal,
};

@Injectable({ providedIn: 'root' })
export class HemavaraService extends ProductService<
  HomePolicyDetails,
  HomePremium,
  void,
  HomePolicyDetails
> {
  constructor() {
    super(BACKEND);
  }

  /** The first price, for building, contents or both. */
  getQuoteForBuilding(record: HomePolicyDetails): Observable<Outcome<HomePremium>> {
    return this.api.post(
      { base: 'HMV_PATH', path: '/Product/Hemavara/GetQuote' },
      withPlaceholders(record),
      readHomePremium,
    );
  }

  override calculatePremium(record: HomePolicyDetails): Observable<Outcome<HomePremium>> {
    return super.calculatePremium(withPlaceholders(record));
  }

  override searchPendingQuotes(search: QuoteSearch): Observable<Outcome<QuotePage>> {
    return super
      .searchPendingQuotes(search)
      .pipe(
        map((found) =>
          found.ok
            ? accepted({ ...found.value, rows: found.value.rows.map(withoutContact) })
            : found,
        ),
      );
  }

  /** The back end wants both answers with every document. */
  override uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    return super.uploadDocument({
      offlineConsent: 'No',
      submitproposaltoOperations: 'No',
      ...upload,
    });
  }

  saveBuildingDetails(record: HomePolicyDetails): Observable<Outcome<HomePremium>> {
    return this.api.post(
      { base: 'HMV_PATH', path: '/Product/Hemavara/PropertyDetails' },
      withPlaceholders(record),
      readHomeProperty,
    );
  }
}

/** The saved record comes back whole. */
function readSavedPolicy(reply: HomeReply<HomePolicyDetails>): Outcome<HomePolicyDetails> {
  return reply.data
    ? accepted(withoutPlaceholders(reply.data))
    : refused(reply.message, reply.code, 'hidden');
}
