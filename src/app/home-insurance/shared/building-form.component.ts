/*
 * Collects the size, cost, age, term and rent covers of a building and writes them to the current
 * sale. The form is filled from the record or a draft once the inputs are available, and signals
 * made from its value feed the hints and the sum in the bar. Product-specific limits and rules
 * come in through the settings. Submitting applies the entries, then either requests a price and
 * opens the plan screen, or goes on to the contents without a price request.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, Validators } from '@angular/forms';
import { COVERS, SUMS } from '../../../environments/insurer/homes';
import { enableOrClearDetailsByAnswer } from '../../common/fields/enable-after-yes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { formatRupees, formatRupeesShort } from '../../common/fields/money';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { createErrorTextValidator } from '../../common/fields/problem-validator';
import { createValidator } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { CurrentSale } from '../../common/record/current-sale';
import { SellerService } from '../../common/session/seller.service';
import { joinTexts } from '../../common/summary/facts';
import { hasFinishedPriceScreen } from './bank-questions';
import {
  AGE_GROUPS,
  withSellerAuth,
  BuildingEntries,
  getBuildingEntries,
  getBuildingCostError,
  AmountRange,
  convertCostLimitsToUnit,
  applyBuildingEntries,
  SQUARE_FEET,
  calculateBuildingCostFields,
  SQUARE_METRES,
  getMaxBuildingSum,
  OLDEST_AGE_GROUP,
  getMaxBuildingAge,
} from './building.rules';
import { aboveZeroValidator, createCoverForm } from './cover-form';
import { getPriceButtonLabel, HomeQuoteSettings } from './home-quote-settings';
import { applyPrice } from './home-replies';
import {
  HomePolicyRecord,
  getInsuredPartsText,
  getRentCoverTexts,
  COVERS_BY_TERM_HINT,
  TERM_OPTIONS,
} from './home.model';
import { SumFieldComponent } from './sum-field.component';

/**
 * What a product must supply to use this form, beyond the common quote settings.
 */
export interface BuildingSettings<R> extends HomeQuoteSettings<R> {
  /**
   * These limits are compared with the calculated `costOfConstruction`, not with the typed cost.
   * For display, they are converted to the unit that the seller has chosen.
   */
  getCostLimits(record: R): AmountRange;
  allowsSquareMetres: boolean;
  /** Returns the limits for the compound wall and the landscape. Unset if no landscape can be insured. */
  getWallAndLandscapeRange?(buildingSI: number): AmountRange;
  /**
   * Read once, when the form opens, and only for quotes that have finished the price screen. If
   * true, the form asks about a loan itself.
   */
  lacksLoanAnswer(record: R): boolean;
  /**
   * Called on submitting, but only with a non-empty answer.
   */
  applyLoanAnswer(record: R, hasLoan: string): void;
}

