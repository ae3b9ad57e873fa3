/*
 * Shows the shared illness form for the current Repayo sale and then leads to the proposer's
 * details. The form gets the sale and a settings object, which supplies the health rules and the
 * next screen.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import {
  IllnessFormComponent,
  IllnessFormSettings,
} from '../../common/medical/illness-form.component';
import { CurrentSale } from '../../common/record/current-sale';
import { REPAYO_HEALTH } from '../questions';
import { Repayo } from '../repayo.model';
import { REPAYO } from '../repayo.product';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [currentSale]="currentSale" [formSettings]="illnessFormSettings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly currentSale = new CurrentSale(REPAYO);
  /**
   * The reply type is `void` because this step makes no request of its own.
   */
  protected readonly illnessFormSettings: IllnessFormSettings<Repayo, void> = {
    health: REPAYO_HEALTH,
    send: () => undefined, // the illnesses are sent with the proposer
    next: () => `${REPAYO.root}/proposer-details`,
  };
}
