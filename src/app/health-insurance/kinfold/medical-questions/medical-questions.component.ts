/*
 * Configures the shared medical form for a Kinfold sale. The form gets the sale and the settings,
 * `send` hands the record to the service, and `next` turns the same record into the route of the
 * following screen. Missing answers are filled in by the service for the request only, so the
 * record here can still lack them.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalFormSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { KINFOLD_HEALTH } from '../questions';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly formSettings: MedicalFormSettings<KinfoldModel, void> = {
    health: KINFOLD_HEALTH,
    busyText: 'Saving the answers',
    send: (record) => this.kinfoldService.saveInsuredDetails(record),
    next: (record) => {
      // The check reads the same sections and people as the form, so a question added to
      // `KINFOLD_HEALTH` counts here too.
      const hasIllness = needsIllnessScreen(
        KINFOLD_HEALTH.sections(record),
        KINFOLD_HEALTH.people(record),
      );
      return `${KINFOLD.root}/${hasIllness ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
