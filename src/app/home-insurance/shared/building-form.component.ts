import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { COVERS, SUMS } from '../../../environments/insurer/homes';
import { enableAfterYes } from '../../common/fields/enable-after-yes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { formSignal } from '../../common/fields/control-state';
import { rupees, rupeesInWords } from '../../common/fields/money';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { problemValidator } from '../../common/fields/problem-validator';
import { validator } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { OpenRecord } from '../../common/record/open-record';
import { SellerService } from '../../common/session/seller.service';
import { joinTexts } from '../../common/summary/facts';
import { hasLeftPriceScreen } from './bank-questions';
import {
  AGE_GROUPS,
  withSeller,
  BuildingEntries,
  buildingEntries,
  costProblem,
  AmountRange,
  costsPerUnit,
  enterBuilding,
  FEET,
  sizeInBothUnits,
  METRES,
  maxBuildingSum,
  OLDEST_GROUP,
  maxBuildingAge,
} from './building.rules';
import { aboveZero, coverForm } from './cover-form';
import { priceButtonLabel, HomeQuoteSettings } from './home-quote-settings';
import { takePrice } from './home-replies';
import {
  HomePolicyRecord,
  partsInWords,
  rentCoversInWords,
  TERM_HINT,
  TERM_OPTIONS,
} from './home.model';
import { SumFieldComponent } from './sum-field.component';

export interface BuildingSettings<R> extends HomeQuoteSettings<R> {
  costLimits(record: R): AmountRange;
  /** Area and cost can also be given in metres. */
  allowsMetres: boolean;
  /**
   * For how much the compound wall can be insured, by the building's sum, and the landscape around it,
   * which is asked for then.
   */
  outsideLimits?(buildingSI: number): AmountRange;
  /** Whether the seller's bank wants to know of a loan on the home, and nobody has told yet. */
  lacksLoanAnswer(record: R): boolean;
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
    SumFieldComponent,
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
        @if (set.allowsMetres) {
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
            [hint]="costHint()"
            [control]="fields.cost"
          />
          <app-sum
            label="Compound wall (optional)"
            [hint]="outsideHint()"
            [control]="fields.compoundWall"
          />
          @if (set.outsideLimits) {
            <app-sum
              label="Landscape (optional)"
              [hint]="outsideHint()"
              [control]="fields.landscape"
            />
          }
        </div>
        <ng-content />
      </ui-section>

      <ui-section heading="Age and term">
        <ui-choice
          label="How many years old is the building?"
          [options]="ageGroups"
          [control]="fields.age"
        />
        @if (typed.age === oldestGroup) {
          <ui-text
            only="digits"
            label="Exact age in years"
            [max]="2"
            [hint]="'Up to ' + maxBuildingAge(+years) + ' for this term'"
            [control]="fields.exactAge"
          />
        }
        <ui-choice
          label="For how many years should the building be insured?"
          [hint]="termHint"
          [options]="termOptions"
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
                [hint]="monthsHint()"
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
                [hint]="monthsHint()"
                [control]="fields.otherHome.controls.amount"
              />
            }
          </ui-cover>
        </div>
      </ui-section>

      @let isPriced = !record().edited() && !!record().premium();
      <ui-quote-bar
        [action]="isWithContents() ? 'Continue' : priceButtonLabel(record())"
        [record]="isPriced ? record() : undefined"
        [note]="isPriced ? '' : insuredInWords()"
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
      problemValidator((cost) => this.costProblem(Number(cost))),
    ),
    compoundWall: textControl(),
    landscape: textControl(),
    age: textControl(Validators.required),
    exactAge: textControl(
      Validators.required,
      validator((age) => Number(age) > 30, 'Enter more than 30 years, or choose a lower age group'),
    ),
    years: textControl(Validators.required),
    hasLoan: textControl(Validators.required),
    lossOfRent: coverForm('the number of months'),
    otherHome: coverForm('the number of months'),
  });
  protected readonly entries = formSignal(this.form, ({ value }) => value);

  protected readonly words = COVERS;
  protected readonly units = [FEET, METRES];
  protected readonly feet = FEET;
  protected readonly ageGroups = AGE_GROUPS;
  protected readonly oldestGroup = OLDEST_GROUP;
  protected readonly termOptions = TERM_OPTIONS;
  protected readonly termHint = TERM_HINT;
  protected readonly maxBuildingAge = maxBuildingAge;
  protected readonly priceButtonLabel = priceButtonLabel;
  protected readonly costHint = computed(() => {
    const costs = this.settings().costLimits(this.record().value());
    return costsPerUnit(this.entries().unit ?? FEET, costs)
      .map(rupees)
      .join(' to ');
  });
  protected readonly sumHint = computed(() => {
    const maxSum = maxBuildingSum(withSeller(this.seller, this.record().value()));
    return joinTexts([SUMS.building, maxSum && `Up to ${rupeesInWords(maxSum)}`], '\n');
  });
  protected readonly isWithContents = computed(
    () => this.record().value().homeProduct.typeOfPolicy === 'Both',
  );
  protected readonly monthsHint = computed(() => `Up to ${12 * Number(this.entries().years)}`);
  private readonly buildingSI = computed(() => {
    const { unit = FEET, area, cost } = this.entries();
    return sizeInBothUnits(unit, Number(area), Number(cost)).buildingSI;
  });
  protected readonly outsideHint = computed(() => {
    const limits = this.buildingSI() && this.settings().outsideLimits?.(this.buildingSI());
    return limits ? limits.map(rupees).join(' to ') : '';
  });
  protected readonly insuredInWords = computed(() => {
    const { compoundWall, landscape } = this.entries();
    const total = this.buildingSI() + Number(compoundWall) + Number(landscape);
    return this.buildingSI()
      ? `Building ${rupeesInWords(total)}`
      : partsInWords(this.record().value().homeProduct.typeOfPolicy);
  });

  constructor() {
    const { cost, unit } = this.form.controls;
    unit.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => cost.updateValueAndValidity());
    enableAfterYes(this.form.controls.age, this.form.controls.exactAge, OLDEST_GROUP);
  }

  ngOnInit(): void {
    const record = this.record();
    const building = buildingEntries(record.value(), this.settings().allowsMetres);
    const entries = { ...building, hasLoan: '' };
    this.form.setValue(record.withDraft(entries, this.form));
    // It is asked with the price. A quote that was there already counts as asked once it is saved with the building.
    const asksAboutLoan =
      hasLeftPriceScreen(record.value()) && this.settings().lacksLoanAnswer(record.value());
    if (!asksAboutLoan) this.form.controls.hasLoan.disable();
  }

  private costProblem(cost: number): string {
    const { unit } = this.form.getRawValue();
    const { costOfConstruction } = sizeInBothUnits(unit || FEET, 0, cost);
    return costProblem(costOfConstruction, this.settings().costLimits(this.record().value()));
  }

  protected submit(): void {
    const { enterLoan, prepare, getQuoteForBuilding } = this.settings();
    const { root } = this.record().product;
    const withContents = this.isWithContents();
    const isEdited = this.record().edited();
    this.record().submit(
      {
        waiting: withContents ? undefined : 'Getting the price',
        enter: (record, entries) => {
          const { hasLoan, ...building } = entries as BuildingEntries & { hasLoan: string };
          enterBuilding(record, building);
          if (hasLoan) enterLoan(record, hasLoan);
        },
        asksCovers: rentCoversInWords,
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
