import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ADULT_AGES, ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { TravellerComponent } from '../../shared/traveller.component';
import {
  Traveller,
  TravellerEntries,
  travellerFields,
  withTravellerNumbers,
} from '../../shared/travellers';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { enterTravellers, takePrice, travellersIn } from '../travora.rules';
import { TravoraService } from '../travora.service';

@Component({
  selector: 'app-insured-details',
  imports: [InsuredFormComponent, TravellerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      <ng-template #below let-person>
        <app-traveller [form]="person.form" [name]="person.name" [relationLists]="relationLists" />
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsuredDetailsComponent {
  private readonly travora = inject(TravoraService);
  private readonly globals = inject(Globals);

  protected readonly relationLists = {
    relations: this.globals.TRV_ProposerRelationShipsList,
    nominees: this.globals.TRV_NomineeRelationShipsList,
  };
  protected readonly record = new OpenRecord(TRAVORA);
  protected readonly settings: InsuredSettings<TravoraModel, TravoraPrice> = {
    asks: ['dateOfBirth'],
    productFields: (person) => travellerFields(person as unknown as Traveller, this.relationLists),
    ageLimits: (relation) => (relation === 'Traveller 1' ? ADULT_AGES : ANY_AGE),
    entries: (record) => withTravellerNumbers(travellersIn(record)),
    enter: (record, people) =>
      enterTravellers(record, people as unknown as TravellerEntries[], this.relationLists),
    waiting: 'Getting the price',
    send: (record) => this.travora.calculatePremium(record),
    accept: takePrice,
    next: () => `${TRAVORA.root}/proposer-details`,
  };
}
