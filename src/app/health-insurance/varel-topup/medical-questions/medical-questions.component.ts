/*
 * Connects the shared medical form to the top-up product. After the answers, the price is
 * requested again and `takePremium` handles the reply. The answers then decide whether the page
 * for illnesses comes next or is skipped.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { asksIllness } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { HealthPremium } from '../../shared/health-replies';
import { TOP_UP_HEALTH } from '../questions';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { takePremium } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly topUp = inject(VarelTopupService);

  protected readonly record = new OpenRecord(VAREL_TOPUP);
  protected readonly settings: MedicalSettings<VarelTopUpPolicyModel, HealthPremium> = {
    health: TOP_UP_HEALTH,
    waiting: 'Getting the price',
    send: (record) => this.topUp.calculatePremium(record),
    accept: takePremium,
    // Reads the record only when the form moves on, so the answers just given count. If they call
    // for illness details, the path ends in "additional-medical", otherwise in "proposer-details",
    // which is also where the illness page leads.
    next: (record) => {
      const isIll = asksIllness(TOP_UP_HEALTH.sections(record), TOP_UP_HEALTH.people(record));
      return `${VAREL_TOPUP.root}/${isIll ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
