import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../backend/api-client';
import { accepted, Outcome, refused } from '../backend/outcome';

/** Asks for the document about a quote. Exactly one of the three ways says "Yes". */
export interface PreQuoteRequest {
  /** As the document service knows it: "devazu", "HMV" */
  productName: string;
  quoteId: string;
  emailId: string;
  mobileNo?: string;
  download: 'Yes' | '';
  sendPreQuoteEmail: 'Yes' | '';
  sendPreQuoteWatsApp: 'Yes' | '';
}

export interface PreQuoteDocument {
  /** Base64, for a download */
  pdf: string;
  /** What the service says about it. */
  status: string;
}

/** The service that puts a quote on paper, and sends it. */
@Injectable({ providedIn: 'root' })
export class DocumentClient {
  private readonly apiClient = inject(ApiClient);

  getDocumentdata(request: PreQuoteRequest): Observable<Outcome<PreQuoteDocument>> {
    return this.apiClient.post(
      { base: 'pdf_generatePath', path: '/GeneratePreQuotePdfService' },
      request,
      ({ code, pdfBase64Format, status }: Record<string, string | undefined>) =>
        code === 'S-0001'
          ? accepted({ pdf: pdfBase64Format ?? '', status: status ?? '' })
          : refused(status, code),
    );
  }
}
