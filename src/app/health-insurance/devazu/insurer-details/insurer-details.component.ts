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
import { DEVAZU, DevazuPolicyModel } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { DevazuService } from '../devazu.service';

@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsurerDetailsComponent {
  private readonly devazu = inject(DevazuService);

  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: InsuredSettings<DevazuPolicyModel, HealthPremium> = {
    ...HEALTH_PEOPLE,
    enter: (record, people) => {
      HEALTH_PEOPLE.enter(record, people);
      settleWellness(record);
    },
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    waiting: 'Getting the price',
    send: (record) => this.devazu.calculatePremium(record),
    accept: takePremium,
    next: () => `${DEVAZU.root}/medical-questions`,
  };
}
