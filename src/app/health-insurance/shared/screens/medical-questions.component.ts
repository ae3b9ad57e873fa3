/*
 * Asks the medical questions and requests a price for the record with the answers. The product's
 * `applyPrice` handles the reply, and the answers decide whether the illness screen comes before
 * the proposer's form.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalFormSettings,
} from '../../../common/medical/medical-form.component';
import { needsIllnessScreen } from '../../../common/medical/medical.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { HealthPremium } from '../health-replies';
import { BACK_END, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly healthBackEnd = inject(BACK_END);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  protected readonly formSettings: MedicalFormSettings<HealthPolicyRecord, HealthPremium> = {
    health: this.saleSettings.healthQuestions,
    busyText: 'Getting the price',
    send: (record) => this.healthBackEnd.calculatePremium(record),
    applyReply: (record, premium) => this.saleSettings.applyPrice(record, premium),
    // This depends on the record as it is when the form asks for the next screen, so changed
    // answers can change the route.
    next: (record) => {
      const { healthQuestions } = this.saleSettings;
      const hasIllness = needsIllnessScreen(
        healthQuestions.sections(record),
        healthQuestions.people(record),
      );
      // Without an illness to describe, the user skips "additional-medical" and goes straight to
      // "proposer-details".
      return `${this.currentSale.product.root}/${hasIllness ? 'additional-medical' : 'proposer-details'}`;
    },
  };
}
