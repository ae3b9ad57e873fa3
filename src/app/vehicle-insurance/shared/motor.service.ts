import { inject, Injectable, InjectionToken } from '@angular/core';
import { Observable, of } from 'rxjs';
import { SavedQuoteRequest } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import { readDocuments } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { needed } from '../../common/backend/reply-values';
import { GProposal, QuoteSearch, StoredDocument, UploadFileData } from '../../common/common.model';
import { MotorEdition } from './motor-edition';
import {
  APPROVED,
  FoundReply,
  MOTOR_NUMBERS,
  QuoteReply,
  readFoundMotor,
  readMotorProposal,
  readPrice,
  readSavedMotor,
  SavedMotor,
} from './motor-replies';
import { asOwnAgent, asSent } from './motor-request';
import { MotorPrice, MotorRecord } from './motor.model';
import { ownType, SIGNED_FORM } from './referral';

/** Two-wheelers or cars: the route says which. */
export const MOTOR = new InjectionToken<MotorEdition>('what is sold');

@Injectable()
export class MotorService extends ProductService<MotorRecord, MotorPrice, MotorPrice, SavedMotor> {
  private readonly edition = inject(MOTOR);
  protected readonly calls = this.table(callsOf(this.edition));

  /** Without a file it would record the declarations, which nobody asks for here. */
  override uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    return upload.fileData ? super.uploadDocument(upload) : of(accepted(''));
  }
}

/** "Scan 1.2.PDF" → "Scan 1_2.pdf": the back end knows small endings only, and no other dots. */
export function fileNameToSend(name: string): string {
  const parts = name.split('.');
  const ending = parts.pop()!.toLowerCase();
  return `${parts.join('_') || 'document'}.${ending}`;
}

function callsOf(edition: MotorEdition) {
  const { base: consents, key, name = key } = edition.product.consent;
  const at = (call: string) => `${edition.calls}/${call}`;
  const body = (record: MotorRecord) => asSent(record, edition);
  return {
    name,
    base: edition.base,
    numbers: MOTOR_NUMBERS,
    calculatePremium: { path: at('CalculatePremium'), body, read: readPrice },
    saveProposer: { path: at('UpdateVehicleDetails'), about: 'the quote', body, read: readPrice },
    saveGProposerDetails: {
      path: at('GProposalService'),
      body: ({ authenticationData, ...request }: GProposal) => ({
        authenticationDetails: authenticationData,
        isOTPVerified: request.isOTPVerified,
        premium: request.premium,
        quoteId: request.quoteId,
        referralStatus: request.referralStatus || undefined, // not every saved quote tells it
        sendLinktoCustomer: request.sendLinktoCustomer,
        emailId: request.emailId,
        userType: 'ravododuser',
      }),
      read: readMotorProposal,
    },
    retrievequotedetails: {
      path: at('retrieveQuotes'),
      body: ({ quoteId }: SavedQuoteRequest) => ({ quoteId }),
      read: (reply: QuoteReply, { quoteId }: SavedQuoteRequest) =>
        readSavedMotor(reply, edition, quoteId),
    },
    searchPendingQuotes: {
      path: at('getAgentPendingQuotes'),
      body: ({ authenticationData, mobileNumber, pageNumber, quoteId, status }: QuoteSearch) => ({
        mobileNumber,
        pageNumber,
        quoteId,
        status: status === APPROVED ? 'Q' : status,
        authenticationDetails: asOwnAgent(authenticationData),
      }),
      read: (reply: FoundReply, search: QuoteSearch) => readFoundMotor(reply, search),
    },
    uploadDocument: {
      path: at('DocumentUpload'),
      body: ({ fileData, fileName = '', fileType = '', quoteId }: UploadFileData) => [
        {
          fileData,
          fileName: fileNameToSend(fileName),
          fileType: fileType === ownType(SIGNED_FORM) ? SIGNED_FORM : fileType,
          quoteId,
        },
      ],
      read: (reply: unknown) => {
        needed(reply);
        return accepted('The document has been received'); // whatever is answered
      },
    },
    getDocumentDetails: {
      path: at('DocumentDetails'),
      read: (reply: Parameters<typeof readDocuments>[0]) => {
        const found = readDocuments(reply);
        if (!found.ok) return found;
        const named = (one: StoredDocument) => ({ ...one, fileType: ownType(one.fileType) });
        return accepted(found.value.map(named));
      },
    },
    getDocumentById: { path: at('GetDocument') },
    consentState: { base: consents },
  };
}
