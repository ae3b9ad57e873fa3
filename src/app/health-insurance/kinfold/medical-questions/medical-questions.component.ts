import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { KINFOLD_HEALTH } from '../questions';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly settings: MedicalSettings<KinfoldModel, void> = {
    health: KINFOLD_HEALTH,
    waiting: 'Saving the answers',
    send: (record) => this.kinfold.saveInsuredDetails(record),
    next: (record) => {
      const isIll = needsIllnessScreen(
        KINFOLD_HEALTH.sections(record),
        KINFOLD_HEALTH.people(record),
      );
      return `${KINFOLD.root}/${isIll ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
