import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../backend/api-client';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';

/** Request to download a quote as a PDF, or to send it to somebody. Exactly one of the last three fields is "Yes". */
export interface PreQuoteRequest {
  /** The name that the document service uses for the product, such as "devazu". */
  productName: string;
  quoteId: string;
  emailId: string;
  mobileNo?: string;
  download: 'Yes' | '';
  sendPreQuoteEmail: 'Yes' | '';
  sendPreQuoteWatsApp: 'Yes' | '';
}

export interface PreQuoteDocument {
  /** The PDF as Base64 text. Empty if the quote was sent to somebody instead of downloaded. */
  pdf: string;
  /** The document service's message for the user. */
  status: string;
}

/** Client for the document service, which returns a quote as a PDF, or sends it by email or WhatsApp. */
@Injectable({ providedIn: 'root' })
export class DocumentClient {
  private readonly apiClient = inject(ApiClient);

  getDocumentdata(request: PreQuoteRequest): Observable<Outcome<PreQuoteDocument>> {
    return this.apiClient.post(
      { base: 'pdf_generatePath', path: '/GeneratePreQuotePdfService' },
      request,
      ({ code, pdfBase64Format, status }: Record<string, string | undefined>) =>
        code === 'S-0001'
          ? acceptedOutcome({ pdf: pdfBase64Format ?? '', status: status ?? '' })
          : refusedOutcome(status, code),
    );
  }
}
