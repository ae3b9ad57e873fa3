import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../backend/api-client';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';

/** Request for the PDF of a quote. Exactly one of the last three fields is "Yes". */
export interface PreQuoteRequest {
  /** The document service's name for the product: "devazu", "HMV" */
  productName: string;
  quoteId: string;
  emailId: string;
  mobileNo?: string;
  download: 'Yes' | '';
  sendPreQuoteEmail: 'Yes' | '';
  sendPreQuoteWatsApp: 'Yes' | '';
}

export interface PreQuoteDocument {
  /** Base64, only for a download */
  pdf: string;
  /** The service's message for the user. */
  status: string;
}

/** Creates the PDF of a quote, to download it or to send it to the customer. */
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
