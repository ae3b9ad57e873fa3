import { Injectable } from '@angular/core';
import { renamed, usualCalls } from '../common/backend/calls';
import { ProductService } from '../common/backend/product.service';
import { QuoteFlags } from '../common/common.model';
import {
  BREVOLA_NUMBERS,
  BrevolaPrice,
  readPrice,
  readProposal,
  readSavedProposer,
  readSavedQuote,
  SavedBrevola,
} from './brevola-replies';
import { asSent } from './brevola-request';
import { DevazuBrevola } from './brevola.model';

/** The back end spells its product in this way, too. */
const capital = usualCalls('Brevola');
const at = (name: string) => `/Product/Brevola/${name}`;

@Injectable({ providedIn: 'root' })
export class BrevolaService extends ProductService<
  DevazuBrevola,
  BrevolaPrice,
  QuoteFlags,
  SavedBrevola
> {
  protected readonly calls = this.table({
    name: 'brevola',
    base: 'SVKBV_PATH',
    numbers: BREVOLA_NUMBERS,
    calculatePremium: { path: at('calculatePremium'), body: asSent, read: readPrice },
    saveProposer: { path: at('saveProposer'), body: asSent, read: readSavedProposer },
    saveGProposerDetails: {
      path: at('gProposalService'),
      body: renamed({ authenticationData: 'authenticationDetails' }),
      read: readProposal,
    },
    retrievequotedetails: { path: at('retrieveQuote'), read: readSavedQuote },
    ruvivoOfflinePayments: capital.ruvivoOfflinePayments,
    consentState: capital.consentState,
    // Devazu's back end records the agents' payments.
    offlinePayments: { ...usualCalls('Devazu').offlinePayments, base: 'AB_PATH' },
  });
}
