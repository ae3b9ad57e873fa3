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
import { enable } from '../../../common/fields/enable';
import { rupees, sumsBetween } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { wordedRule } from '../../../common/fields/worded-rule';
import { rule } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { isSame } from '../../../common/record/merge';
import { OpenRecord } from '../../../common/record/open-record';
import { AccessoriesComponent, AccessoriesForm, accessoryForm } from '../accessories.component';
import { ownerProblem, planProblem } from '../covers';
import { MotorCoversComponent } from '../covers.component';
import { mayBeAgreed, noteMereLook, onlyAsked, ownTerms, takeTerms } from '../first-price';
import { brings, judge } from '../looked-up';
import { MotorRecord } from '../motor.model';
import {
  choosesValue,
  discountProblem,
  isCoverFixed,
  takePrice,
  valueProblem,
} from '../motor.rules';
import { MOTOR, MotorService } from '../motor.service';
import { enterPrice, pricedFor, PriceEntries, priceEntries } from '../price.rules';

/** A price may take as long as any request. */
const A_PRICE = 90_000;

const DEDUCTIBLES = [0, 500, 750, 1000, 1500, 3000].map((sum) => ({
  value: String(sum),
  label: sum ? rupees(sum) : 'Nothing',
}));

/** The least that the law asks for makes the policy cheaper. */
const PROPERTY_LIMITS = [
  { value: '', label: 'The usual limit' },
  { value: '6000', label: rupees(6000) },
];

