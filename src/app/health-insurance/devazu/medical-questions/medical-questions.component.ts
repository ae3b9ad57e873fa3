import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { asksIllness } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { HealthPremium } from '../../shared/health-replies';
import { DEVAZU_HEALTH } from '../devazu-questions';
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { DevazuService } from '../devazu.service';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly devazu = inject(DevazuService);

  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: MedicalSettings<DevazuPolicyModel, HealthPremium> = {
    health: DEVAZU_HEALTH,
    waiting: 'Getting the price',
    send: (record) => this.devazu.calculatePremium(record),
    accept: takePremium,
    next: (record) =>
      asksIllness(DEVAZU_HEALTH.sections(record), DEVAZU_HEALTH.people(record))
        ? `${DEVAZU.root}/additional-medical`
        : `${DEVAZU.root}/proposer-details`,
  };
}
