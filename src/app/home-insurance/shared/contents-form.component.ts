import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormGroup, FormRecord, Validators } from '@angular/forms';
import { SMALL_PIECES, SUMS } from '../../../environments/insurer/homes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createFormSignal } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { IndependentProductFields } from '../../common/fields/form-for';
import { formatRupeesShort } from '../../common/fields/money';
import { revalidateFieldsNeedingRecheck, STEP_ERROR } from '../../common/fields/repeat-checks';
import { setEnabled } from '../../common/fields/set-enabled';
import { textControl } from '../../common/fields/text-control';
import { dateValidator, required } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { ADULT_AGE_LIMITS, createAgeValidator, getBirthDateRange } from '../../common/people/ages';
import { CoverComponent } from '../../common/quote/cover.component';
import { CurrentSale } from '../../common/record/current-sale';
import { joinTexts } from '../../common/summary/facts';
import { ACCIDENT_COVERS } from './accident-covers';
import {
  applyContentsEntries,
  ContentsCover,
  ContentsCoverErrors,
  ContentsEntries,
  getContentsEntries,
  MAX_PIECE_VALUE,
} from './contents.rules';
import { createCoverForm } from './cover-form';
import { getPriceButtonLabel, HomeQuoteSettings } from './home-quote-settings';
import { applyPrice } from './home-replies';
import { getInsuredPartsText, HomePolicyRecord, TERM_OPTIONS } from './home.model';
import { SumFieldComponent } from './sum-field.component';

export interface ContentsSettings<R, O = object> extends HomeQuoteSettings<R> {
  covers: readonly ContentsCover[];
  /** Returns how much the contents can be insured for, such as "Up to ₹25 lakh in total", or ''. */
  getSumLimitsText(record: R): string;
  /** Whether the form asks if each piece of jewellery or art is worth ₹1 lakh or less. */
  asksAboutPieceValues: boolean;
  /** Returns errors for single fields. `getPricingErrors` returns those for the whole form. */
  getCoverErrors?(record: R): ContentsCoverErrors;
  productFields?: ProductContentsFields<R, O>;
}

interface ProductContentsFields<R, O> extends IndependentProductFields<R, O> {
  /** Set if the form also asks for the birth dates of people with accident cover. */
  asksForBirthDates: true;
}

