/*
 * Ends a top-up sale by giving the shared closing page the open record and the settings common to
 * health products, adapted to this product.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { FORM_ONLY } from '../../../common/summary/documents.rules';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { HEALTH_END } from '../../shared/health-end';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(VAREL_TOPUP);
  /**
   * The order of the spreads matters: the later keys replace the shared ones. `consent` is spread
   * again because a plain object here would drop the shared consents, while only `offlinepayment`
   * is meant to differ.
   */
  protected readonly settings: ThankYouSettings<VarelTopUpPolicyModel> = {
    ...HEALTH_END,
    consent: { ...HEALTH_END.consent, offlinepayment: { offlineConsent: 'Yes' } },
    backEnd: inject(VarelTopupService),
    documents: FORM_ONLY,
  };
}
