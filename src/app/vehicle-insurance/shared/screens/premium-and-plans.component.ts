/*
 * Lets the seller adjust the insured value, discount, limits, accessories and covers of a motor
 * quote and keeps the price in step with them. `priceForm` holds this screen's entries, and
 * `quoteEditor` connects them with the current sale and is shared with the covers component. A
 * change of the form leads to `repriceChangedEntries` after a short pause, whereas continuing runs
 * `priceStep`; both paths end in `requestPrice`, which decides whether the request may change the
 * stored quote. The constructor restores the entries before it listens for changes, so that
 * restoring them doesn't count as an edit.
 */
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
import * as INSURER_TEXTS from '../../../../environments/insurer/vehicles';
import { acceptedOutcome } from '../../../common/backend/outcome';
import { setEnabled } from '../../../common/fields/set-enabled';
import { formatRupees, listAmountsBetween } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createErrorTextValidator } from '../../../common/fields/problem-validator';
import { createValidator } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { isEqualIgnoringEmpty } from '../../../common/saved-quote/merge';
import { CurrentSale } from '../../../common/record/current-sale';
import {
  AccessoriesComponent,
  AccessoriesForm,
  createAccessoryForm,
} from '../accessories.component';
import { getOwnerCoverErrorText, getMissingInvoicePlanErrorText } from '../covers';
import { MotorCoversComponent } from '../covers.component';
import {
  wasProposalCompleted,
  markUnchangedProposalAsSaved,
  toPriceLookupRecord,
  loadValuation,
  applyMissingValueAndDiscount,
} from '../first-price';
import { createLookUpValidator, revalidateFields } from '../look-up-validator';
import { MotorRecord } from '../motor.model';
import {
  canChooseInsuredValue,
  findDiscountProblem,
  isCoverTypeFixed,
  applyPrice,
  findInsuredValueProblem,
} from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import {
  applyPriceEntries,
  formatTermAndInsuredValue,
  PriceEntries,
  toPriceEntries,
} from '../price.rules';

/** Price requests take longer than other requests. */
const PRICE_TIMEOUT_MS = 90_000;

/**
 * The sum 0 is a real choice with the value '0'; only its label differs, because 0 is falsy in the
 * condition.
 */
const DEDUCTIBLES = [0, 500, 750, 1000, 1500, 3000].map((sum) => ({
  value: String(sum),
  label: sum ? formatRupees(sum) : 'Nothing',
}));

/** Limits for damage to other people's property. ₹6,000 is the legal minimum and lowers the price. */
const PROPERTY_DAMAGE_LIMITS = [
  { value: '', label: 'The usual limit' },
  { value: '6000', label: formatRupees(6000) },
];

/**
 * The text for a quote without an ID matches `requestPrice`, which hands out a new ID only when
 * the seller continues.
 */
function createIntroText(record: MotorRecord): string {
  const quoteText = record.quoteId
    ? `Quote ${record.quoteId}`
    : 'The quote will be saved when you continue';
  return isCoverTypeFixed(record)
    ? `${quoteText}. For another kind of cover, start a new sale`
    : `${quoteText}. For another kind of cover, go back first`;
}

