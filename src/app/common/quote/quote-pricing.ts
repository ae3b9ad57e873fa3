import { computed, effect, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { formatRupees } from '../fields/money';
import { revalidateUncheckedFields } from '../fields/repeat-checks';
import { runAfterBusyOverlay } from '../look/after-busy';
import { isPlanLocked } from '../product/locked';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { CoverPrices } from './cover-prices';
import { Cover, PricedChoice, Term } from './priced-choice';
import { markMissingFields, RequiredField } from './required-fields';
import { QuoteSharing, SharingSettings } from './sharing';

export interface PricingSettings<R extends QuoteFlags, P> {
  /** Requests the price after each change, and again before the quote is continued or shared. */
  priceStep: Step<R, P>;
  /**
   * Requests the price after a change, if that needs another request than the one of `priceStep`. The request of
   * `priceStep` is then sent only before the quote is continued or shared.
   */
  lookUpPrice?(record: R): Observable<Outcome<P>>;
  /** What has to be chosen before there can be a price: "Choose the sum insured" */
  missingChoice?(record: R): string;
  /** Why the policy can't be sold at the current price. */
  saleProblem?(record: R): string;
  /** For screens that show the prices of all terms. */
  term?: PricedChoice<R, Term>;
  /** Other fields on the screen. `priceStep.applyEntries` writes them into the record. */
  form?: FormGroup;
  /** Set if the quote can be shared only with a complete form. By default, only a link requires that. */
  sharesOnlyCompleted?: boolean;
  sharing?: SharingSettings<R, P>;
  /** Fields that are required to continue. To share the quote, they are required only with `sharesOnlyCompleted`. */
  requiredToContinue?: readonly RequiredField[];
  next: string | (() => string);
}

const NO_PRICE_YET: Outcome<never> = { ok: false, messages: [] };

/**
 * Manages the price on a screen where the user can change it. Each change requests a new price, and the quote can be
 * continued or shared only at a current price. Create this in a field initializer.
 */
export class QuotePricing<R extends QuoteFlags, P = unknown> {
  private readonly messageService = inject(MessageService);
  private readonly coverPrices = new CoverPrices();
  private readonly sharing?: QuoteSharing<R, P>;
  readonly canShareQuote: boolean;

  readonly hasLockedPlan = computed(() => isPlanLocked(this.record));
  readonly missingChoice = computed(
    () => this.pricingSettings.missingChoice?.(this.record.value()) ?? '',
  );
  readonly saleProblem = computed(() => {
    if (!this.record.isPriceCurrent()) return '';
    return this.pricingSettings.saleProblem?.(this.record.value()) ?? '';
  });
  readonly termOptions = computed(
    () => this.pricingSettings.term?.options(this.record.value()) ?? [],
  );
  readonly selectedTermYears = computed(
    () => this.pricingSettings.term?.selection(this.record.value()) ?? '',
  );

  constructor(
    readonly record: OpenRecord<R>,
    private readonly pricingSettings: PricingSettings<NoInfer<R>, P>,
  ) {
    const { priceStep, sharing } = pricingSettings;
    // Sellers without this flag can share only a link.
    const document = inject(SellerService).flags().isothervisible ? sharing?.document : undefined;
    const link = sharing?.link && {
      ...sharing.link,
      prepare: (quote: R) => [
        ...this.showFormProblems(),
        ...(sharing.link!.prepare?.(quote) ?? []),
      ],
    };
    this.canShareQuote = !!document || !!link;
    if (sharing) this.sharing = new QuoteSharing(record, priceStep, { ...sharing, document, link });
    this.persistCoverPrices();
  }

  /**
   * Shows the form's errors on the page. If there are any, returns an empty text: it shows nothing more, but stops the
   * link from being sent.
   */
  private showFormProblems(): readonly string[] {
    const { form } = this.pricingSettings;
    if (!form?.invalid) return [];
    this.messageService.showFormErrors(form);
    return [''];
  }

  /**
   * Notes the covers' prices, and shows them again when the user returns to this screen, because no reply contains
   * them.
   */
  private persistCoverPrices(): void {
    const { coverPrices, record } = this;
    const notedPrices = record.notes.coverPrices;
    if (notedPrices && notedPrices.premium === record.premium())
      coverPrices.pricesByCover.set(notedPrices.known);
    effect(() => {
      if (!record.isPriceCurrent()) return;
      record.updateNotes({
        coverPrices: { premium: record.premium(), known: coverPrices.pricesByCover() },
      });
    });
  }

  /** Call this for a choice that changes the covers' prices: the plan, its sum insured, or the amount of a cover. */
  chooseOption<O>(choice: PricedChoice<R, O>, option: string): void {
    this.coverPrices.clearPrices();
    this.changeAndReprice((record) => choice.choose(record, option));
  }

  /**
   * Call this for changes that have no method of their own. Requests the new price, and shows the texts that `edit`
   * returns.
   */
  changeAndReprice(edit: (record: R) => readonly string[] | void): void {
    if (!this.pricingSettings.term) this.coverPrices.clearPrices(); // the change may affect the covers' prices
    this.coverPrices.markNonCoverChange();
    let notes: readonly string[] = [];
    this.record.change((record) => {
      notes = edit(record) || [];
    });
    this.updatePrice();
    this.messageService.show(...notes);
  }

  switchCover(cover: Cover<R>, isOn: boolean): void {
    this.coverPrices.trackCoverSwitch(cover.name, isOn);
    this.record.change((record) => cover.setOn(record, isOn));
    this.updatePrice();
  }

  /** Call this for a change that needs no price request, because its price is known. */
  changeWithoutRepricing(edit: (record: R) => void): void {
    this.record.change(edit);
    if (this.record.isPriceCurrent()) this.record.store();
  }

  chooseTerm(years: string): void {
    const applyTerm = (record: R) => this.pricingSettings.term?.choose(record, years);
    const chosenTerm = this.termOptions().find((term) => term.years === years);
    if (chosenTerm?.price && !chosenTerm.isPricedOnRequest) {
      this.changeWithoutRepricing(applyTerm);
    } else this.changeAndReprice(applyTerm);
  }

  /** "+ ₹1,357", for the chosen term. Empty while the price isn't known. */
  formatCoverPrice(cover: Cover<R>): string {
    const termIndex = this.pricingSettings.term
      ? this.termOptions().findIndex(({ years }) => years === this.selectedTermYears())
      : 0;
    const ownPrice = cover.price?.(this.record.value());
    const price = Math.round(
      ownPrice ?? this.coverPrices.pricesByCover()[cover.name]?.[termIndex] ?? 0,
    );
    return price ? `${price > 0 ? '+' : '−'} ${formatRupees(Math.abs(price))}` : '';
  }

  updatePrice(): void {
    const { missingChoice, priceStep, term } = this.pricingSettings;
    const requestPrice = this.pricingSettings.lookUpPrice ?? priceStep.send;
    const { premium } = this.record.product;
    const pricesOf = (record: R) =>
      term
        ? term.options(record).map((termOption) => termOption.price ?? NaN)
        : [premium(record) || NaN];
    const previousPrices = pricesOf(this.record.value()); // read now, because the request may merge in a saved quote, which has fewer prices
    this.record.reprice({
      ...priceStep,
      send: (record) => (missingChoice?.(record) ? of(NO_PRICE_YET) : requestPrice(record)),
      applyReply: (record, reply) => {
        priceStep.applyReply?.(record, reply);
        this.coverPrices.deduceCoverPrice(previousPrices, pricesOf(record));
      },
    });
  }

  continueSale(): void {
    const { next, requiredToContinue } = this.pricingSettings;
    this.submitQuote(typeof next === 'string' ? () => next : next, requiredToContinue);
  }

  shareQuote(): void {
    const { form, sharesOnlyCompleted, requiredToContinue } = this.pricingSettings;
    if (form) revalidateUncheckedFields(form);
    if (sharesOnlyCompleted || !form?.invalid) {
      const openSheet = () => runAfterBusyOverlay(() => this.sharing?.openShareSheet());
      return this.submitQuote(openSheet, sharesOnlyCompleted ? requiredToContinue : []);
    }
    this.messageService.clear();
    this.sharing?.openShareSheet();
  }

  private submitQuote(
    next: () => string | void,
    requiredFields: readonly RequiredField[] = [],
  ): void {
    const { form, priceStep } = this.pricingSettings;
    const prepare = (record: R) => {
      markMissingFields(requiredFields);
      return priceStep.prepare?.(record) ?? [];
    };
    this.record.submit({ ...priceStep, prepare, busyText: 'Saving the quote', next }, form);
  }
}
