import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { HealthPremium } from '../health-replies';
import { BACK_END, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: MedicalSettings<HealthPolicyRecord, HealthPremium> = {
    health: this.saleSettings.health,
    waiting: 'Getting the price',
    send: (record) => this.backEnd.calculatePremium(record),
    accept: (record, premium) => this.saleSettings.takePrice(record, premium),
    next: (record) => {
      const { health } = this.saleSettings;
      const isIll = needsIllnessScreen(health.sections(record), health.people(record));
      return `${this.record.product.root}/${isIll ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
