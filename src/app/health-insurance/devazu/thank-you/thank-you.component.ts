/*
 * Ends a sale by showing the shared closing screen for this product's open record. The component
 * only supplies the record and the settings, and the template hands both on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { DOCUMENTS_BY_ZONE } from '../../../common/summary/documents.rules';
import { SaleEndComponent } from '../../../common/thank-you/sale-end.component';
import { ThankYouSettings } from '../../../common/thank-you/thank-you-settings';
import { HEALTH_END } from '../../shared/health-end';
import { DevazuPolicyModel } from '../devazu.model';
import { BACK_END, PRODUCT } from '../edition';

@Component({
  selector: 'app-thank-you',
  imports: [SaleEndComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-sale-end [record]="record" [settings]="settings" />`,
})
export default class ThankYouComponent {
  protected readonly record = new OpenRecord(inject(PRODUCT));
  /**
   * The spread has to stay first: `backEnd` and `documents` after it win over entries of the same
   * name in `HEALTH_END`.
   */
  protected readonly settings: ThankYouSettings<DevazuPolicyModel> = {
    ...HEALTH_END,
    backEnd: inject(BACK_END),
    documents: DOCUMENTS_BY_ZONE,
  };
}
