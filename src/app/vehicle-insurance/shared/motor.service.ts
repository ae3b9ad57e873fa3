/*
 * Describes each back-end operation for a motor policy as an entry with a path and, where needed,
 * functions that build the request body and read the reply. `MotorService` hands this table to
 * `ProductService` through `addDefaultCalls`, and the injected edition supplies the paths and
 * consent settings, so one class serves every edition. Uploads take an extra step: after a
 * successful one, the service updates the `correctedQuotes` page model that it shares with the
 * pages.
 */
import { inject, Injectable, InjectionToken } from '@angular/core';
import { Observable, of, tap } from 'rxjs';
import { SavedQuoteRequest } from '../../common/backend/calls';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { readDocumentList } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { requireValue } from '../../common/backend/reply-values';
import { GProposal, QuoteSearch, StoredDocument, UploadFileData } from '../../common/common.model';
import { ModelDataService } from '../../common/session/model-data.service';
import { MotorEdition } from './motor-edition';
import {
  APPROVED_STATUS,
  MOTOR_NUMBER_FIELDS,
  QuoteReply,
  QuoteSearchReply,
  readFoundQuotes,
  readMotorPrice,
  readProposalMessage,
  readSavedMotorQuote,
  SavedMotorQuote,
} from './motor-replies';
import { toMotorRequest, withInsurerAsAgent } from './motor-request';
import { MotorPrice, MotorRecord } from './motor.model';
import { renameProposalFormType, SIGNED_FORM } from './referral-state';

/** The settings for two-wheelers or cars, which the routes provide. */
export const MOTOR_EDITION = new InjectionToken<MotorEdition>('what is sold');

/**
 * Without `providedIn`, Angular creates this service only where a provider lists it, and
 * `MOTOR_EDITION` must be available from the same injector or a parent.
 */
@Injectable()
export class MotorService extends ProductService<
  MotorRecord,
  MotorPrice,
  MotorPrice,
  SavedMotorQuote
> {
  /**
   * Must stay above `serviceCalls`: class fields are initialised from top to bottom, and that
   * initialiser already reads the edition.
   */
  private readonly motorEdition = inject(MOTOR_EDITION);
  private readonly pageModels = inject(ModelDataService);
  protected readonly serviceCalls = this.addDefaultCalls(
    createMotorServiceCalls(this.motorEdition),
  );

  /** Skips uploads without a file. For other products, they save the customer's declarations. */
  override uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    // No request goes out in this case, yet the caller gets an accepted outcome and can carry on
    // as after a real upload. The correction mark stays as it was.
    if (!upload.fileData) return of(acceptedOutcome(''));
    return super.uploadDocument(upload).pipe(
      tap(({ ok }) => {
        // `tap` passes the outcome on unchanged. After a refused upload, the mark keeps its old
        // value.
        if (ok) this.letThisBrowserSubmitCorrection(upload.quoteId);
      }),
    );
  }

  /**
   * Makes this browser submit the quote's correction for review, even if another browser has made it. Call this after
   * an upload, because the correction may have been waiting for documents.
   */
  private letThisBrowserSubmitCorrection(quoteId: string): void {
    // A quote without an entry has no correction, so an upload must not create one. The model is
    // replaced by a copy, which keeps the entries of other quotes.
    const correctedQuotes = this.pageModels.getPageModel('correctedQuotes');
    if (!correctedQuotes?.[quoteId]) return;
    this.pageModels.setPageModel('correctedQuotes', { ...correctedQuotes, [quoteId]: 'here' });
  }
}

/** "Scan 1.2.PDF" → "Scan 1_2.pdf", because the back end accepts only one dot and extensions in lower case. */
export function getFileNameToSend(name: string): string {
  // `split` returns at least one part, so `pop` can't give undefined here. The last part becomes
  // the extension and the others are joined: "Scan 1", "2" and "PDF" give "Scan 1_2.pdf". For
  // ".pdf" nothing is left to join, hence "document.pdf".
  const parts = name.split('.');
  const extension = parts.pop()!.toLowerCase();
  return `${parts.join('_') || 'document'}.${extension}`;
}

