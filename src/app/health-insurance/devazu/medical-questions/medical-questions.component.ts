import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { asksIllness } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { HealthPremium } from '../../shared/health-replies';
import { DEVAZU_HEALTH } from '../devazu-questions';
import { DevazuPolicyModel } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { BACK_END, PRODUCT } from '../edition';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly backEnd = inject(BACK_END);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: MedicalSettings<DevazuPolicyModel, HealthPremium> = {
    health: DEVAZU_HEALTH,
    waiting: 'Getting the price',
    send: (record) => this.backEnd.calculatePremium(record),
    accept: takePremium,
    next: (record) =>
      asksIllness(DEVAZU_HEALTH.sections(record), DEVAZU_HEALTH.people(record))
        ? `${this.record.product.root}/additional-medical`
        : `${this.record.product.root}/proposer-details`,
  };
}
