import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiEndPoints } from '../api-end-points';
import { ApiClient } from './backend/api-client';
import { accepted, refused } from './backend/replies';
import { safeFileName } from './files/document';
import { Outcome } from './record/step';
import { APIKeyDetails } from './seller/seller.model';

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

/** What no single product owns. */
@Injectable({ providedIn: 'root' })
export class CommonService {
  private readonly http = inject(HttpClient);
  private readonly api = inject(ApiClient);
  private readonly endPoints = inject(ApiEndPoints);

  getAPIKey(agentId: string): Observable<APIKeyDetails> {
    const { getApiKey } = this.endPoints.filteredEndPoints;
    const address = `${getApiKey}?agentcode=${encodeURIComponent(agentId)}`;
    return this.http.get<APIKeyDetails>(address, { headers: { Accept: 'application/json' } });
  }

  getDocumentdata(request: PreQuoteRequest): Observable<Outcome<PreQuoteDocument>> {
    return this.api.post(
      { base: 'pdf_generatePath', path: '/GeneratePreQuotePdfService' },
      request,
      ({ code, pdfBase64Format, status }: Record<string, string | undefined>) =>
        code === 'S-0001'
          ? accepted({ pdf: pdfBase64Format ?? '', status: status ?? '' })
          : refused(status, code),
    );
  }

  /** On a phone: puts a document into the app's folder and opens it. Tells whether it was opened. */
  async fileViewer(file: Blob, fileName: string, mimeType: string): Promise<boolean> {
    const { openOnPhone, writeOnPhone } = await import('./files/phone-files');
    let failing = 'writing';
    try {
      const address = await writeOnPhone(file, safeFileName(fileName));
      failing = 'opening';
      await openOnPhone(address, mimeType);
      return true;
    } catch {
      console.error(`Error ${failing} ${mimeType} file`);
      return false;
    }
  }

  /** On a phone: opens a PDF document that came with the app. */
  async viewDownload(fileName: string): Promise<boolean> {
    const { openOnPhone, writeOnPhone } = await import('./files/phone-files');
    const name = safeFileName(fileName);
    let failing = 'checking';
    try {
      const reply = await fetch(`assets/pdf/${encodeURIComponent(name)}`);
      if (!reply.ok) throw reply.status;
      failing = 'copying';
      const address = await writeOnPhone(await reply.blob(), name);
      failing = 'opening';
      await openOnPhone(address, 'application/pdf');
      return true;
    } catch {
      console.error(`Error ${failing} pdf file`);
      return false;
    }
  }
}
