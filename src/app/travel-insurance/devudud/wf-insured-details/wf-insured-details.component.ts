/*
 * Asks for the details of each traveller and then requests the price. The shared form does the
 * work and calls the functions in `travellerFormSettings`: they turn the record into form entries,
 * write the entries back, check the group of travellers and send the record. The template adds two
 * questions to the shared traveller fields, the passport number and the illness, and their
 * controls are created in this class.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ILLNESS } from '../../../../environments/insurer/travel';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createValidator, required } from '../../../common/fields/validators';
import { normalizeIdentity } from '../../../common/people/identity';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { TravellerComponent } from '../../shared/traveller.component';
import {
  createTravellerFields,
  TravellerEntries,
  withTravellerNumbersAsRelations,
} from '../../shared/travellers';
import { DevududPrice } from '../devudud-replies';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import {
  applyPrice,
  applyTravellerEntries,
  DevududTraveller,
  getTravellerErrors,
  getTravellers,
} from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { TripName, TRIPS } from '../trips';

@Component({
  selector: 'app-wf-insured-details',
  imports: [ChoiceComponent, InsuredFormComponent, TextComponent, TravellerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="travellerFormSettings">
      <ng-template #below let-person>
        <app-traveller
          [form]="person.form"
          [travellerName]="person.name"
          [relationLists]="relationLists"
          [knownProposerDetails]="knownProposerDetails()"
        >
          <ui-text
            label="Passport number"
            hint="One letter and seven digits"
            format="letters-digits"
            isUppercase
            [maxLength]="12"
            [control]="person.form.controls.passportNo"
          />
          <ui-choice [label]="illnessQuestion" [control]="person.form.controls.isIll" />
        </app-traveller>
      </ng-template>
    </ui-insured-form>
  `,
})
export default class WfInsuredDetailsComponent {
  protected readonly illnessQuestion = ILLNESS;
  private readonly devududService = inject(DevududService);
  private readonly globals = inject(Globals);

  /**
   * Reads `globals`, so it must stay below that field, because class fields are set in order. The
   * same lists are used to create the fields and to write the entries back. Different lists could
   * break the match between a relation on the screen and the one in the record.
   */
  protected readonly relationLists = {
    relations: this.globals.devudud_ProposerRelationShipList,
    nomineeRelations: this.globals.TRV_NomineeRelationShipsList,
  };
  protected readonly currentSale = new CurrentSale(DEVUDUD);
  protected readonly knownProposerDetails = computed(() => {
    const { proposer } = this.currentSale.value();
    // Adapts the names to the form: `dateofBirth` is handed over as `dateOfBirth`, and `gender`
    // comes out as `sex`.
    const { gender: sex, ...identity } = normalizeIdentity({
      ...proposer,
      dateOfBirth: proposer.dateofBirth,
    });
    return { ...identity, sex, occupation: proposer.occupation };
  });
  protected readonly travellerFormSettings: InsuredFormSettings<DevududModel, DevududPrice> = {
    askedFields: ['dateOfBirth', 'occupation'],
    occupations: this.globals.TRV_MasterOccupationsList,
    // The cast holds only as long as `getInsuredPeople` below builds its list from
    // `getTravellers`, which adds the passport number and the illness.
    createProductFields: (person) =>
      this.createDevududTravellerFields(person as unknown as DevududTraveller),
    // The plan name must be a key of `TRIPS`, otherwise reading `ages` throws. A “Student” trip,
    // for example, gives 12 to 41 years.
    getAgeLimits: () => TRIPS[this.currentSale.value().product.planName as TripName].ages,
    getInsuredPeople: (record) => withTravellerNumbersAsRelations(getTravellers(record)),
    applyInsuredPeople: (record, people) =>
      applyTravellerEntries(
        record,
        people as unknown as (DevududTraveller & TravellerEntries)[],
        this.relationLists,
      ),
    busyText: 'Getting the price',
    // Leaves out the second argument, so a group without a “Self” is accepted here: the proposer
    // may stay at home. Two proposers, a proposer who is a minor and a repeated passport number
    // are still reported.
    prepareAndValidate: (record) => getTravellerErrors(record),
    send: (record) => this.devududService.calculatePremium(record),
    applyReply: applyPrice,
    // Follows the same order of screens as `findFirstIncompleteScreen`: students give their own
    // details before the proposer's.
    next: ({ product }) =>
      `${DEVUDUD.root}/${product.planName === 'Student' ? 'wf-student-details' : 'wf-proposer-details'}`,
  };

  private createDevududTravellerFields(traveller: DevududTraveller) {
    // Small letters are accepted, because `applyTravellerEntries` stores the number in capitals:
    // “a1234567” becomes “A1234567”. A number with six or eight digits is refused.
    const passportNo = textControl(
      required('Enter the passport number'),
      createValidator((text) => /^[a-z]\d{7}$/i.test(text), 'Enter one letter and seven digits'),
    );
    const isIll = textControl(required('Choose an answer'));
    passportNo.setValue(traveller.passportNo);
    // A stored “No” counts only if there is a passport number. Without one, `getTravellers`
    // returns '', so the user has to answer the question.
    isIll.setValue(traveller.isIll);
    return { ...createTravellerFields(traveller, this.relationLists), passportNo, isIll };
  }
}
