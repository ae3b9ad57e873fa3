/*
 * Shows the form for the insured people and prices the policy again when it is sent. The shared
 * form does the work, and the settings here tell it what to do on entry, which request to send,
 * how the reply gets into the record and which screen follows.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { HEALTH_PEOPLE } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { settleWellness } from '../../shared/wellness';
import { DevazuPolicyModel } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { BACK_END, PRODUCT } from '../edition';

@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsurerDetailsComponent {
  private readonly backEnd = inject(BACK_END);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: InsuredSettings<DevazuPolicyModel, HealthPremium> = {
    ...HEALTH_PEOPLE,
    // Replaces the enter function that the spread above brings in, so it has to call that one
    // itself. The wellness benefit is settled afterwards, on the record that the shared step has
    // prepared.
    enter: (record, people) => {
      HEALTH_PEOPLE.enter(record, people);
      settleWellness(record);
    },
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    waiting: 'Getting the price',
    send: (record) => this.backEnd.calculatePremium(record),
    accept: takePremium,
    next: () => `${this.record.product.root}/medical-questions`,
  };
}
