/*
 * Connects the shared medical form to this product's health questions. Sending the answers
 * calculates the premium again, and `applyPrice` puts the reply into the record. The answers then
 * decide whether the user sees a further screen about illnesses or goes straight to the proposer.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalFormSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { applyPrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { NIRVASA_HEALTH } from '../questions';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly currentSale = new CurrentSale(NIRVASA);
  protected readonly formSettings: MedicalFormSettings<RootObject, NirvasaPrice> = {
    health: NIRVASA_HEALTH,
    busyText: 'Getting the price',
    send: (record) => this.nirvasaService.calculatePremium(record),
    applyReply: applyPrice,
    // The path is worked out from the record that the form passes in, not from a copy kept here,
    // so it follows the answers in that record. With an illness to describe, it ends in
    // "additional-medical", otherwise in "proposer-details".
    next: (record) => {
      const hasIllness = needsIllnessScreen(
        NIRVASA_HEALTH.sections(record),
        NIRVASA_HEALTH.people(record),
      );
      return `${NIRVASA.root}/${hasIllness ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
