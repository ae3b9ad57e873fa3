import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors } from '@angular/forms';
import { tap } from 'rxjs';
import { allowLateReply } from '../../../common/backend/short-timeout';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { formSignal } from '../../../common/fields/control-state';
import { problemValidator } from '../../../common/fields/problem-validator';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { MembersComponent } from '../../../common/people/members.component';
import { MembersForm } from '../../../common/people/members.form';
import { occupationControl } from '../../../common/people/occupation';
import { PeopleDrafts, previousIndexes } from '../../../common/people/people-drafts';
import { UNKNOWN_CHILD } from '../../../common/people/relations';
import { FirstFormPageComponent } from '../../../common/quote/first-form-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { isSelf } from '../../../common/record-people/people';
import { MessageService } from '../../../common/record/message.service';
import { openFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { ACCIDENT_PLAN } from '../accident-plan';
import { AccidentUpdate } from '../accident-replies';
import { DEFAULT_SUM, SALE_SETTINGS } from '../accident-sale-settings';
import { takeFirstPrice } from '../accident.rules';
import { ageLimits } from '../family';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { CalculatePremiumRequest } from '../plan.model';
import { enterFamily, familyEntries, FamilyEntries, setSeller } from '../plan.rules';
import {
  incomeProblem,
  occupationInWords,
  occupationsFor,
  sumProblem,
  SUMS_INSURED,
} from '../sums';

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    FirstFormPageComponent,
    MembersComponent,
    PolicyTermsComponent,
    SearchSelectComponent,
    SectionComponent,
    SumSliderComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page [record]="record" [family]="family()" (next)="record.submit(step, form)">
      <ui-section heading="Family" [hint]="plan.family.hint">
        <ui-members
          [form]="members"
          [relations]="relations"
          [maxChildren]="plan.family.maxChildren"
          [previousMembers]="typedPeople.members"
          [staying]="form.controls.staying"
        >
          <ng-template let-person>
            <ui-search-select
              class="wide"
              label="Occupation"
              [options]="occupations()"
              [inWords]="occupationInWords"
              [control]="person.form.controls.occupation"
            />
          </ng-template>
        </ui-members>
        <ui-choice
          label="Gender of the proposer"
          [options]="['Male', 'Female']"
          [control]="form.controls.genderOfSelf"
        />
      </ui-section>

      <ui-section heading="Sum insured" hint="You can also enter a higher amount">
        <ui-sum-slider [sums]="sums" [control]="form.controls.sumInsured" />
        <div class="fields">
          <ui-text label="Sum in rupees" only="digits" [control]="form.controls.sumInsured" />
          <ui-text
            label="Yearly income in rupees"
            only="digits"
            hint="Income of the proposer"
            [control]="form.controls.yearlyIncome"
          />
        </div>
      </ui-section>

      <ui-policy-terms [document]="record.product.terms!" />
    </ui-first-form-page>
  `,
  host: { '(focusin)': 'getOccupations()' },
})
export default class GetQuoteComponent {
  private readonly accident = inject(PersonalaccidentInsuranceService);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly agentId = this.seller.auth()?.agentId;
  protected readonly plan = inject(ACCIDENT_PLAN);

  protected readonly sums = SUMS_INSURED;
  protected readonly occupationInWords = occupationInWords;
  protected readonly record = openFirstForm(this.plan.product);
  /** The form refers to them, also after a refusal. */
  protected readonly peopleBefore = this.record.value().insuredDetails;
  /** Another app may have left a child open, who can leave like everybody else. */
  protected readonly relations = [
    ...this.plan.family.relations,
    ...(this.peopleBefore.some((one) => one.relationshipWithProposer === UNKNOWN_CHILD)
      ? [UNKNOWN_CHILD]
      : []),
  ];
  private loading = false;
  protected readonly occupations = signal<readonly string[]>([]);

  protected readonly members = new MembersForm(ageLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
    // What was chosen before stays, whatever is listed now.
    occupation: occupationControl(() => [
      ...this.occupations(),
      ...this.peopleBefore.map(({ occupation = '' }) => occupation),
    ]),
  }));
  protected readonly form = new FormGroup({
    members: this.members,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    genderOfSelf: textControl(required('Choose the gender')),
    sumInsured: textControl(
      required('Enter the Sum Insured Value'),
      problemValidator((sum) => sumProblem(Number(sum), this.agentId, this.chosenOccupations())),
    ),
    yearlyIncome: textControl((control): ValidationErrors | null => this.validateIncome(control)),
  });
  protected readonly family = formSignal(this.form, () => this.members.family);
  protected readonly typedPeople = new PeopleDrafts(
    this.record,
    ({ insuredDetails }) => insuredDetails,
  );
  protected readonly step: Step<CalculatePremiumRequest, AccidentUpdate> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => enterFamily(record, entries, this.peopleBefore),
    prepare: (record) => {
      setSeller(record, this.plan, this.seller);
      return [];
    },
    send: (record) => this.accident.calculateFirstPrice(record),
    accept: (record, price) => {
      takeFirstPrice(record, price);
      this.typedPeople.updateIds(record, previousIndexes(this.members));
    },
    next: () => `${this.plan.product.root}/${this.plan.product.priceScreen}`,
  };

  constructor() {
    const { form, members, record } = this;
    const { sumInsured, yearlyIncome } = form.controls;
    const chosen = inject(ModelDataService).getPageModel(inject(SALE_SETTINGS).landing.key);
    const defaultSum = chosen?.product?.sumInsured ?? DEFAULT_SUM;
    const known = familyEntries(record.value(), defaultSum);
    form.setValue(known); // whoever has left in a draft can come back
    form.setValue(record.withDraft(known, form));
    members.valueChanges.subscribe(() => sumInsured.updateValueAndValidity());
    sumInsured.valueChanges.subscribe(() => yearlyIncome.updateValueAndValidity());
    this.getOccupations();
  }

  /** Also when a field is entered, in case no answer came before. */
  protected getOccupations(): void {
    if (this.loading || this.occupations().length) return;
    this.loading = true;
    this.accident
      .getOccupationList()
      .pipe(
        tap((outcome) => outcome.ok || this.messages.show(...outcome.messages)),
        allowLateReply(),
      )
      .subscribe((outcome) => {
        this.loading = false;
        if (!outcome.ok) return;
        this.occupations.set(occupationsFor(outcome.value, this.agentId));
        for (const { controls } of this.members.controls) {
          Object.values(controls).forEach((control) => control.updateValueAndValidity());
        }
      });
  }

  private chosenOccupations(): readonly string[] {
    return this.members.getRawValue().map((one) => (one as FamilyEntries['members'][0]).occupation);
  }

  /**
   * A reopened quote doesn't tell the income: it is asked for again only with another sum, another occupation, or of another
   * proposer.
   */
  private validateIncome({
    parent,
    value: income,
  }: AbstractControl<string>): ValidationErrors | null {
    const { product, quoteId, yearlyIncome } = this.record.value();
    const sum: string = parent?.get('sumInsured')?.value ?? '';
    if (!income) {
      const isIncomeSaved = quoteId && !yearlyIncome && Number(sum) === product.sumInsured;
      const [occupation] = this.chosenOccupations();
      const isOtherPerson =
        occupation !== this.peopleBefore[0]?.occupation ||
        this.record.renamedPeople().some(({ is }) => isSelf(is));
      return isIncomeSaved && !isOtherPerson ? null : { rule: 'Enter the yearly income' };
    }
    const problem = incomeProblem(Number(sum), Number(income));
    return problem ? { rule: problem } : null;
  }
}
