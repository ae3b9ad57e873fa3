/*
 * Connects the shared illness form to the top-up record and its health questions. Nothing is sent
 * to the back end from this step, which leads on to the proposer's page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { of } from 'rxjs';
import {
  IllnessFormComponent,
  IllnessSettings,
} from '../../../common/medical/illness-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { TOP_UP_HEALTH } from '../questions';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [record]="record" [settings]="settings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly record = new OpenRecord(VAREL_TOPUP);
  protected readonly settings: IllnessSettings<VarelTopUpPolicyModel, void> = {
    health: TOP_UP_HEALTH,
    // Succeeds at once without a value, because the form expects an outcome before it goes on to
    // `next`.
    send: () => of({ ok: true, value: undefined }),
    next: () => `${VAREL_TOPUP.root}/proposer-details`,
  };
}