function createMotorServiceCalls(edition: MotorEdition) {
  // The consent's `key` doubles as the name of these calls unless the edition sets a separate
  // `name`.
  const { base: consentBase, key, name = key } = edition.product.consent;
  const getOperationPath = (operation: string) => `${edition.servicePath}/${operation}`;
  const toRequestBody = (record: MotorRecord) => toMotorRequest(record, edition);
  return {
    name,
    base: edition.baseAddressKey,
    numbers: MOTOR_NUMBER_FIELDS,
    calculatePremium: {
      path: getOperationPath('CalculatePremium'),
      body: toRequestBody,
      read: readMotorPrice,
    },
    saveProposer: {
      path: getOperationPath('UpdateVehicleDetails'),
      about: 'the quote',
      body: toRequestBody,
      read: readMotorPrice,
    },
    saveGProposerDetails: {
      path: getOperationPath('GProposalService'),
      // Lists the fields one by one, so anything else in the proposal stays out of the request.
      // `authenticationData` goes out under another name.
      body: ({ authenticationData, ...request }: GProposal) => ({
        authenticationDetails: authenticationData,
        isOTPVerified: request.isOTPVerified,
        premium: request.premium,
        quoteId: request.quoteId,
        referralStatus: request.referralStatus || undefined, // saved quotes may omit it
        sendLinktoCustomer: request.sendLinktoCustomer,
        emailId: request.emailId,
        userType: 'ravododuser',
      }),
      read: readProposalMessage,
    },
    retrievequotedetails: {
      path: getOperationPath('retrieveQuotes'),
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      // The quote number comes from the request, so the reader doesn't depend on the reply
      // repeating it.
      read: (reply: QuoteReply, { quoteId }: SavedQuoteRequest) =>
        readSavedMotorQuote(reply, edition, quoteId),
    },
    searchPendingQuotes: {
      path: getOperationPath('getAgentPendingQuotes'),
      // The page's approved status is sent as 'Q', while other statuses go out as they are.
      body: ({ authenticationData, mobileNumber, pageNumber, quoteId, status }: QuoteSearch) => ({
        mobileNumber,
        pageNumber,
        quoteId,
        status: status === APPROVED_STATUS ? 'Q' : status,
        authenticationDetails: withInsurerAsAgent(authenticationData),
      }),
      // The reader gets the search too, with the status as the page knows it, not the translated
      // 'Q'.
      read: (reply: QuoteSearchReply, search: QuoteSearch) => readFoundQuotes(reply, search),
    },
    uploadDocument: {
      path: getOperationPath('DocumentUpload'),
      // The body is a list, even for a single document. The renamed type of the signed form is
      // turned back into `SIGNED_FORM` here, the reverse of what `getDocumentDetails` does, so the
      // two must change together.
      body: ({ fileData, fileName = '', fileType = '', quoteId }: UploadFileData) => [
        {
          fileData,
          fileName: getFileNameToSend(fileName),
          fileType: fileType === renameProposalFormType(SIGNED_FORM) ? SIGNED_FORM : fileType,
          quoteId,
        },
      ],
      read: (reply: unknown) => {
        requireValue(reply);
        return acceptedOutcome('The document has been received'); // any reply means success
      },
    },
    getDocumentDetails: {
      path: getOperationPath('DocumentDetails'),
      // A failed outcome is returned as it is. Otherwise each document is copied with the type
      // name that the pages use.
      read: (reply: Parameters<typeof readDocumentList>[0]) => {
        const documents = readDocumentList(reply);
        if (!documents.ok) return documents;
        const withRenamedType = (document: StoredDocument) => ({
          ...document,
          fileType: renameProposalFormType(document.fileType),
        });
        return acceptedOutcome(documents.value.map(withRenamedType));
      },
    },
    getDocumentById: { path: getOperationPath('GetDocument') },
    consentState: { base: consentBase },
  };
}
