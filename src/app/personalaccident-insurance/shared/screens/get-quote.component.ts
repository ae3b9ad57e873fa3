import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors } from '@angular/forms';
import { tap } from 'rxjs';
import { brieflyAtFirst } from '../../../common/backend/briefly';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { SearchSelectComponent } from '../../../common/fields/search-select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled } from '../../../common/fields/validators';
import { wordedRule } from '../../../common/fields/worded-rule';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { MembersComponent } from '../../../common/people/members.component';
import { MembersForm } from '../../../common/people/members.form';
import { occupationControl } from '../../../common/people/occupation';
import { CHILD } from '../../../common/people/relations';
import { placesIn, TypedPeople } from '../../../common/people/typed-people';
import { FirstPricePageComponent } from '../../../common/quote/first-price-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { MessageService } from '../../../common/record/message.service';
import { openFirst } from '../../../common/record/open-first';
import { Step } from '../../../common/record/step';
import { isSelf } from '../../../common/record/who';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { AccidentQuote } from '../accident-replies';
import { SALE, USUAL_SUM } from '../accident-sale';
import { takeFirstPrice } from '../accident.rules';
import { ageLimits } from '../family';
import { PersonalaccidentInsuranceService } from '../personalaccident-insurance.service';
import { PLAN } from '../plan';
import { CalculatePremiumRequest } from '../plan.model';
import { enterFamily, familyEntries, FamilyEntries, stampSale } from '../plan.rules';
import { incomeProblem, occupationInWords, occupationsFor, sumProblem, SUMS } from '../sums';

@Component({
  selector: 'app-get-quote',
  imports: [
    ChoiceComponent,
    FirstPricePageComponent,
    MembersComponent,
    PolicyTermsComponent,
    SearchSelectComponent,
    SectionComponent,
    SumSliderComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-price-page [record]="record" [family]="family()" (next)="record.take(step, form)">
      <ui-section heading="Family" [hint]="plan.family.hint">
        <ui-members
          [form]="members"
          [relations]="relations"
          [maxChildren]="plan.family.maxChildren"
          [before]="typed.before"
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
    </ui-first-price-page>
  `,
  host: { '(focusin)': 'getOccupations()' },
})
export default class GetQuoteComponent {
  private readonly accident = inject(PersonalaccidentInsuranceService);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly agentId = this.seller.auth()?.agentId;
  protected readonly plan = inject(PLAN);

  protected readonly sums = SUMS;
  protected readonly occupationInWords = occupationInWords;
  protected readonly record = openFirst(this.plan.product);
  /** The form refers to them, also after a refusal. */
  protected readonly before = this.record.value().insuredDetails;
  /** Another app may have left a child open, who can leave like everybody else. */
  protected readonly relations = [
    ...this.plan.family.relations,
    ...(this.before.some((one) => one.relationshipWithProposer === CHILD) ? [CHILD] : []),
  ];
  private loading = false;
  protected readonly occupations = signal<readonly string[]>([]);

  protected readonly members = new MembersForm(ageLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
    // What was chosen before stays, whatever is listed now.
    occupation: occupationControl(() => [
      ...this.occupations(),
      ...this.before.map(({ occupation = '' }) => occupation),
    ]),
  }));
  protected readonly form = new FormGroup({
    members: this.members,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    genderOfSelf: textControl(filled('Choose the gender')),
    sumInsured: textControl(
      filled('Enter the Sum Insured Value'),
      wordedRule((sum) => sumProblem(Number(sum), this.agentId, this.chosenOccupations())),
    ),
    yearlyIncome: textControl((control): ValidationErrors | null => this.judgeIncome(control)),
  });
  protected readonly family = follow(this.form, () => this.members.family);
  protected readonly typed = new TypedPeople(this.record, ({ insuredDetails }) => insuredDetails);
  protected readonly step: Step<CalculatePremiumRequest, AccidentQuote> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => enterFamily(record, entries, this.before),
    prepare: (record) => {
      stampSale(record, this.plan, this.seller);
      return [];
    },
    send: (record) => this.accident.firstPrice(record),
    accept: (record, price) => {
      takeFirstPrice(record, price);
      this.typed.keep(record, placesIn(this.members));
    },
    next: () => `${this.plan.product.root}/${this.plan.product.priceScreen}`,
  };

  constructor() {
    const { form, members, record } = this;
    const { sumInsured, yearlyIncome } = form.controls;
    const chosen = inject(ModelDataService).getPageModel(inject(SALE).landing.key);
    const usual = chosen?.product?.sumInsured ?? USUAL_SUM;
    const known = familyEntries(record.value(), usual);
    form.setValue(known); // whoever has left in a draft can come back
    form.setValue(record.draft(known, form));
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
        brieflyAtFirst(),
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
  private judgeIncome({ parent, value: income }: AbstractControl<string>): ValidationErrors | null {
    const { product, quoteId, yearlyIncome } = this.record.value();
    const sum: string = parent?.get('sumInsured')?.value ?? '';
    if (!income) {
      const isJudged = quoteId && !yearlyIncome && Number(sum) === product.sumInsured;
      const [occupation] = this.chosenOccupations();
      const isOther =
        occupation !== this.before[0]?.occupation ||
        this.record.renamed().some(({ is }) => isSelf(is));
      return isJudged && !isOther ? null : { rule: 'Enter the yearly income' };
    }
    const problem = incomeProblem(Number(sum), Number(income));
    return problem ? { rule: problem } : null;
  }
}
