import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../common/proposal/insured-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { BrevolaPrice } from '../brevola-replies';
import { DevazuBrevola, peopleIn } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterPeople, hasCity, takePrice } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ageLimits } from '../family';

@Component({
  selector: 'app-insureddetails',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsureddetailsComponent {
  private readonly brevola = inject(BrevolaService);

  protected readonly record = new OpenRecord(BREVOLA);
  protected readonly settings: InsuredSettings<DevazuBrevola, BrevolaPrice | undefined> = {
    asks: ['dateOfBirth', 'gender', 'occupation'],
    ageLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    entries: peopleIn,
    enter: enterPeople,
    waiting: 'Getting the price',
    // The proposer's page asks for the city, and then for the price, too.
    send: (record) => (hasCity(record) ? this.brevola.calculatePremium(record) : undefined),
    accept: (record, price) => price && takePrice(record, price),
    next: () => `${BREVOLA.root}/proposerdetails`,
  };
}
