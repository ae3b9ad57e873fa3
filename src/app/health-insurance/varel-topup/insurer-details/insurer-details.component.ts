/*
 * Connects the shared form for insured people to the top-up product. The entered people go into
 * the record, a price is requested for that record, `takePremium` handles the reply, and the
 * medical questions follow.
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
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { takePremium } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsurerDetailsComponent {
  private readonly topUp = inject(VarelTopupService);

  protected readonly record = new OpenRecord(VAREL_TOPUP);
  protected readonly settings: InsuredSettings<VarelTopUpPolicyModel, HealthPremium> = {
    ...HEALTH_PEOPLE,
    // This replaces the `enter` that the spread above brings in, so it has to call that one
    // itself, or the people wouldn't be entered. Wellness comes second because it is settled on
    // the record with the new people.
    enter: (record, people) => {
      HEALTH_PEOPLE.enter(record, people);
      settleWellness(record);
    },
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    waiting: 'Getting the price',
    send: (record) => this.topUp.calculatePremium(record),
    accept: takePremium,
    next: () => `${VAREL_TOPUP.root}/medical-questions`,
  };
}
