/*
 * Shows the form for illness details and then opens whichever screen follows it in the product's
 * own steps.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  IllnessFormComponent,
  IllnessFormSettings,
} from '../../../common/medical/illness-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-additional-medical',
  imports: [IllnessFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-illness-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class AdditionalMedicalComponent {
  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  protected readonly formSettings: IllnessFormSettings<HealthPolicyRecord, void> = {
    health: inject(SALE_SETTINGS).healthQuestions,
    send: () => undefined, // the illnesses are sent with the proposer
    next: () => {
      // Flattening the step groups gives one ordered list of screens, so the next screen is found
      // even if it belongs to another group. The steps must contain "additional-medical" with a
      // screen after it.
      const { root, steps } = this.currentSale.product;
      const screens = Object.values(steps).flat();
      return `${root}/${screens[screens.indexOf('additional-medical') + 1]}`;
    },
  };
}
