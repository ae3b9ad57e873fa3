/*
 * Connects the shared illness form to the open Devazu record. The settings tell the form which
 * health questions to ask, how to send the answers and that the proposer's details come next.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { of } from 'rxjs';
import {
  IllnessFormComponent,
  IllnessSettings,
} from '../../../common/medical/illness-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { DEVAZU_HEALTH } from '../devazu-questions';
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [record]="record" [settings]="settings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: IllnessSettings<DevazuPolicyModel, void> = {
    health: DEVAZU_HEALTH,
    // Succeeds at once without a request, so this step itself sends nothing.
    send: () => of({ ok: true, value: undefined }),
    next: () => `${DEVAZU.root}/proposer-details`,
  };
}
