/*
 * Shows the medical questions, gets a new price for the answers and then picks the next screen.
 * The shared form drives these steps through the settings, and the questions come from the
 * edition, so sellers and customers can be asked different ones.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { asksIllness } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { HealthPremium } from '../../shared/health-replies';
import { DevazuPolicyModel } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly health = inject(EDITION).health;

  protected readonly record = new OpenRecord(inject(PRODUCT));
  /**
   * Reads this.health while the component is being constructed, so that field must stay declared
   * above this one.
   */
  protected readonly settings: MedicalSettings<DevazuPolicyModel, HealthPremium> = {
    health: this.health,
    waiting: 'Getting the price',
    send: (record) => this.backEnd.calculatePremium(record),
    accept: takePremium,
    // The details of illnesses are asked only if the answers call for them. Otherwise the user
    // goes straight to the proposer.
    next: (record) =>
      asksIllness(this.health.sections(record), this.health.people(record))
        ? `${this.record.product.root}/additional-medical`
        : `${this.record.product.root}/proposer-details`,
  };
}
