/*
 * Asks for the personal details of the insured people and then updates the price. The shared form
 * component does the work on the page; the settings object supplies what is particular to Brevola,
 * namely the fields, age limits, an extra text for unlisted occupations and the functions that
 * read and write the record. Entered people are written back by position, so their order must
 * remain that of insuredDetails.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { createOtherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import { isChild, isMinor } from '../../common/people/relations';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../common/proposal/insured-form.component';
import { CurrentSale } from '../../common/record/current-sale';
import { Globals } from '../../common/session/globals';
import { BrevolaPrice } from '../brevola-replies';
import { BrevolaPerson, DevazuBrevola, getInsuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { applyBrevolaPrice, applyInsuredPeople, hasProposerCity } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { getAgeLimits } from '../family';

/**
 * getRawValue also includes disabled controls, which the plain form value would omit.
 */
@Component({
  selector: 'app-insureddetails',
  imports: [InsuredFormComponent, OtherOccupationComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="insuredFormSettings">
      <ng-template #below let-person>
        <ui-other-occupation
          label="Which occupation?"
          [occupation]="getOccupationUnlessMinor(person.form.getRawValue())"
          [control]="person.form.controls.otherDescP"
        />
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsureddetailsComponent {
  private readonly brevolaService = inject(BrevolaService);

  protected readonly currentSale = new CurrentSale(BREVOLA);
  protected readonly insuredFormSettings: InsuredFormSettings<
    DevazuBrevola,
    BrevolaPrice | undefined
  > = {
    askedFields: ['dateOfBirth', 'gender', 'occupation'],
    getAgeLimits,
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    // The template looks up this control under the same name, otherDescP. On saving,
    // applyInsuredPeople trims the text, or stores '' if the occupation isn't the "other" one.
    createProductFields: ({ occupation, otherDescP }: BrevolaPerson) => ({
      otherDescP: createOtherOccupationControl(occupation, otherDescP),
    }),
    getInsuredPeople,
    applyInsuredPeople,
    busyText: 'Getting the price',
    // Without the proposer's city, the back end returns no price. The next page asks for the city and requests the
    // price.
    send: (record) =>
      hasProposerCity(record) ? this.brevolaService.calculatePremium(record) : undefined,
    // The price is undefined if no request was sent. The record then keeps the price data it had.
    applyReply: (record, price) => price && applyBrevolaPrice(record, price),
    next: () => `${BREVOLA.root}/proposerdetails`,
  };

  /** Returns '' for a minor, whose occupation may have been chosen before the date of birth was corrected. */
  protected getOccupationUnlessMinor({
    dateOfBirth,
    occupation,
    relationshipWithProposer,
  }: BrevolaPerson): string {
    // Both tests must hold, so a grown-up son or daughter keeps the occupation. The form's own
    // value isn't changed here; the result only feeds the extra occupation field.
    const isMinorChild = isChild(relationshipWithProposer) && isMinor(dateOfBirth);
    return (!isMinorChild && occupation) || '';
  }
}
