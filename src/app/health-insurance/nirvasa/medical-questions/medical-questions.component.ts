import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { NIRVASA_HEALTH } from '../questions';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly settings: MedicalSettings<RootObject, NirvasaPrice> = {
    health: NIRVASA_HEALTH,
    waiting: 'Getting the price',
    send: (record) => this.nirvasa.calculatePremium(record),
    accept: takePrice,
    next: (record) => {
      const isIll = needsIllnessScreen(
        NIRVASA_HEALTH.sections(record),
        NIRVASA_HEALTH.people(record),
      );
      return `${NIRVASA.root}/${isIll ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