/** Form for the contents. It also requests the price, including that of the building if both are insured. */
@Component({
  selector: 'app-contents-form',
  imports: [
    ChoiceComponent,
    CoverComponent,
    DateComponent,
    NgTemplateOutlet,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SumFieldComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = currentSale().value();
    @let typed = formEntries();
    <ui-page title="What is in the home?" [currentSale]="currentSale()">
      <ng-content select="[first]" />
      <ui-section heading="Contents" [hint]="contentsSumHint()">
        <div>
          @for (cover of mainCovers(); track cover.kind) {
            <ng-container
              [ngTemplateOutlet]="choice"
              [ngTemplateOutletContext]="{ $implicit: cover }"
            />
          }
        </div>
        @if (asksAboutPieceValues()) {
          <ui-choice
            class="line"
            [label]="pieceValueQuestion.ask"
            [hint]="pieceValueQuestion.hint"
            [control]="form.controls.smallPieces"
          />
        }
      </ui-section>

      <ui-section heading="Extra covers">
        <div>
          @for (cover of extraCovers(); track cover.kind) {
            <ng-container
              [ngTemplateOutlet]="choice"
              [ngTemplateOutletContext]="{ $implicit: cover }"
            />
          }
          @for (person of accidentCovers; track person.name) {
            <ui-cover
              [name]="person.name"
              [coverHint]="person.getHint(quote)"
              [control]="form.controls.people.controls[$index]"
            >
              @if (asksForBirthDate($index)) {
                <ui-date
                  isBirthDate
                  [label]="birthDateLabels[$index]"
                  [hint]="adultAgeLimits.hint"
                  [max]="birthDateRange.last"
                  [control]="form.controls.birthDates.controls[$index]"
                />
              }
            </ui-cover>
          }
          <ng-content />
        </div>
      </ui-section>

      <ng-template #choice let-cover>
        @let fields = form.controls.covers.controls[cover.kind].controls;
        <ui-cover [name]="cover.name" [coverHint]="cover.note" [control]="fields.isOn">
          @if (typed.covers![cover.kind]?.isOn === 'Yes') {
            <app-sum [label]="cover.name + ': sum insured'" [control]="fields.amount" />
          }
        </ui-cover>
      </ng-template>

      @if (!quote.homeProduct.homeShield) {
        <ui-section hasSingleOptionGroup heading="For how many years?">
          <ui-choice
            hidesLabel
            label="For how many years?"
            [options]="termOptions"
            [control]="form.controls.years"
          />
        </ui-section>
      }

      @let isPriced = !currentSale().hasFormChanges() && !!currentSale().premium();
      <ui-quote-bar
        [buttonLabel]="getPriceButtonLabel(currentSale())"
        [currentSale]="isPriced ? currentSale() : undefined"
        [priceNote]="isPriced ? '' : sumOrInsuredPartsText()"
        (buttonClicked)="submitContentsForPrice()"
      />
    </ui-page>
  `,
})
export class ContentsFormComponent<R extends HomePolicyRecord, O extends object> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<ContentsSettings<R, O>>();

  protected readonly form = new FormGroup({
    covers: new FormRecord<ReturnType<typeof createCoverForm>>({}),
    smallPieces: textControl(required('Choose an answer')),
    people: new FormArray(ACCIDENT_COVERS.map(() => textControl())),
    birthDates: new FormArray(
      ACCIDENT_COVERS.map(() =>
        textControl(
          Validators.required,
          dateValidator,
          createAgeValidator(() => ADULT_AGE_LIMITS),
        ),
      ),
    ),
    years: textControl(Validators.required),
    own: new FormGroup({}),
  });
  protected readonly formEntries = createFormSignal(this.form, ({ value }) => value);

  protected readonly contentsSumHint = computed(() =>
    joinTexts(
      [SUMS.contents, this.formSettings().getSumLimitsText(this.currentSale().value())],
      '\n',
    ),
  );
  protected readonly pieceValueQuestion = SMALL_PIECES;
  protected readonly accidentCovers = ACCIDENT_COVERS;
  protected readonly birthDateLabels = ["Proposer's date of birth", "Spouse's date of birth"];
  protected readonly adultAgeLimits = ADULT_AGE_LIMITS;
  protected readonly birthDateRange = getBirthDateRange(ADULT_AGE_LIMITS, new Date());
  protected readonly mainCovers = computed(() =>
    this.formSettings().covers.filter((cover) => !cover.isExtraCover),
  );
  protected readonly extraCovers = computed(() =>
    this.formSettings().covers.filter((cover) => cover.isExtraCover),
  );
  protected readonly termOptions = TERM_OPTIONS;
  protected readonly getPriceButtonLabel = getPriceButtonLabel;
  private readonly coverKindsAndSums = computed(() =>
    Object.entries(this.formEntries().covers ?? {}).map(
      ([kind, cover]) => [kind, Number(cover?.amount)] as const,
    ),
  );
  protected readonly asksAboutPieceValues = computed(
    () =>
      this.formSettings().asksAboutPieceValues &&
      this.coverKindsAndSums().some(
        ([kind, sum]) => kind.endsWith('Valuables') && sum > MAX_PIECE_VALUE,
      ),
  );
  protected readonly sumOrInsuredPartsText = computed(() => {
    const mainCoverKinds = this.mainCovers().map(({ kind }) => String(kind));
    const total = this.coverKindsAndSums().reduce(
      (subtotal, [kind, sum]) => subtotal + (mainCoverKinds.includes(kind) ? sum || 0 : 0),
      0,
    );
    return total
      ? `Contents ${formatRupeesShort(total)}`
      : getInsuredPartsText(this.currentSale().value().homeProduct.typeOfPolicy);
  });

  constructor() {
    // Two sums that are too high together show an error at both fields, so a change to one field also rechecks the
    // other.
    this.form.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => revalidateFieldsNeedingRecheck(this.form.controls.covers));
    effect(() => setEnabled(this.form.controls.smallPieces, this.asksAboutPieceValues()));
    effect(() =>
      this.form.controls.birthDates.controls.forEach((date, index) =>
        setEnabled(date, this.asksForBirthDate(index)),
      ),
    );
  }

  protected asksForBirthDate(personIndex: number): boolean {
    return (
      !!this.formSettings().productFields?.asksForBirthDates &&
      this.formEntries().people?.[personIndex] === 'Yes'
    );
  }

  ngOnInit(): void {
    const { covers, productFields } = this.formSettings();
    for (const { kind } of covers)
      this.form.controls.covers.addControl(kind, createCoverForm('the sum insured'));
    const currentSale = this.currentSale();
    if (productFields) this.form.setControl('own', productFields.form);
    const entries = {
      ...getContentsEntries(currentSale.value(), covers),
      own: productFields?.getRecordedEntries(currentSale.value()) ?? {},
    };
    this.form.setValue(currentSale.restoreAndTrackDraft(entries, this.form));
  }

  private showSumInsuredErrors(record: R): void {
    const { controls } = this.form.controls.covers;
    for (const [kind, errorText] of Object.entries(
      this.formSettings().getCoverErrors?.(record) ?? {},
    )) {
      if (errorText) controls[kind].controls.amount.setErrors({ [STEP_ERROR]: errorText });
    }
  }

  protected submitContentsForPrice(): void {
    const { productFields, getPricingErrors, getQuoteForBuilding } = this.formSettings();
    const { extraCovers, root } = this.currentSale().product;
    this.currentSale().submit(
      {
        busyText: 'Getting the price',
        applyEntries: (record, entries) => {
          applyContentsEntries(record, entries as ContentsEntries);
          productFields?.applyEntries(record, (entries as { own: O }).own);
        },
        formCovers: extraCovers,
        prepareAndValidate: (record) => {
          this.showSumInsuredErrors(record);
          return getPricingErrors(record);
        },
        send: getQuoteForBuilding,
        applyReply: applyPrice,
        next: () => `${root}/selectPlan`,
      },
      this.form,
    );
  }
}
