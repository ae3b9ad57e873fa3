/*
 * Ties each back-end operation of Brevola to a path, a function that builds the request body and
 * one that reads the reply. The pages call calculatePremium with the whole record:
 * toBrevolaRequest converts it, and readPriceReply turns the answer into the BrevolaPrice that
 * applyBrevolaPrice later writes into the record. The table is passed through addDefaultCalls, and
 * some entries are borrowed from default calls that were created for another path name.
 */
import { Injectable } from '@angular/core';
import { createDefaultCalls, createFieldRenamer } from '../common/backend/calls';
import { ProductService } from '../common/backend/product.service';
import { QuoteFlags } from '../common/common.model';
import {
  BREVOLA_NUMBER_FIELDS,
  BrevolaPrice,
  readPriceReply,
  readProposalReply,
  readProposerSaveReply,
  readSavedBrevolaQuote,
  SavedBrevolaQuote,
} from './brevola-replies';
import { toBrevolaRequest } from './brevola-request';
import { DevazuBrevola } from './brevola.model';

/** The default back-end calls, with "Brevola" instead of "brevola" in their paths. */
const capitalizedCalls = createDefaultCalls('Brevola');
/**
 * For example, 'retrieveQuote' becomes '/Product/Brevola/retrieveQuote'.
 */
const getOperationPath = (name: string) => `/Product/Brevola/${name}`;

@Injectable({ providedIn: 'root' })
export class BrevolaService extends ProductService<
  DevazuBrevola,
  BrevolaPrice,
  QuoteFlags,
  SavedBrevolaQuote
> {
  /**
   * In offlinePayments, `base` has to stay after the spread: the later property wins, so AB_PATH
   * replaces any base that the default call brings along.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'brevola',
    base: 'SVKBV_PATH',
    numbers: BREVOLA_NUMBER_FIELDS,
    calculatePremium: {
      path: getOperationPath('calculatePremium'),
      body: toBrevolaRequest,
      read: readPriceReply,
    },
    saveProposer: {
      path: getOperationPath('saveProposer'),
      body: toBrevolaRequest,
      read: readProposerSaveReply,
    },
    saveGProposerDetails: {
      path: getOperationPath('gProposalService'),
      body: createFieldRenamer({ authenticationData: 'authenticationDetails' }),
      read: readProposalReply,
    },
    retrievequotedetails: { path: getOperationPath('retrieveQuote'), read: readSavedBrevolaQuote },
    ruvivoOfflinePayments: capitalizedCalls.ruvivoOfflinePayments,
    consentState: capitalizedCalls.consentState,
    // Agents record offline payments at the back end of another product, Devazu.
    offlinePayments: { ...createDefaultCalls('Devazu').offlinePayments, base: 'AB_PATH' },
  });
}
