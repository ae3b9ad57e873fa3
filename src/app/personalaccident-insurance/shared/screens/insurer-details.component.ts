import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { ACCIDENT_PLAN } from '../accident-plan';
import { AccidentUpdate } from '../accident-replies';
import { SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentInsured } from '../accident.model';
import { enterInsured, takePrice } from '../accident.rules';
import { ageLimits } from '../family';
import { InsuredNomineeComponent, nomineeForm } from '../insured-nominee.component';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { CalculatePremiumRequest, IncomeProof } from '../plan.model';
import { lacksIncomeProof, mustProveIncome } from '../plan.rules';
import { IncomeProofComponent } from './income-proof.component';

@Component({
  selector: 'app-insurer-details',
  imports: [IncomeProofComponent, InsuredFormComponent, InsuredNomineeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [record]="record" [settings]="settings">
      <ng-template #below let-person>
        <app-insured-nominee [person]="person" />
        @if (person.form.controls.incomeProofFileName; as control) {
          <app-income-proof [record]="record" [index]="person.at" [control]="control" />
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly accident = inject(PersonalaccidentInsuranceService);
  private readonly plan = inject(ACCIDENT_PLAN);
  private readonly sale = inject(SALE_SETTINGS);
  private readonly relations = inject(Globals).Devazu_NomineeRelationShipsList;

  protected readonly record = new OpenRecord(this.plan.product);
  protected readonly settings: InsuredSettings<CalculatePremiumRequest, AccidentUpdate> = {
    asks: ['dateOfBirth', 'gender'],
    ageLimits,
    productFields: (person) => this.ownFields(person),
    entries: ({ insuredDetails }) => insuredDetails,
    enter: (record, people) => enterInsured(record, people, this.relations),
    waiting: 'Getting the price',
    send: (record) => this.accident.calculatePremium(record),
    accept: takePrice,
    next: () => `${this.plan.product.root}/proposer-details`,
  };

  private ownFields(person: AccidentInsured & IncomeProof): Record<string, AbstractControl> {
    const nominee = nomineeForm(person, this.relations);
    const { incomeProofFileName: file = '' } = person;
    // A saved quote may tell that there is one, and no more.
    const asksProof =
      mustProveIncome(this.plan, person) && (file || lacksIncomeProof(this.plan, person));
    if (!asksProof) return { nominee };
    const incomeProofFileName = textControl(
      required(
        'Please Upload the Income proof Document for the Insured death cover limit above 25 Lakhs',
      ),
    );
    incomeProofFileName.setValue(file);
    return { nominee, incomeProofFileName };
  }
}
