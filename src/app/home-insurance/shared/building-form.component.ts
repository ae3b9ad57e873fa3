import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { COVERS, SUMS } from '../../../environments/insurer/homes';
import { askAfterYes } from '../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { rupees, rupeesInWords } from '../../common/fields/money';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { wordedRule } from '../../common/fields/worded-rule';
import { rule } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { OpenRecord } from '../../common/record/open-record';
import { SellerService } from '../../common/session/seller.service';
import { joined } from '../../common/summary/facts';
import { isPastPlan } from './bank-questions';
import {
  AGES,
  asSoldBy,
  BuildingEntries,
  buildingEntries,
  costProblem,
  Costs,
  costsIn,
  enterBuilding,
  FEET,
  measure,
  METRES,
  mostInsured,
  OLDEST,
  oldestFor,
} from './building.rules';
import { aboveZero, coverForm } from './cover-form';
import { actionIn, HomeQuoteSettings } from './home-quote-settings';
import { takePrice } from './home-replies';
import { HomePolicyRecord, partsInWords, rentsWithBuilding, TERM_HINT, TERMS } from './home.model';
import { SumComponent } from './sum.component';

export interface BuildingSettings<R> extends HomeQuoteSettings<R> {
  costs(record: R): Costs;
  /** Area and cost can also be given in metres. */
  metres: boolean;
  /**
   * For how much the compound wall can be insured, by the building's sum, and the landscape around it,
   * which is asked for then.
   */
  outside?(buildingSI: number): Costs;
  /** Whether the seller's bank wants to know of a loan on the home, and nobody has told yet. */
  lacksLoan(record: R): boolean;
  enterLoan(record: R, hasLoan: string): void;
}

