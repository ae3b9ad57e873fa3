import { inject, Injectable } from '@angular/core';
import { forkJoin, map, Observable, of, tap } from 'rxjs';
import { Consent } from '../backend/product-replies';
import { LookupClient } from '../backend/lookup-client';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { StoredDocument } from '../common.model';
import { ModelDataService } from '../record/model-data.service';
import { OpenRecord } from '../record/open-record';
import { Outcome } from '../record/step';
import { SellerService } from '../seller/seller.service';
import { SummarySettings } from './summary-settings';

/** How far a sale has come, as far as its record doesn't tell. */
export interface Standing {
  consent?: Consent;
  documents: readonly StoredDocument[];
  /** "receipt", "cheque": how the seller may take the premium. */
  paymentModes: readonly string[];
}

/** Asks the back end for all that a summary shows. */
@Injectable({ providedIn: 'root' })
export class OpeningService {
  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly lookups = inject(LookupClient);
  private readonly policies = inject(PolicyServicesClient);

  /** Brings the record up to date. */
  retrieveQuote<R extends object, Q>(
    record: OpenRecord<R>,
    { backEnd, take, agent }: SummarySettings<R, Q>,
    quoteId: string,
  ): Observable<Outcome<Q>> {
    return backEnd.retrievequotedetails(quoteId).pipe(
      tap((outcome) => {
        if (!outcome.ok) return;
        record.change((copy) => take(copy, outcome.value));
        record.save();
        if (!this.seller.auth()) this.getAgentDetails(agent(outcome.value).agentId);
      }),
    );
  }

  standing<R extends object, Q>(
    { product, value }: OpenRecord<R>,
    { backEnd, partyCode }: SummarySettings<R, Q>,
  ): Observable<Standing> {
    const auth = this.seller.auth();
    const quoteId = product.quoteId(value());
    return forkJoin([
      backEnd.consentState(product.customer(value()).mobile, quoteId),
      backEnd.getDocumentDetails(quoteId),
      auth ? this.policies.getpaymentModes(partyCode(auth)) : of(undefined),
    ]).pipe(
      map(([consent, documents, modes]) => ({
        consent: consent.ok ? consent.value : undefined,
        documents: documents.ok ? documents.value : [],
        paymentModes: modes?.ok ? modes.value : [],
      })),
    );
  }

  /** The customer has no key of their own; later screens ask in the name of the agent. */
  private getAgentDetails(agentId = ''): void {
    this.lookups.getAgentDetails(agentId).subscribe((outcome) => {
      if (outcome.ok) this.pages.setPageModel('userLoginAuth', outcome.value);
    });
  }
}
