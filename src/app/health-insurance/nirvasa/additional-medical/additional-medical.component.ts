/*
 * Shows the shared illness form for the current Nirvasa sale and then leads to the proposer's
 * details. This step makes no request of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import {
  IllnessFormComponent,
  IllnessFormSettings,
} from '../../../common/medical/illness-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { NIRVASA_HEALTH } from '../questions';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly currentSale = new CurrentSale(NIRVASA);
  /**
   * The reply type is `void` because `send` returns nothing, so there is no reply to apply to the
   * record.
   */
  protected readonly formSettings: IllnessFormSettings<RootObject, void> = {
    health: NIRVASA_HEALTH,
    acceptsAnyYear: true,
    send: () => undefined, // the illnesses are sent with the proposer
    next: () => `${NIRVASA.root}/proposer-details`,
  };
}
