import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { acceptedOutcome, Outcome, readRefusal } from '../common/backend/outcome';
import { requireValue } from '../common/backend/reply-values';
import { ChosenFile } from '../common/files/document';
import { SellerService } from '../common/session/seller.service';

/** Names of the vehicle papers, by the document type in requests. */
export const PAPER_NAMES = { RC: 'Registration certificate', DL: 'Driving licence' };
export type PaperType = keyof typeof PAPER_NAMES;

/** A vehicle whose quote the insurer has checked. */
export interface VehicleWithCheckedQuote {
  quoteId: string;
  registrationNumber: string;
  owner: string;
  /** The file name of each paper, "On file" if the file name is unknown, or '' if the paper is missing. */
  documentNames: Record<PaperType, string>;
}

interface CheckedQuotesReply {
  message?: string;
  quotes?: Partial<
    Record<'quoteId' | 'registrationNumber' | 'customerName' | 'rcUploaded' | 'dlUploaded', string>
  >[];
}

/**
 * Client for the service that receives vehicle papers. The insurer has defined only its addresses, so the formats of
 * requests and replies are assumptions.
 */
@Injectable()
export class RcdetailsService {
  private readonly apiClient = inject(ApiClient);
  private readonly authenticationData = inject(SellerService).getAuthData();

  validatedQuoteData(): Observable<Outcome<readonly VehicleWithCheckedQuote[]>> {
    const { authenticationData } = this;
    return this.postToVehiclePaperService(
      'validatedQuoteData',
      'the vehicles',
      { authenticationData },
      readCheckedQuotesReply,
    );
  }

  rcUpload(quoteId: string, paperType: PaperType, { data, name }: ChosenFile): Observable<Outcome> {
    const { authenticationData } = this;
    const file = { documentType: paperType, fileName: name, fileData: data };
    return this.postToVehiclePaperService(
      'rcUpload',
      'the upload',
      { authenticationData, quoteId, ...file },
      readUploadReply,
    );
  }

  private postToVehiclePaperService<R, T>(
    operation: string,
    replySubject: string,
    requestBody: object,
    readReply: (reply: R) => Outcome<T>,
  ): Observable<Outcome<T>> {
    return this.apiClient.post(
      { base: 'RC_BACKEND_URL_PREFIX', path: `/${operation}`, about: replySubject },
      requestBody,
      readReply,
    );
  }
}

function readCheckedQuotesReply({ message, quotes = [] }: CheckedQuotesReply = {}): Outcome<
  readonly VehicleWithCheckedQuote[]
> {
  if (message) return readRefusal(message);
  return acceptedOutcome(
    quotes.map(({ customerName, dlUploaded, quoteId, rcUploaded, registrationNumber = '' }) => ({
      quoteId: requireValue(quoteId),
      registrationNumber,
      owner: customerName ?? '',
      documentNames: {
        RC: rcUploaded === 'Yes' ? 'On file' : '',
        DL: dlUploaded === 'Yes' ? 'On file' : '',
      },
    })),
  );
}

function readUploadReply(reply: { status?: string; message?: string }): Outcome {
  return reply.status === 'Success' ? acceptedOutcome(undefined) : readRefusal(reply.message);
}