/** Form for the building. It also requests the price, unless the form for the contents comes next. */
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
    @let set = formSettings();
    @let fields = form.controls;
    @let typed = formEntries();
    @let unit = typed.unit === squareFeetUnit ? 'square foot' : 'square metre';
    @let years = typed.years!;
    <ui-page title="What is the building worth?" [currentSale]="currentSale()">
      <ui-section heading="Size and cost" [hint]="buildingSumHint()">
        @if (set.allowsSquareMetres) {
          <ui-choice label="Measured in" [options]="areaUnits" [control]="fields.unit" />
        }
        <div class="fields">
          <ui-text
            format="amount"
            [label]="'Built-up area in ' + typed.unit?.toLowerCase()"
            [control]="fields.area"
          />
          <ui-text
            format="amount"
            [label]="'Building cost per ' + unit"
            [hint]="constructionCostHint()"
            [control]="fields.cost"
          />
          <app-sum
            label="Compound wall (optional)"
            [hint]="wallAndLandscapeHint()"
            [control]="fields.compoundWall"
          />
          @if (set.getWallAndLandscapeRange) {
            <app-sum
              label="Landscape (optional)"
              [hint]="wallAndLandscapeHint()"
              [control]="fields.landscape"
            />
          }
        </div>
        <ng-content />
      </ui-section>

      <ui-section heading="Age and term">
        <ui-choice
          label="How many years old is the building?"
          [options]="buildingAgeGroups"
          [control]="fields.age"
        />
        @if (typed.age === oldestBuildingAgeGroup) {
          <ui-text
            format="digits"
            label="Exact age in years"
            [maxLength]="2"
            [hint]="'Up to ' + getMaxBuildingAge(+years) + ' for this term'"
            [control]="fields.exactAge"
          />
        }
        <ui-choice
          label="For how many years should the building be insured?"
          [hint]="coversByTermHint"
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
            [coverHint]="coverHints['Loss of rent']"
            [control]="fields.lossOfRent.controls.isOn"
          >
            @if (typed.lossOfRent?.isOn === 'Yes') {
              <ui-text
                format="digits"
                label="Months of lost rent"
                [hint]="rentMonthsHint()"
                [control]="fields.lossOfRent.controls.amount"
              />
            }
          </ui-cover>
          <ui-cover
            name="Rent for another home"
            [coverHint]="coverHints['Rent for another home']"
            [control]="fields.otherHome.controls.isOn"
          >
            @if (typed.otherHome?.isOn === 'Yes') {
              <ui-text
                format="digits"
                label="Months in another home"
                [hint]="rentMonthsHint()"
                [control]="fields.otherHome.controls.amount"
              />
            }
          </ui-cover>
        </div>
      </ui-section>

      @let isPriced = !currentSale().hasFormChanges() && !!currentSale().premium();
      <ui-quote-bar
        [buttonLabel]="includesContents() ? 'Continue' : getPriceButtonLabel(currentSale())"
        [currentSale]="isPriced ? currentSale() : undefined"
        [priceNote]="isPriced ? '' : sumOrInsuredPartsText()"
        (buttonClicked)="submitBuildingForm()"
      />
    </ui-page>
  `,
})
export class BuildingFormComponent<R extends HomePolicyRecord> implements OnInit {
  /**
   * Required inputs can't be read in the constructor, so whatever depends on the record or the
   * settings waits for `ngOnInit` or a computed signal.
   */
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<BuildingSettings<R>>();

  private readonly sellerService = inject(SellerService);
  /**
   * The exact age must be above 30: 30 is refused and 31 accepted. It and the loan question are
   * required only while enabled, because Angular doesn't validate disabled controls. The check of
   * the cost also depends on the unit, which is why the constructor links the two.
   */
  protected readonly form = new FormGroup({
    unit: textControl(),
    area: textControl(Validators.required, aboveZeroValidator),
    cost: textControl(
      Validators.required,
      aboveZeroValidator,
      createErrorTextValidator((cost) => this.getConstructionCostError(Number(cost))),
    ),
    compoundWall: textControl(),
    landscape: textControl(),
    age: textControl(Validators.required),
    exactAge: textControl(
      Validators.required,
      createValidator(
        (age) => Number(age) > 30,
        'Enter more than 30 years, or choose a lower age group',
      ),
    ),
    years: textControl(Validators.required),
    hasLoan: textControl(Validators.required),
    lossOfRent: createCoverForm('the number of months'),
    otherHome: createCoverForm('the number of months'),
  });
  /**
   * Disabled controls are left out of this value, so `exactAge` and `hasLoan` can be undefined
   * here. The computed signals below read it in order to follow the seller's typing.
   */
  protected readonly formEntries = createFormSignal(this.form, ({ value }) => value);

  /**
   * Templates can reach only members of the class, so imported constants and functions are exposed
   * as fields from here on.
   */
  protected readonly coverHints = COVERS;
  protected readonly areaUnits = [SQUARE_FEET, SQUARE_METRES];
  protected readonly squareFeetUnit = SQUARE_FEET;
  protected readonly buildingAgeGroups = AGE_GROUPS;
  protected readonly oldestBuildingAgeGroup = OLDEST_AGE_GROUP;
  protected readonly termOptions = TERM_OPTIONS;
  protected readonly coversByTermHint = COVERS_BY_TERM_HINT;
  protected readonly getMaxBuildingAge = getMaxBuildingAge;
  protected readonly getPriceButtonLabel = getPriceButtonLabel;
  /**
   * Shows the product's cost limits in the chosen unit. Switching the unit changes the hint, while
   * the limits themselves stay the same.
   */
  protected readonly constructionCostHint = computed(() => {
    const costLimits = this.formSettings().getCostLimits(this.currentSale().value());
    return convertCostLimitsToUnit(this.formEntries().unit ?? SQUARE_FEET, costLimits)
      .map(formatRupees)
      .join(' to ');
  });
  /**
   * The maximum is worked out from the record together with the seller's `auth`, so it can differ
   * between sellers. "Up to" is written only if there is a maximum.
   */
  protected readonly buildingSumHint = computed(() => {
    const maxSum = getMaxBuildingSum(
      withSellerAuth(this.sellerService, this.currentSale().value()),
    );
    return joinTexts([SUMS.building, maxSum && `Up to ${formatRupeesShort(maxSum)}`], '\n');
  });
  /**
   * When contents are insured as well, this form is one step of two: the button reads "Continue"
   * and no price is requested here.
   */
  protected readonly includesContents = computed(
    () => this.currentSale().value().homeProduct.typeOfPolicy === 'Both',
  );
  /**
   * The limit is the whole term in months: a term of 3 years gives "Up to 36".
   */
  protected readonly rentMonthsHint = computed(
    () => `Up to ${12 * Number(this.formEntries().years)}`,
  );
  /**
   * The sum for the building alone, without the wall and the landscape. An empty area or cost
   * counts as 0, because `Number('')` is 0.
   */
  private readonly buildingSum = computed(() => {
    const { unit = SQUARE_FEET, area, cost } = this.formEntries();
    return calculateBuildingCostFields(unit, Number(area), Number(cost)).buildingSI;
  });
  /**
   * The range depends on the sum for the building, so the hint stays empty until there is one. It
   * also stays empty for products that set no range, even though the compound wall is still asked
   * for.
   */
  protected readonly wallAndLandscapeHint = computed(() => {
    const limits =
      this.buildingSum() && this.formSettings().getWallAndLandscapeRange?.(this.buildingSum());
    return limits ? limits.map(formatRupees).join(' to ') : '';
  });
  /**
   * The bar shows this while there is no current price. A building of 5000000 with a wall of
   * 100000 and a landscape of 50000 is shown as 5150000 in short form. Until the building has a
   * sum of its own, the insured parts are named instead, even if a wall has been entered.
   */
  protected readonly sumOrInsuredPartsText = computed(() => {
    const { compoundWall, landscape } = this.formEntries();
    const totalSumInsured = this.buildingSum() + Number(compoundWall) + Number(landscape);
    return this.buildingSum()
      ? `Building ${formatRupeesShort(totalSumInsured)}`
      : getInsuredPartsText(this.currentSale().value().homeProduct.typeOfPolicy);
  });

  constructor() {
    const { cost, unit } = this.form.controls;
    // The same cost can be within the limits in one unit and outside them in the other. Angular
    // revalidates only the control that changed and its parents, so without this line the cost
    // would keep the result for the old unit. `takeUntilDestroyed` without an argument must be
    // called in an injection context, such as this constructor.
    unit.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => cost.updateValueAndValidity());
    // Only the oldest age group asks for an exact age. The link is made before `ngOnInit` fills
    // the form, so that a restored age group takes effect too.
    enableOrClearDetailsByAnswer(
      this.form.controls.age,
      this.form.controls.exactAge,
      OLDEST_AGE_GROUP,
    );
  }

  ngOnInit(): void {
    const currentSale = this.currentSale();
    const buildingEntries = getBuildingEntries(
      currentSale.value(),
      this.formSettings().allowsSquareMetres,
    );
    // `setValue` needs a value for each control, and the entries read from the record have none
    // for `hasLoan`. It starts empty instead of showing a saved answer, though a draft can replace
    // it.
    const initialEntries = { ...buildingEntries, hasLoan: '' };
    this.form.setValue(currentSale.restoreAndTrackDraft(initialEntries, this.form));
    // The price screen asks about a loan. If the quote has passed that screen without an answer, this form asks,
    // because a missing answer would be saved as a "No".
    const asksAboutLoan =
      hasFinishedPriceScreen(currentSale.value()) &&
      this.formSettings().lacksLoanAnswer(currentSale.value());
    // Disabling hides the loan section, whose template tests `enabled`, and keeps the unanswered
    // required question from making the form invalid.
    if (!asksAboutLoan) this.form.controls.hasLoan.disable();
  }

  /**
   * Converts the typed cost before comparing it, so that both units are held to the same limits.
   * The area is passed as 0 because only the cost per unit is used here, and `||` falls back to
   * square feet while the unit is still ''.
   */
  private getConstructionCostError(cost: number): string {
    const { unit } = this.form.getRawValue();
    const { costOfConstruction } = calculateBuildingCostFields(unit || SQUARE_FEET, 0, cost);
    return getBuildingCostError(
      costOfConstruction,
      this.formSettings().getCostLimits(this.currentSale().value()),
    );
  }

  protected submitBuildingForm(): void {
    const { applyLoanAnswer, getPricingErrors, getQuoteForBuilding } = this.formSettings();
    const { root } = this.currentSale().product;
    // This and `hasChanges` are read before submitting, so the callbacks below all work with the
    // state at the moment of the click.
    const includesContents = this.includesContents();
    const hasChanges = this.currentSale().hasFormChanges();
    this.currentSale().submit(
      {
        busyText: includesContents ? undefined : 'Getting the price',
        // The loan answer is split off because the building rules don't handle it. Without an
        // answer, `applyLoanAnswer` isn't called, so this form doesn't overwrite what the record
        // says about a loan.
        applyEntries: (record, entries) => {
          const { hasLoan, ...buildingEntries } = entries as BuildingEntries & { hasLoan: string };
          applyBuildingEntries(record, buildingEntries);
          if (hasLoan) applyLoanAnswer(record, hasLoan);
        },
        formCovers: getRentCoverTexts,
        prepareAndValidate: getPricingErrors,
        // With contents insured, there is nothing to send yet, because the price also depends on
        // the next form. Returning undefined stands for "no request".
        send: (record) => (includesContents ? undefined : getQuoteForBuilding(record)),
        // Without a new premium, an old one is kept only if nothing was changed. If the area goes
        // from 1000 to 1200 and contents come next, the saved premium no longer fits and is
        // cleared; if the seller just continues, it stays.
        applyReply: (record, premium) => {
          if (premium) applyPrice(record, premium);
          else if (hasChanges) record.homeProduct.premium = undefined;
        },
        // The target matches the choice in `send`: the plan screen follows a price request, and
        // the contents form follows when none was made.
        next: () => `${root}/${includesContents ? 'contentsGetQuote' : 'selectPlan'}`,
      },
      this.form,
    );
  }
}
