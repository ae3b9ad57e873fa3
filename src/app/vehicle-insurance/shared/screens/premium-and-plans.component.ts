import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormGroup } from '@angular/forms';
import { debounceTime, map } from 'rxjs';
import * as INSURER from '../../../../environments/insurer/vehicles';
import { accepted } from '../../../common/backend/outcome';
import { setEnabled } from '../../../common/fields/set-enabled';
import { rupees, sumsBetween } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { problemValidator } from '../../../common/fields/problem-validator';
import { validator } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { isEqual } from '../../../common/saved-quote/merge';
import { OpenRecord } from '../../../common/record/open-record';
import { AccessoriesComponent, AccessoriesForm, accessoryForm } from '../accessories.component';
import { ownerCoverProblem, fullInvoicePlanProblem } from '../covers';
import { MotorCoversComponent } from '../covers.component';
import {
  mayHaveConsent,
  clearUnsavedNote,
  withoutIdentity,
  loadValuation,
  takeValuation,
} from '../first-price';
import { lookUpValidator, revalidate } from '../look-up-validator';
import { MotorRecord } from '../motor.model';
import {
  canChooseValue,
  discountProblem,
  isCoverFixed,
  takePrice,
  valueProblem,
} from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import { enterPrice, priceNote, PriceEntries, priceEntries } from '../price.rules';

/** A price may take as long as any request. */
const PRICE_TIMEOUT = 90_000;

const DEDUCTIBLES = [0, 500, 750, 1000, 1500, 3000].map((sum) => ({
  value: String(sum),
  label: sum ? rupees(sum) : 'Nothing',
}));

/** The least that the law asks for makes the policy cheaper. */
const PROPERTY_LIMITS = [
  { value: '', label: 'The usual limit' },
  { value: '6000', label: rupees(6000) },
];

function leadText(record: MotorRecord): string {
  const quote = record.quoteId
    ? `Quote ${record.quoteId}`
    : 'The quote will be saved when you continue';
  return isCoverFixed(record)
    ? `${quote}. For another kind of cover, start a new sale`
    : `${quote}. For another kind of cover, go back first`;
}