function leadOf(record: MotorRecord): string {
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
      [lead]="lead"
      [note]="pricedFor(record.value())"
      [desk]="desk"
    >
      @if (hasValue) {
        <ui-section heading="Value" [hint]="words.VALUE">
          @if (values().length) {
            <ui-sum-slider
              label="Value"
              [sums]="values()"
              [control]="fields.value"
              [inWords]="money"
            />
          }
          <div class="fields">
            <ui-text
              label="Value in rupees"
              only="amount"
              [hint]="bounds()"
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
      <app-motor-covers [desk]="desk">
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
  private readonly edition = inject(MOTOR);

  protected readonly words = INSURER;
  protected readonly money = rupees;
  protected readonly pricedFor = pricedFor;
  protected readonly deductibles = DEDUCTIBLES;
  protected readonly limits = PROPERTY_LIMITS;
  protected readonly record = new OpenRecord(this.edition.product);
  protected readonly lead = leadOf(this.record.value());
  private readonly cover = this.record.value().vehicleDetails.typeOfCover;
  protected readonly coversDamage = this.cover !== 'LiabilityOnly';
  protected readonly coversLiability = this.cover !== 'StandAlone';

  protected readonly hasValue = choosesValue(this.record.value());
  /** Not every saved quote tells the bounds. */
  protected readonly values = computed(() => {
    const { price, vehicleDetails } = this.record.value();
    const { MAXIMUM_IDV: most = 0, MINIMUM_IDV: least = 0 } = price;
    if (!least || most <= least) return [];
    const { idv = price.IDV ?? (least + most) / 2 } = vehicleDetails;
    return sumsBetween(least, most, Math.max(Math.round(idv * 0.05), 1));
  });
  protected readonly bounds = computed(() => {
    const [least, most] = [this.values()[0], this.values().at(-1)];
    return least && most ? `From ${rupees(least)} to ${rupees(most)}` : '';
  });
  /** The insurer's own discount. What is typed means nothing without it. */
  private readonly technical = computed(() => this.record.value().price.TECHNICAL_DISCOUNT);
  protected readonly discountHint = computed(() => {
    const { FINAL_DISCOUNT: final } = this.record.value().price;
    const technical = this.technical();
    if (final === undefined || technical === undefined) return '';
    const percent = Math.round(final * 10000) / 100;
    return technical < 0
      ? `The insurer now gives a discount of ${Math.abs(percent)} %, in addition to any no-claim bonus`
      : `Now ${percent}`;
  });

  protected readonly form = new FormGroup({
    value: textControl(
      wordedRule((value) => {
        const record = structuredClone(this.record.value());
        record.vehicleDetails.modifiedIdv = Number(value);
        return valueProblem(record);
      }),
    ),
    discount: textControl(
      rule((percent) => /^[-+]?\d+(\.\d+)?$/.test(percent), 'Enter a number, for example -20'),
      wordedRule((percent) => discountProblem(Number(percent), this.technical() ?? 0)),
    ),
    deductible: textControl(),
    limit: textControl(),
    electrical: new FormArray([]) as unknown as AccessoriesForm,
    others: new FormArray([]) as unknown as AccessoriesForm,
  });

  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: (record, entries: PriceEntries) => {
        this.hasEntries ||= !!this.record.notes.isUnsaved || !isSame(priceEntries(record), entries);
        enterPrice(record, entries);
      },
      send: (record) =>
        this.price(record, record.quoteId || record.price.QUOTE_ID || '', { goesOn: true }),
      onlyAsks: ({ isSaved }) => !isSaved,
      accept: (record, { isFinal, price, quoteId }) => {
        takePrice(record, price);
        record.quoteId = quoteId;
        record.isFinal = isFinal;
      },
    },
    lookUp: (record) => this.price(record, record.quoteId, { goesOn: false }),
    missing: (record) =>
      valueProblem(record) ||
      planProblem(record) ||
      ownerProblem(record) ||
      (this.edition.problem?.(record) ?? ''),
    form: this.form,
    next: () => {
      noteMereLook(this.record, this.hasEntries);
      return `${this.edition.product.root}/vehicle-details`;
    },
  });
  private hasEntries = false;

  constructor() {
    const entries = this.record.draft(priceEntries(this.record.value()), this.form);
    const { electrical, others } = this.form.controls;
    entries.electrical.forEach((one) => electrical.push(accessoryForm(one)));
    entries.others.forEach((one) => others.push(accessoryForm(one)));
    const { discount } = this.form.controls;
    discount.addAsyncValidators(this.bringsTechnical());
    // What nobody sees must not hold the quote up.
    for (const one of [discount, electrical, others]) enable(one, this.coversDamage);
    this.form.patchValue(entries); // another channel may have left an accessory empty
    effect(() => {
      const isTold = this.technical() !== undefined;
      const { finalDiscount } = untracked(this.record.value);
      if (isTold && discount.value !== finalDiscount) untracked(() => judge(discount));
    });
    // The vehicle was valued anew, and the price is not for the value that stands here.
    const isOff = !!valueProblem(this.record.value());
    if (isOff) this.form.controls.value.markAsTouched();
    if (isOff || !this.record.premium()) this.desk.reprice(); // not every saved quote has one
    this.form.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.priceTyped());
  }

  /** Another discount can't be worked out without it. */
  private bringsTechnical() {
    const { record } = this;
    return brings(
      (discount) =>
        (this.technical() === undefined && discount !== record.value().finalDiscount) || undefined,
      () => ownTerms(record.value(), (one) => this.motor.calculatePremium(one)),
      (found) => found && record.change((copy) => takeTerms(copy, found)),
      { isNeeded: () => true, most: A_PRICE },
    );
  }

  /** A quote is kept under its number only once it goes on, and is left alone once the customer may have agreed. */
  private price(record: MotorRecord, quoteId: string, { goesOn }: { goesOn: boolean }) {
    const isSaved = !mayBeAgreed(record);
    const isFinal = goesOn || (!isSaved && record.isFinal);
    return this.motor.calculatePremium(isSaved ? { ...record, quoteId } : onlyAsked(record)).pipe(
      map((outcome) => {
        if (!outcome.ok) return outcome;
        const price = outcome.value;
        // Not every first price has told one.
        const number = quoteId || (goesOn && price.QUOTE_ID) || '';
        return accepted({ isFinal, isSaved, price, quoteId: number });
      }),
    );
  }

  /** Each entry is priced as soon as it makes sense, unless a step is taking it along. */
  private priceTyped(): void {
    const isGoingOn = this.record.priced() && !!this.record.busy();
    if (!this.form.valid || isGoingOn) return;
    const entries = this.form.getRawValue() as PriceEntries;
    const changed = structuredClone(this.record.value());
    enterPrice(changed, entries);
    if (JSON.stringify(changed) === JSON.stringify(this.record.value())) return;
    this.desk.change((record) => enterPrice(record, entries));
  }
}
