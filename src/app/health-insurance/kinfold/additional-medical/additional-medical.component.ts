/*
 * Asks for further illnesses of the insured people by giving the shared illness form Kinfold's
 * current sale and settings. The settings supply the questions, the request that saves the answers
 * and the address of the screen that follows.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  IllnessFormComponent,
  IllnessFormSettings,
} from '../../../common/medical/illness-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { KINFOLD_HEALTH } from '../questions';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class AdditionalMedicalComponent {
  private readonly kinfoldService = inject(KinfoldService);

  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly formSettings: IllnessFormSettings<KinfoldModel, void> = {
    health: KINFOLD_HEALTH,
    busyText: 'Saving the illnesses',
    // An arrow function, so that `this` remains the component when the form calls it.
    send: (record) => this.kinfoldService.saveInsuredDetails(record),
    // Takes no account of the reply: the proposer's details follow in every case.
    next: () => `${KINFOLD.root}/proposer-details`,
  };
}