@Component({
  selector: 'app-premium-and-plans',
  imports: [
    AccessoriesComponent,
    MotorCoversComponent,
    PricePageComponent,
    SectionComponent,
    SelectComponent,
    SumSliderComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-price-page
      title="Choose the covers"
      [intro]="intro"
      [note]="priceNote(record.value())"
      [pricing]="pricing"
    >
      @if (canChooseValue) {
        <ui-section heading="Value" [hint]="words.VALUE">
          @if (valueSteps().length) {
            <ui-sum-slider
              label="Value"
              [sums]="valueSteps()"
              [control]="fields.value"
              [inWords]="money"
            />
          }
          <div class="fields">
            <ui-text
              label="Value in rupees"
              only="amount"
              [hint]="valueHint()"
              [control]="fields.value"
            />
          </div>
        </ui-section>
      }
      <ui-section [heading]="coversDamage ? 'Discount and limits' : 'Limit'">
        <div class="fields">
          @if (coversDamage) {
            <ui-text
              label="Final discount in percent (optional)"
              [hint]="discountHint()"
              [control]="fields.discount"
            />
            <ui-select
              [label]="words.OWN_SHARE"
              [options]="deductibles"
              [control]="fields.deductible"
            />
          }
          @if (coversLiability) {
            <ui-select
              label="Damage to others' property, up to"
              [options]="limits"
              [control]="fields.limit"
            />
          }
        </div>
      </ui-section>
      <app-motor-covers [pricing]="pricing">
        @if (coversDamage) {
          <app-accessories
            name="Electrical accessories"
            [note]="words.ACCESSORIES.electrical"
            [form]="fields.electrical"
          />
          <app-accessories
            name="Other accessories"
            [note]="words.ACCESSORIES.others"
            [form]="fields.others"
          />
        }
      </app-motor-covers>
    </ui-price-page>
  `,
})
export default class PremiumAndPlansComponent {
  private readonly motor = inject(MotorService);
  private readonly edition = inject(MOTOR_EDITION);

  protected readonly words = INSURER;
  protected readonly money = rupees;
  protected readonly priceNote = priceNote;
  protected readonly deductibles = DEDUCTIBLES;
  protected readonly limits = PROPERTY_LIMITS;
  protected readonly record = new OpenRecord(this.edition.product);
  protected readonly intro = leadText(this.record.value());
  private readonly coverType = this.record.value().vehicleDetails.typeOfCover;
  protected readonly coversDamage = this.coverType !== 'LiabilityOnly';
  protected readonly coversLiability = this.coverType !== 'StandAlone';

  protected readonly canChooseValue = canChooseValue(this.record.value());
  /** Not every saved quote tells the bounds. */
  protected readonly valueSteps = computed(() => {
    const { price, vehicleDetails } = this.record.value();
    const { MAXIMUM_IDV: max = 0, MINIMUM_IDV: min = 0 } = price;
    if (!min || max <= min) return [];
    const { idv = price.IDV ?? (min + max) / 2 } = vehicleDetails;
    return sumsBetween(min, max, Math.max(Math.round(idv * 0.05), 1));
  });
  protected readonly valueHint = computed(() => {
    const [min, max] = [this.valueSteps()[0], this.valueSteps().at(-1)];
    return min && max ? `From ${rupees(min)} to ${rupees(max)}` : '';
  });
  /** The insurer's own discount. What is typed means nothing without it. */
  private readonly technicalDiscount = computed(() => this.record.value().price.TECHNICAL_DISCOUNT);
  protected readonly discountHint = computed(() => {
    const { FINAL_DISCOUNT: final } = this.record.value().price;
    const technical = this.technicalDiscount();
    if (final === undefined || technical === undefined) return '';
    const percent = Math.round(final * 10000) / 100;
    return technical < 0
      ? `The insurer now gives a discount of ${Math.abs(percent)} %, in addition to any no-claim bonus`
      : `Now ${percent}`;
  });

  protected readonly form = new FormGroup({
    value: textControl(
      problemValidator((value) => {
        const record = structuredClone(this.record.value());
        record.vehicleDetails.modifiedIdv = Number(value);
        return valueProblem(record);
      }),
    ),
    discount: textControl(
      validator((percent) => /^[-+]?\d+(\.\d+)?$/.test(percent), 'Enter a number, for example -20'),
      problemValidator((percent) =>
        discountProblem(Number(percent), this.technicalDiscount() ?? 0),
      ),
    ),
    deductible: textControl(),
    limit: textControl(),
    electrical: new FormArray([]) as unknown as AccessoriesForm,
    others: new FormArray([]) as unknown as AccessoriesForm,
  });

  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the price',
      enter: (record, entries: PriceEntries) => {
        this.hasChanges ||=
          !!this.record.notes.isUnsaved || !isEqual(priceEntries(record), entries);
        enterPrice(record, entries);
      },
      send: (record) =>
        this.requestPrice(record, record.quoteId || record.price.QUOTE_ID || '', {
          isContinuing: true,
        }),
      onlyAsks: ({ isSaved }) => !isSaved,
      accept: (record, { isFinal, price, quoteId }) => {
        takePrice(record, price);
        record.quoteId = quoteId;
        record.isFinal = isFinal;
      },
    },
    lookUpPrice: (record) => this.requestPrice(record, record.quoteId, { isContinuing: false }),
    missingChoice: (record) =>
      valueProblem(record) ||
      fullInvoicePlanProblem(record) ||
      ownerCoverProblem(record) ||
      (this.edition.priceProblem?.(record) ?? ''),
    form: this.form,
    next: () => {
      clearUnsavedNote(this.record, this.hasChanges);
      return `${this.edition.product.root}/vehicle-details`;
    },
  });
  private hasChanges = false;

  constructor() {
    const entries = this.record.withDraft(priceEntries(this.record.value()), this.form);
    const { electrical, others } = this.form.controls;
    entries.electrical.forEach((one) => electrical.push(accessoryForm(one)));
    entries.others.forEach((one) => others.push(accessoryForm(one)));
    const { discount } = this.form.controls;
    discount.addAsyncValidators(this.technicalDiscountValidator());
    // What nobody sees must not hold the quote up.
    for (const one of [discount, electrical, others]) setEnabled(one, this.coversDamage);
    this.form.patchValue(entries); // another channel may have left an accessory empty
    effect(() => {
      const hasDiscount = this.technicalDiscount() !== undefined;
      const { finalDiscount } = untracked(this.record.value);
      if (hasDiscount && discount.value !== finalDiscount) untracked(() => revalidate(discount));
    });
    // The vehicle was valued anew, and the price is not for the value that stands here.
    const isOutOfBounds = !!valueProblem(this.record.value());
    if (isOutOfBounds) this.form.controls.value.markAsTouched();
    if (isOutOfBounds || !this.record.premium()) this.pricing.reprice(); // not every saved quote has one
    this.form.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.priceChanges());
  }

  /** Another discount can't be worked out without it. */
  private technicalDiscountValidator() {
    const { record } = this;
    return lookUpValidator(
      (discount) =>
        (this.technicalDiscount() === undefined && discount !== record.value().finalDiscount) ||
        undefined,
      () => loadValuation(record.value(), (one) => this.motor.calculatePremium(one)),
      (price) => price && record.change((copy) => takeValuation(copy, price)),
      { isRequired: () => true, timeout: PRICE_TIMEOUT },
    );
  }

  /** A quote is kept under its number only once it goes on, and is left alone once the customer may have agreed. */
  private requestPrice(
    record: MotorRecord,
    quoteId: string,
    { isContinuing }: { isContinuing: boolean },
  ) {
    const isSaved = !mayHaveConsent(record);
    const isFinal = isContinuing || (!isSaved && record.isFinal);
    return this.motor
      .calculatePremium(isSaved ? { ...record, quoteId } : withoutIdentity(record))
      .pipe(
        map((outcome) => {
          if (!outcome.ok) return outcome;
          const price = outcome.value;
          // Not every first price has told one.
          const number = quoteId || (isContinuing && price.QUOTE_ID) || '';
          return accepted({ isFinal, isSaved, price, quoteId: number });
        }),
      );
  }

  /** Each entry is priced as soon as it makes sense, unless a step is taking it along. */
  private priceChanges(): void {
    const isContinuing = this.record.isPriceCurrent() && !!this.record.busy();
    if (!this.form.valid || isContinuing) return;
    const entries = this.form.getRawValue() as PriceEntries;
    const changed = structuredClone(this.record.value());
    enterPrice(changed, entries);
    if (JSON.stringify(changed) === JSON.stringify(this.record.value())) return;
    this.pricing.change((record) => enterPrice(record, entries));
  }
}
