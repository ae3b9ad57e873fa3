import { ChangeDetectionStrategy, Component } from '@angular/core';
import { of } from 'rxjs';
import {
  IllnessRowsComponent,
  IllnessSettings,
} from '../../../common/medical/illness-rows.component';
import { isIll } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { DEVAZU_QUESTIONS, illnessesOf } from '../devazu-questions';
import { DEVAZU, DevazuInsured, DevazuPolicyModel } from '../devazu.model';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-rows [record]="record" [settings]="settings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: IllnessSettings<DevazuPolicyModel, DevazuInsured, void> = {
    members: (record) => record.insuredDetailsData,
    isIll: (member) => isIll(DEVAZU_QUESTIONS, member),
    illnesses: illnessesOf,
    send: () => of({ ok: true, value: undefined }),
    next: () => `${DEVAZU.root}/proposer-details`,
  };
}
