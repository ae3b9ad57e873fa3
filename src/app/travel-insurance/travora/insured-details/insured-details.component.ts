/*
 * Asks for the travellers' details and gets a new price for them. The shared insured form runs the
 * page through `travellerFormSettings`: it takes the people from the record, gets extra fields for
 * each, writes the entries back, sends the record and applies the reply. The template adds the
 * traveller fields below each person, with the same relation lists that the settings use.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ADULT_AGE_LIMITS, ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { TravellerComponent } from '../../shared/traveller.component';
import {
  createTravellerFields,
  Traveller,
  TravellerEntries,
  withTravellerNumbersAsRelations,
} from '../../shared/travellers';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { applyPrice, applyTravellerEntries, getTravellers } from '../travora.rules';
import { TravoraService } from '../travora.service';

@Component({
  selector: 'app-insured-details',
  imports: [InsuredFormComponent, TravellerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="travellerFormSettings">
      <ng-template #below let-person>
        <app-traveller
          [form]="person.form"
          [travellerName]="person.name"
          [relationLists]="relationLists"
        />
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsuredDetailsComponent {
  private readonly travoraService = inject(TravoraService);
  private readonly globals = inject(Globals);

  /**
   * Must stay above the template settings' first use and below `globals`, because fields are
   * initialized in order. The same object serves the display, the creation of the fields and the
   * writing of entries, so a relation is looked up in one set of lists throughout.
   */
  protected readonly relationLists = {
    relations: this.globals.TRV_ProposerRelationShipsList,
    nomineeRelations: this.globals.TRV_NomineeRelationShipsList,
  };
  protected readonly currentSale = new CurrentSale(TRAVORA);
  protected readonly travellerFormSettings: InsuredFormSettings<TravoraModel, TravoraPrice> = {
    askedFields: ['dateOfBirth'],
    createProductFields: (person) =>
      createTravellerFields(person as unknown as Traveller, this.relationLists),
    // Depends on the exact relation text: only "Traveller 1" has to be within the adult limits.
    getAgeLimits: (relation) => (relation === 'Traveller 1' ? ADULT_AGE_LIMITS : ANY_AGE),
    getInsuredPeople: (record) => withTravellerNumbersAsRelations(getTravellers(record)),
    // The cast turns off type checking here, so the fields from `createTravellerFields` must keep
    // matching `TravellerEntries`.
    applyInsuredPeople: (record, people) =>
      applyTravellerEntries(record, people as unknown as TravellerEntries[], this.relationLists),
    busyText: 'Getting the price',
    send: (record) => this.travoraService.calculatePremium(record),
    applyReply: applyPrice,
    next: () => `${TRAVORA.root}/proposer-details`,
  };
}
