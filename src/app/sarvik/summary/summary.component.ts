import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FactsComponent } from '../../common/look/facts.component';
import { LoadErrorComponent } from '../../common/look/load-error.component';
import { SectionComponent } from '../../common/look/section.component';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY } from '../../common/summary/documents.rules';
import { openSummary } from '../../common/summary/linked-quote';
import { SalesPersonSettings } from '../../common/summary/sales-person-settings';
import { SalesPersonComponent } from '../../common/summary/sales-person.component';
import { saveChange } from '../../common/summary/save-change';
import { SummarySettings } from '../../common/summary/summary-settings';
import { SummaryComponent as SummaryBlock } from '../../common/summary/summary.component';
import { awaitsDeclarations } from '../../common/summary/summary.rules';
import { DevazuBrevola } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { channelOf, offlinePaymentRulesOf, takePrice } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { sectionsOf } from './sections';

@Component({
  selector: 'app-summary',
  imports: [
    FactsComponent,
    SalesPersonComponent,
    SectionComponent,
    SummaryBlock,
    LoadErrorComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (record.value().agentdetails?.agentId; as agent) {
        <ui-section heading="Agent"><ui-facts [facts]="[['Agent code', agent]]" /></ui-section>
      }
      @if (hasSalesPerson()) {
        @defer (on immediate) {
          <ui-sales-person [record]="record" [settings]="salesPerson" />
        } @error {
          <ui-load-error />
        }
      }
    </ui-summary>
  `,
})
export default class SummaryComponent {
  private readonly seller = inject(SellerService);
  private readonly brevola = inject(BrevolaService);

  protected readonly record = openSummary(BREVOLA);
  protected readonly hasSalesPerson = computed(
    () => !this.seller.isCustomer() && channelOf(this.record.value(), this.seller) !== 'agent',
  );
  protected readonly settings: SummarySettings<DevazuBrevola> = {
    backEnd: this.brevola,
    save: (record) => saveChange(this.brevola, { takePrice }, record),
    sections: sectionsOf,
    documents: FORM_ONLY,
    declaredStatuses: ['B'],
    ignoresConsent: awaitsDeclarations,
    proposal: ({ referralStatus }, call) => ({
      referralStatus,
      ...(call === 'getconsent' && { sendLinktoCustomer: 'YES' }),
    }),
    submitsAfterConsent: ({ documentUpload, proposerDetails }) =>
      !!proposerDetails.address1 && documentUpload !== 'Yes',
    offlinePaymentRules: (record) => offlinePaymentRulesOf(record, this.seller),
    canAskConsentByLink: () => true,
  };
  protected readonly salesPerson: SalesPersonSettings<DevazuBrevola> = {
    backEnd: this.brevola,
    person: ({ proposerDetails, spName }) => ({ code: proposerDetails.checkerId, name: spName }),
    enter: (record, { code, name }) => {
      record.spName = name;
      record.proposerDetails.checkerId = code;
    },
  };
}