/**
 * The slider and the text field share the control `value`, so each follows the other. Without
 * limits for the insured value the slider disappears, but the text field remains usable.
 */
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
    @let fields = priceForm.controls;
    <ui-price-page
      title="Choose the covers"
      [intro]="introText"
      [priceNote]="formatTermAndInsuredValue(currentSale.value())"
      [quoteEditor]="quoteEditor"
    >
      @if (canChooseInsuredValue) {
        <ui-section heading="Value" [hint]="insurerFieldTexts.VALUE">
          @if (insuredValueOptions().length) {
            <ui-sum-slider
              label="Value"
              [sums]="insuredValueOptions()"
              [control]="fields.value"
              [formatAmount]="formatRupees"
            />
          }
          <div class="fields">
            <ui-text
              label="Value in rupees"
              format="amount"
              [hint]="insuredValueHint()"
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
              [label]="insurerFieldTexts.OWN_SHARE"
              [options]="deductibleOptions"
              [control]="fields.deductible"
            />
          }
          @if (coversLiability) {
            <ui-select
              label="Damage to others' property, up to"
              [options]="propertyDamageLimitOptions"
              [control]="fields.limit"
            />
          }
        </div>
      </ui-section>
      <app-motor-covers [quoteEditor]="quoteEditor">
        @if (coversDamage) {
          <app-accessories
            coverName="Electrical accessories"
            [coverHint]="insurerFieldTexts.ACCESSORIES.electrical"
            [form]="fields.electrical"
          />
          <app-accessories
            coverName="Other accessories"
            [coverHint]="insurerFieldTexts.ACCESSORIES.others"
            [form]="fields.others"
          />
        }
      </app-motor-covers>
    </ui-price-page>
  `,
})
export default class PremiumAndPlansComponent {
  private readonly motorService = inject(MotorService);
  private readonly motorEdition = inject(MOTOR_EDITION);

  protected readonly insurerFieldTexts = INSURER_TEXTS;
  protected readonly formatRupees = formatRupees;
  protected readonly formatTermAndInsuredValue = formatTermAndInsuredValue;
  protected readonly deductibleOptions = DEDUCTIBLES;
  protected readonly propertyDamageLimitOptions = PROPERTY_DAMAGE_LIMITS;
  protected readonly currentSale = new CurrentSale(this.motorEdition.product);
  protected readonly introText = createIntroText(this.currentSale.value());
  /**
   * Read once, as this screen offers no way to change the kind of cover. 'LiabilityOnly' excludes
   * damage and 'StandAlone' excludes liability; any other cover includes both.
   */
  private readonly coverType = this.currentSale.value().vehicleDetails.typeOfCover;
  protected readonly coversDamage = this.coverType !== 'LiabilityOnly';
  protected readonly coversLiability = this.coverType !== 'StandAlone';

  protected readonly canChooseInsuredValue = canChooseInsuredValue(this.currentSale.value());
  /** The insured values on the slider. Empty if the saved quote lacks their minimum or maximum. */
  protected readonly insuredValueOptions = computed(() => {
    const { price, vehicleDetails } = this.currentSale.value();
    const { MAXIMUM_IDV: max = 0, MINIMUM_IDV: min = 0 } = price;
    // Also covers equal or reversed limits, which leave no range to slide over.
    if (!min || max <= min) return [];
    // The step is based on the quote's insured value, then on the value in the price, and finally
    // on the middle of the range.
    const { idv = price.IDV ?? (min + max) / 2 } = vehicleDetails;
    // The step is 5 % of the insured value: 20,000 for a value of 400,000. The lower bound of 1
    // keeps very small values from rounding to a step of 0.
    return listAmountsBetween(min, max, Math.max(Math.round(idv * 0.05), 1));
  });
  protected readonly insuredValueHint = computed(() => {
    // Uses the ends of the slider's list, so the hint is empty whenever there is no slider.
    const [min, max] = [this.insuredValueOptions()[0], this.insuredValueOptions().at(-1)];
    return min && max ? `From ${formatRupees(min)} to ${formatRupees(max)}` : '';
  });
  /** The insurer's own discount. Requests contain the difference between the entered discount and this one. */
  private readonly technicalDiscount = computed(
    () => this.currentSale.value().price.TECHNICAL_DISCOUNT,
  );
  protected readonly discountHint = computed(() => {
    const { FINAL_DISCOUNT: finalDiscount } = this.currentSale.value().price;
    const technicalDiscount = this.technicalDiscount();
    if (finalDiscount === undefined || technicalDiscount === undefined) return '';
    // The price contains a fraction, which is shown as a percentage with up to two decimals:
    // -0.12346 becomes -1235 after rounding and then -12.35. If the technical discount is
    // negative, the sentence already says "discount", so the minus sign is dropped.
    const percent = Math.round(finalDiscount * 10000) / 100;
    return technicalDiscount < 0
      ? `The insurer now gives a discount of ${Math.abs(percent)} %, in addition to any no-claim bonus`
      : `Now ${percent}`;
  });

  /**
   * The accessory arrays start empty, and the constructor adds one group per accessory. The
   * discount accepts texts such as '-20' or '+5.5', but not '5.'. As long as the technical
   * discount is unknown, the entered discount is checked against 0 and has to be validated again
   * later.
   */
  protected readonly priceForm = new FormGroup({
    value: textControl(
      createErrorTextValidator((value) => {
        // The rule needs a whole record, so the entered value is tried out on a copy. Validation
        // mustn't change the current sale.
        const record = structuredClone(this.currentSale.value());
        record.vehicleDetails.modifiedIdv = Number(value);
        return findInsuredValueProblem(record);
      }),
    ),
    discount: textControl(
      createValidator(
        (percent) => /^[-+]?\d+(\.\d+)?$/.test(percent),
        'Enter a number, for example -20',
      ),
      createErrorTextValidator((percent) =>
        findDiscountProblem(Number(percent), this.technicalDiscount() ?? 0),
      ),
    ),
    deductible: textControl(),
    limit: textControl(),
    electrical: new FormArray([]) as unknown as AccessoriesForm,
    others: new FormArray([]) as unknown as AccessoriesForm,
  });

  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      applyEntries: (record, entries: PriceEntries) => {
        // Compares before `applyPriceEntries` overwrites the record. Thanks to `||=`, a change
        // found in one attempt isn't forgotten in the next, when the record may already contain
        // the entries.
        this.hasUnsavedChanges ||=
          !!this.currentSale.localState.isUnsaved ||
          !isEqualIgnoringEmpty(toPriceEntries(record), entries);
        applyPriceEntries(record, entries);
      },
      // If the record has no ID yet, uses the one that came with its latest price. `requestPrice`
      // leaves that ID out of its result while the seller is still editing.
      send: (record) =>
        this.requestPrice(record, record.quoteId || record.price.QUOTE_ID || '', {
          isContinuingToNextPage: true,
        }),
      // The price of a completed proposal is only looked up, because `requestPrice` reports it as
      // not saved.
      isLookupOnly: ({ isSaved }) => !isSaved,
      applyReply: (record, { isFinal, price, quoteId }) => {
        applyPrice(record, price);
        record.quoteId = quoteId;
        record.isFinal = isFinal;
      },
    },
    // Passes only the record's own ID, so a quote without one stays without one while the seller
    // tries out entries.
    lookUpPrice: (record) =>
      this.requestPrice(record, record.quoteId, { isContinuingToNextPage: false }),
    // Returns the first problem found, or '' if there is none. The edition's own check is
    // optional.
    getMissingChoiceMessage: (record) =>
      findInsuredValueProblem(record) ||
      getMissingInvoicePlanErrorText(record) ||
      getOwnerCoverErrorText(record) ||
      (this.motorEdition.getPriceErrorText?.(record) ?? ''),
    form: this.priceForm,
    next: () => {
      markUnchangedProposalAsSaved(this.currentSale, this.hasUnsavedChanges);
      return `${this.motorEdition.product.root}/vehicle-details`;
    },
  });
  private hasUnsavedChanges = false;

  constructor() {
    const entries = this.currentSale.restoreAndTrackDraft(
      toPriceEntries(this.currentSale.value()),
      this.priceForm,
    );
    const { electrical, others } = this.priceForm.controls;
    // `patchValue` fills only the groups that exist in an array, so each accessory needs its group
    // before the call below.
    entries.electrical.forEach((accessory) => electrical.push(createAccessoryForm(accessory)));
    entries.others.forEach((one) => others.push(createAccessoryForm(one)));
    const { discount } = this.priceForm.controls;
    // Added before the entries are filled in, so that a restored discount passes through this
    // check as well.
    discount.addAsyncValidators(this.createValidatorLoadingTechnicalDiscount());
    // Disables fields that are hidden without damage cover, so that they can't make the form invalid.
    for (const field of [discount, electrical, others]) setEnabled(field, this.coversDamage);
    this.priceForm.patchValue(entries); // `patchValue`, because accessories from another channel may lack a field
    // When the technical discount becomes known, a discount that was provisionally checked against
    // 0 is validated again. The `untracked` calls limit the effect to the technical discount;
    // otherwise the signals read by the validators would make it run after other changes of the
    // record, too.
    effect(() => {
      const hasDiscount = this.technicalDiscount() !== undefined;
      const { finalDiscount } = untracked(this.currentSale.value);
      if (hasDiscount && discount.value !== finalDiscount)
        untracked(() => revalidateFields(discount));
    });
    // If the chosen insured value is outside the insurer's limits, the current price is for another value, so a new
    // price is requested.
    const isOutOfBounds = !!findInsuredValueProblem(this.currentSale.value());
    // Angular normally marks a field as touched only when the user leaves it, but this problem
    // exists before the seller has visited the field.
    if (isOutOfBounds) this.priceForm.controls.value.markAsTouched();
    if (isOutOfBounds || !this.currentSale.premium()) this.quoteEditor.updatePrice(); // saved quotes may lack a price
    // Waits until the entries have been stable for 400 ms, so typing 450000 quickly leads to one
    // check instead of six.
    this.priceForm.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.repriceChangedEntries());
  }

  /**
   * Creates a validator that loads the insurer's own discount if it is missing, because the entered discount is checked
   * against it.
   */
  private createValidatorLoadingTechnicalDiscount() {
    // The first function returns true only if the technical discount is missing and the entered
    // discount differs from the saved one; otherwise it returns undefined, because there is
    // nothing to look up. Storing the reply in the record updates `technicalDiscount`, which makes
    // the constructor's effect validate the entered discount again. The reply is required, since
    // the discount can't be judged without it.
    const { currentSale } = this;
    return createLookUpValidator(
      (discount) =>
        (this.technicalDiscount() === undefined &&
          discount !== currentSale.value().finalDiscount) ||
        undefined,
      () =>
        loadValuation(currentSale.value(), (request) =>
          this.motorService.calculatePremium(request),
        ),
      (price) =>
        price && currentSale.editRecord((copy) => applyMissingValueAndDiscount(copy, price)),
      { isReplyRequired: () => true, timeout: PRICE_TIMEOUT_MS },
    );
  }

  /**
   * Requests a price. A new quote gets its ID only when the seller continues to the next page. A completed proposal
   * stays unchanged at the back end, because the customer may have agreed to it.
   */
  private requestPrice(
    record: MotorRecord,
    quoteId: string,
    { isContinuingToNextPage }: { isContinuingToNextPage: boolean },
  ) {
    const savesQuote = !wasProposalCompleted(record);
    // Continuing makes the price final. While the seller is still editing, an open quote isn't
    // final, but a completed proposal keeps the state it had.
    const isFinal = isContinuingToNextPage || (!savesQuote && record.isFinal);
    // Either branch sends a separate object, so the ID passed in doesn't end up in the record
    // before the reply has been accepted.
    return this.motorService
      .calculatePremium(savesQuote ? { ...record, quoteId } : toPriceLookupRecord(record))
      .pipe(
        map((outcome) => {
          if (!outcome.ok) return outcome;
          const price = outcome.value;
          // An existing ID wins. Without one, a reply with the ID 'Q1' yields 'Q1' when continuing
          // and '' during editing.
          const newQuoteId = quoteId || (isContinuingToNextPage && price.QUOTE_ID) || '';
          return acceptedOutcome({ isFinal, isSaved: savesQuote, price, quoteId: newQuoteId });
        }),
      );
  }

  /**
   * Requests the price again if entries have changed and the form is valid. Does nothing while the seller continues to
   * the next page, because continuing requests the price, too.
   */
  private repriceChangedEntries(): void {
    // Being busy isn't enough on its own. While the price is outdated, new entries are still
    // priced even if a request is running.
    const isContinuingToNextPage =
      this.currentSale.isPriceCurrent() && !!this.currentSale.busyText();
    if (!this.priceForm.valid || isContinuingToNextPage) return;
    const entries = this.priceForm.getRawValue() as PriceEntries;
    // The form also emits when fields are merely validated again, so the entries are applied to a
    // copy and compared with the record. Both texts stem from the same record, which keeps their
    // keys in the same order, and fields that are undefined don't count as a difference.
    const changedRecord = structuredClone(this.currentSale.value());
    applyPriceEntries(changedRecord, entries);
    if (JSON.stringify(changedRecord) === JSON.stringify(this.currentSale.value())) return;
    this.quoteEditor.changeAndReprice((record) => applyPriceEntries(record, entries));
  }
}
