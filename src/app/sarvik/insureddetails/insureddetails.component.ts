import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { otherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import { isChild, isMinor } from '../../common/people/relations';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../common/proposal/insured-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { BrevolaPrice } from '../brevola-replies';
import { BrevolaPerson, DevazuBrevola, insuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterInsured, hasCity, takePrice } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ageLimits } from '../family';

@Component({
  selector: 'app-insureddetails',
  imports: [InsuredFormComponent, OtherOccupationComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      <ng-template #below let-person>
        <ui-other-occupation
          label="Which occupation?"
          [occupation]="occupationOf(person.form.getRawValue())"
          [control]="person.form.controls.otherDescP"
        />
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsureddetailsComponent {
  private readonly brevola = inject(BrevolaService);

  protected readonly record = new OpenRecord(BREVOLA);
  protected readonly settings: InsuredSettings<DevazuBrevola, BrevolaPrice | undefined> = {
    asks: ['dateOfBirth', 'gender', 'occupation'],
    ageLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    productFields: ({ occupation, otherDescP }: BrevolaPerson) => ({
      otherDescP: otherOccupationControl(occupation, otherDescP),
    }),
    entries: insuredPeople,
    enter: enterInsured,
    waiting: 'Getting the price',
    // The proposer's page asks for the city, and then for the price, too.
    send: (record) => (hasCity(record) ? this.brevola.calculatePremium(record) : undefined),
    accept: (record, price) => price && takePrice(record, price),
    next: () => `${BREVOLA.root}/proposerdetails`,
  };

  /** Minors have no occupation, though one may have been chosen beside another birth date. */
  protected occupationOf({
    dateOfBirth,
    occupation,
    relationshipWithProposer,
  }: BrevolaPerson): string {
    const isYoung = isChild(relationshipWithProposer) && isMinor(dateOfBirth);
    return (!isYoung && occupation) || '';
  }
}
