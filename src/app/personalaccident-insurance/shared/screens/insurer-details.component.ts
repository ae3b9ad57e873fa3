/*
 * Configures the shared insured-people form for the accident product. The settings object tells
 * that form which fields to ask for, how to read people from the record and write them back, and
 * how to get a price. For each person, the form gets extra controls from
 * `createNomineeAndProofFields`, and the template reads the same controls back: the nominee part
 * is there for everyone, the upload of the income proof only if its control was created.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl } from '@angular/forms';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { ACCIDENT_PLAN } from '../accident-plan';
import { AccidentUpdate } from '../accident-replies';
import { SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentInsured } from '../accident.model';
import { applyInsuredPeople, applyQuoteUpdate } from '../accident.rules';
import { getAgeLimitsForRelation } from '../family';
import { createNomineeForm, InsuredNomineeComponent } from '../insured-nominee.component';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { CalculatePremiumRequest, IncomeProof } from '../plan.model';
import { lacksIncomeProof, needsIncomeProof } from '../plan.rules';
import { IncomeProofComponent } from './income-proof.component';

@Component({
  selector: 'app-insurer-details',
  imports: [IncomeProofComponent, InsuredFormComponent, InsuredNomineeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="insuredFormSettings">
      <ng-template #below let-person>
        <app-insured-nominee [person]="person" />
        @if (person.form.controls.incomeProofFileName; as control) {
          <app-income-proof
            [currentSale]="currentSale"
            [insuredIndex]="person.index"
            [fileNameControl]="control"
          />
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly accidentService = inject(PersonalaccidentInsuranceService);
  private readonly accidentPlan = inject(ACCIDENT_PLAN);
  private readonly saleSettings = inject(SALE_SETTINGS);
  private readonly nomineeRelations = inject(Globals).Devazu_NomineeRelationShipsList;

  protected readonly currentSale = new CurrentSale(this.accidentPlan.product);
  protected readonly insuredFormSettings: InsuredFormSettings<
    CalculatePremiumRequest,
    AccidentUpdate
  > = {
    askedFields: ['dateOfBirth', 'gender'],
    getAgeLimits: getAgeLimitsForRelation,
    // An arrow function keeps `this` bound to the component, because the method needs the plan and
    // the nominee relations.
    createProductFields: (person) => this.createNomineeAndProofFields(person),
    getInsuredPeople: ({ insuredDetails }) => insuredDetails,
    // The call inside goes to the imported function, not to this property. It adds the nominee
    // relations, which the form component doesn't pass.
    applyInsuredPeople: (record, people) =>
      applyInsuredPeople(record, people, this.nomineeRelations),
    busyText: 'Getting the price',
    send: (record) => this.accidentService.calculatePremium(record),
    applyReply: applyQuoteUpdate,
    next: () => `${this.accidentPlan.product.root}/proposer-details`,
  };

  /**
   * Creates the controls that this product adds for one person. The keys matter: the template
   * looks up `incomeProofFileName` by name to decide whether to show the upload.
   */
  private createNomineeAndProofFields(
    person: AccidentInsured & IncomeProof,
  ): Record<string, AbstractControl> {
    const nominee = createNomineeForm(person, this.nomineeRelations);
    const { incomeProofFileName: fileName = '' } = person;
    // If a saved quote has an income proof without a file name, the form doesn't ask for the proof again.
    const asksProof =
      needsIncomeProof(this.accidentPlan, person) &&
      (fileName || lacksIncomeProof(this.accidentPlan, person));
    // Without the control, the template shows no upload and no required field can hold up the
    // form. This happens if the plan needs no proof, even if a file name is saved.
    if (!asksProof) return { nominee };
    const incomeProofFileName = textControl(
      required(
        'Please Upload the Income proof Document for the Insured death cover limit above 25 Lakhs',
      ),
    );
    // A saved file name satisfies the required check at once, so an earlier upload needn't be
    // repeated. If the proof is still lacking, the value is an empty string.
    incomeProofFileName.setValue(fileName);
    return { nominee, incomeProofFileName };
  }
}
