import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome } from '../../../common/backend/outcome';
import { SEND_LINK } from '../../../common/record/proposal-request';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { ADD_DOCUMENTS, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { awaitsDeclarations, hasAgreed } from '../../../common/summary/summary.rules';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { normalizeCovers } from '../covers';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { DOCUMENTS, SELLERS_DOCUMENTS } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { takePrice } from '../price.rules';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-policy-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [record]="record" [settings]="settings" />`,
})
export default class PolicySummaryComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly record = openSummary(KINFOLD);
  protected readonly settings: SummarySettings<KinfoldModel> = {
    backEnd: this.kinfold,
    save: (record) => this.save(record),
    sections: sectionsOf,
    documents: inject(SellerService).isCustomer() ? DOCUMENTS : SELLERS_DOCUMENTS,
    // The customer agrees after that. Whoever has agreed already can still pay.
    hold: (record, onFile) => {
      const reason = hasAgreed(record) ? '' : DOCUMENTS.missingMessage(record, onFile, true);
      return reason
        ? { reason, shortReason: 'Document missing', change: ADD_DOCUMENTS }
        : undefined;
    },
    declaredStatuses: ['B'],
    proposal: ({ referralStatus }, call) => ({
      ...(call === 'getconsent' && SEND_LINK),
      referralStatus,
    }),
    ignoresConsent: awaitsDeclarations,
    submitsAfterConsent: ({ contactDetails }) => !!contactDetails.addressOne,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => true,
  };

  private save(changed: KinfoldModel): Observable<Outcome<KinfoldModel>> {
    const record = structuredClone(changed);
    normalizeCovers(record);
    return this.kinfold.proceedPremium(record).pipe(
      switchMap((priced) => {
        if (!priced.ok) return of(priced);
        takePrice(record, priced.value);
        return this.kinfold.saveInsuredDetails(record);
      }),
      switchMap((saved) => (saved.ok ? this.kinfold.saveProposer(record) : of(saved))),
      map((saved) => (saved.ok ? accepted(record) : saved)),
    );
  }
}
