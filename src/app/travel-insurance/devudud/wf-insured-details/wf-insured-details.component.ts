import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ILLNESS } from '../../../../environments/insurer/travel';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required, validator } from '../../../common/fields/validators';
import { identityOf } from '../../../common/people/identity';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { TravellerComponent } from '../../shared/traveller.component';
import { TravellerEntries, travellerFields, withTravellerNumbers } from '../../shared/travellers';
import { DevududPrice } from '../devudud-replies';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import {
  enterTravellers,
  takePrice,
  TravellerAbroad,
  travellerProblems,
  travellersIn,
} from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { TripName, TRIPS } from '../trips';

@Component({
  selector: 'app-wf-insured-details',
  imports: [ChoiceComponent, InsuredFormComponent, TextComponent, TravellerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      <ng-template #below let-person>
        <app-traveller
          [form]="person.form"
          [name]="person.name"
          [relationLists]="relationLists"
          [proposer]="proposer()"
        >
          <ui-text
            label="Passport number"
            hint="One letter and seven digits"
            only="letters-digits"
            capitals
            [max]="12"
            [control]="person.form.controls.passportNo"
          />
          <ui-choice [label]="illness" [control]="person.form.controls.isIll" />
        </app-traveller>
      </ng-template>
    </ui-insured-form>
  `,
})
export default class WfInsuredDetailsComponent {
  protected readonly illness = ILLNESS;
  private readonly devudud = inject(DevududService);
  private readonly globals = inject(Globals);

  protected readonly relationLists = {
    relations: this.globals.devudud_ProposerRelationShipList,
    nominees: this.globals.TRV_NomineeRelationShipsList,
  };
  protected readonly record = new OpenRecord(DEVUDUD);
  protected readonly proposer = computed(() => {
    const { proposer } = this.record.value();
    const { gender: sex, ...identity } = identityOf({
      ...proposer,
      dateOfBirth: proposer.dateofBirth,
    });
    return { ...identity, sex, occupation: proposer.occupation };
  });
  protected readonly settings: InsuredSettings<DevududModel, DevududPrice> = {
    asks: ['dateOfBirth', 'occupation'],
    occupations: this.globals.TRV_MasterOccupationsList,
    productFields: (person) => this.ownFields(person as unknown as TravellerAbroad),
    ageLimits: () => TRIPS[this.record.value().product.planName as TripName].ages,
    entries: (record) => withTravellerNumbers(travellersIn(record)),
    enter: (record, people) =>
      enterTravellers(
        record,
        people as unknown as (TravellerAbroad & TravellerEntries)[],
        this.relationLists,
      ),
    waiting: 'Getting the price',
    prepare: (record) => travellerProblems(record),
    send: (record) => this.devudud.calculatePremium(record),
    accept: takePrice,
    next: ({ product }) =>
      `${DEVUDUD.root}/${product.planName === 'Student' ? 'wf-student-details' : 'wf-proposer-details'}`,
  };

  private ownFields(traveller: TravellerAbroad) {
    const passportNo = textControl(
      required('Enter the passport number'),
      validator((text) => /^[a-z]\d{7}$/i.test(text), 'Enter one letter and seven digits'),
    );
    const isIll = textControl(required('Choose an answer'));
    passportNo.setValue(traveller.passportNo);
    isIll.setValue(traveller.isIll);
    return { ...travellerFields(traveller, this.relationLists), passportNo, isIll };
  }
}