/** The building, and what it costs to insure it. Contents come next if they are insured too. */
@Component({
  selector: 'app-building-form',
  imports: [
    ChoiceComponent,
    CoverComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SumComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let set = settings();
    @let fields = form.controls;
    @let typed = entries();
    @let unit = typed.unit === feet ? 'square foot' : 'square metre';
    @let years = typed.years!;
    <ui-page title="What is the building worth?" [record]="record()">
      <ui-section heading="Size and cost" [hint]="sumHint()">
        @if (set.metres) {
          <ui-choice label="Measured in" [options]="units" [control]="fields.unit" />
        }
        <div class="fields">
          <ui-text
            only="amount"
            [label]="'Built-up area in ' + typed.unit?.toLowerCase()"
            [control]="fields.area"
          />
          <ui-text
            only="amount"
            [label]="'Building cost per ' + unit"
            [hint]="costs()"
            [control]="fields.cost"
          />
          <app-sum
            label="Compound wall (optional)"
            [hint]="outside()"
            [control]="fields.compoundWall"
          />
          @if (set.outside) {
            <app-sum label="Landscape (optional)" [hint]="outside()" [control]="fields.landscape" />
          }
        </div>
        <ng-content />
      </ui-section>

      <ui-section heading="Age and term">
        <ui-choice
          label="How many years old is the building?"
          [options]="ages"
          [control]="fields.age"
        />
        @if (typed.age === oldest) {
          <ui-text
            only="digits"
            label="Exact age in years"
            [max]="2"
            [hint]="'Up to ' + oldestFor(+years) + ' for this term'"
            [control]="fields.exactAge"
          />
        }
        <ui-choice
          label="For how many years should the building be insured?"
          [hint]="termHint"
          [options]="terms"
          [control]="fields.years"
        />
      </ui-section>

      @if (fields.hasLoan.enabled) {
        <ui-section heading="Loan">
          <ui-choice class="line" label="Is there a loan on the home?" [control]="fields.hasLoan" />
        </ui-section>
      }

      <ui-section heading="Extra covers">
        <div>
          <ui-cover
            name="Loss of rent"
            [note]="words['Loss of rent']"
            [control]="fields.lossOfRent.controls.isOn"
          >
            @if (typed.lossOfRent?.isOn === 'Yes') {
              <ui-text
                only="digits"
                label="Months of lost rent"
                [hint]="mostMonths()"
                [control]="fields.lossOfRent.controls.amount"
              />
            }
          </ui-cover>
          <ui-cover
            name="Rent for another home"
            [note]="words['Rent for another home']"
            [control]="fields.otherHome.controls.isOn"
          >
            @if (typed.otherHome?.isOn === 'Yes') {
              <ui-text
                only="digits"
                label="Months in another home"
                [hint]="mostMonths()"
                [control]="fields.otherHome.controls.amount"
              />
            }
          </ui-cover>
        </div>
      </ui-section>

      @let isPriced = !record().edited() && !!record().premium();
      <ui-quote-bar
        [action]="withContents() ? 'Continue' : actionIn(record())"
        [record]="isPriced ? record() : undefined"
        [note]="isPriced ? '' : insured()"
        (next)="submit()"
      />
    </ui-page>
  `,
})
export class BuildingFormComponent<R extends HomePolicyRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<BuildingSettings<R>>();

  private readonly seller = inject(SellerService);
  protected readonly form = new FormGroup({
    unit: textControl(),
    area: textControl(Validators.required, aboveZero),
    cost: textControl(
      Validators.required,
      aboveZero,
      wordedRule((cost) => this.costProblem(Number(cost))),
    ),
    compoundWall: textControl(),
    landscape: textControl(),
    age: textControl(Validators.required),
    exactAge: textControl(
      Validators.required,
      rule((age) => Number(age) > 30, 'Enter more than 30 years, or choose a lower age group'),
    ),
    years: textControl(Validators.required),
    hasLoan: textControl(Validators.required),
    lossOfRent: coverForm('the number of months'),
    otherHome: coverForm('the number of months'),
  });
  protected readonly entries = follow(this.form, ({ value }) => value);

  protected readonly words = COVERS;
  protected readonly units = [FEET, METRES];
  protected readonly feet = FEET;
  protected readonly ages = AGES;
  protected readonly oldest = OLDEST;
  protected readonly terms = TERMS;
  protected readonly termHint = TERM_HINT;
  protected readonly oldestFor = oldestFor;
  protected readonly actionIn = actionIn;
  protected readonly costs = computed(() => {
    const costs = this.settings().costs(this.record().value());
    return costsIn(this.entries().unit ?? FEET, costs)
      .map(rupees)
      .join(' to ');
  });
  protected readonly sumHint = computed(() => {
    const most = mostInsured(asSoldBy(this.seller, this.record().value()));
    return joined([SUMS.building, most && `Up to ${rupeesInWords(most)}`], '\n');
  });
  protected readonly withContents = computed(
    () => this.record().value().homeProduct.typeOfPolicy === 'Both',
  );
  protected readonly mostMonths = computed(() => `Up to ${12 * Number(this.entries().years)}`);
  private readonly buildingSI = computed(() => {
    const { unit = FEET, area, cost } = this.entries();
    return measure(unit, Number(area), Number(cost)).buildingSI;
  });
  protected readonly outside = computed(() => {
    const limits = this.buildingSI() && this.settings().outside?.(this.buildingSI());
    return limits ? limits.map(rupees).join(' to ') : '';
  });
  protected readonly insured = computed(() => {
    const { compoundWall, landscape } = this.entries();
    const total = this.buildingSI() + Number(compoundWall) + Number(landscape);
    return this.buildingSI()
      ? `Building ${rupeesInWords(total)}`
      : partsInWords(this.record().value().homeProduct.typeOfPolicy);
  });

  constructor() {
    const { cost, unit } = this.form.controls;
    unit.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => cost.updateValueAndValidity());
    askAfterYes(this.form.controls.age, this.form.controls.exactAge, OLDEST);
  }

  ngOnInit(): void {
    const record = this.record();
    const building = buildingEntries(record.value(), this.settings().metres);
    const entries = { ...building, hasLoan: '' };
    this.form.setValue(record.draft(entries, this.form));
    // It is asked with the price. A quote that was there already counts as asked once it is saved with the building.
    const isAsked = isPastPlan(record.value()) && this.settings().lacksLoan(record.value());
    if (!isAsked) this.form.controls.hasLoan.disable();
  }

  private costProblem(typed: number): string {
    const { unit } = this.form.getRawValue();
    const { costOfConstruction } = measure(unit || FEET, 0, typed);
    return costProblem(costOfConstruction, this.settings().costs(this.record().value()));
  }

  protected submit(): void {
    const { enterLoan, prepare, getQuoteForBuilding } = this.settings();
    const { root } = this.record().product;
    const withContents = this.withContents();
    const isEdited = this.record().edited();
    this.record().take(
      {
        waiting: withContents ? undefined : 'Getting the price',
        enter: (record, entries) => {
          const { hasLoan, ...building } = entries as BuildingEntries & { hasLoan: string };
          enterBuilding(record, building);
          if (hasLoan) enterLoan(record, hasLoan);
        },
        asksCovers: rentsWithBuilding,
        prepare,
        send: (record) => (withContents ? undefined : getQuoteForBuilding(record)),
        accept: (record, premium) => {
          if (premium) takePrice(record, premium);
          else if (isEdited) record.homeProduct.premium = undefined;
        },
        next: () => `${root}/${withContents ? 'contentsGetQuote' : 'selectPlan'}`,
      },
      this.form,
    );
  }
}
