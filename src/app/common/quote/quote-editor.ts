import { computed, effect, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { formatRupees } from '../fields/money';
import { revalidateFieldsNeedingRecheck } from '../fields/repeat-checks';
import { runAfterBusyOverlay } from '../look/after-busy';
import { isPlanLocked } from '../product/locked';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { CoverPrices } from './cover-prices';
import { Cover, PricedChoice, Term } from './priced-choice';
import { RequiredField, setRequiredFieldErrors } from './required-fields';
import { QuoteSharing, SharingSettings } from './sharing';

export interface QuoteEditorSettings<R extends QuoteFlags, P> {
  /**
   * The step that requests the price. It runs after each change, and again before the user continues or shares the
   * quote.
   */
  priceStep: Step<R, P>;
  /**
   * Requests only the price, if the back end has a separate request for that. This request is then sent after each
   * change, and the request of `priceStep` only before the user continues or shares the quote.
   */
  lookUpPrice?(record: R): Observable<Outcome<P>>;
  /** Returns what the user has to choose before the price can be requested, for example "Choose the sum insured". */
  getMissingChoiceMessage?(record: R): string;
  /** Returns why the policy can't be sold at the current price, or '' if it can. */
  getSaleBlockedMessage?(record: R): string;
  /** The choice of the term, on screens that show a price for each term. */
  termChoice?: PricedChoice<R, Term>;
  /** The screen's form, if it has one. `priceStep.applyEntries` writes the form's entries into the record. */
  form?: FormGroup;
  /** Whether every way of sharing the quote requires a complete form. By default, only sharing a link does. */
  requiresCompleteFormToShare?: boolean;
  sharing?: SharingSettings<R, P>;
  /**
   * Fields that the user has to fill in to continue. With `requiresCompleteFormToShare`, they are also required to
   * share the quote.
   */
  fieldsRequiredToContinue?: readonly RequiredField[];
  next: string | (() => string);
}

const NO_PRICE_YET: Outcome<never> = { ok: false, messages: [] };

/**
 * Changes the quote on a price screen. Requests a new price after each change, and once more before the user continues
 * or shares the quote. Create this in a field initializer, because it calls `inject`.
 */
export class QuoteEditor<R extends QuoteFlags, P = unknown> {
  private readonly messageService = inject(MessageService);
  private readonly coverPrices = new CoverPrices();
  private readonly quoteSharing?: QuoteSharing<R, P>;
  readonly canShareQuote: boolean;

  readonly hasLockedPlan = computed(() => isPlanLocked(this.currentSale));
  readonly missingChoiceMessage = computed(
    () => this.editorSettings.getMissingChoiceMessage?.(this.currentSale.value()) ?? '',
  );
  readonly saleBlockedMessage = computed(() => {
    if (!this.currentSale.isPriceCurrent()) return '';
    return this.editorSettings.getSaleBlockedMessage?.(this.currentSale.value()) ?? '';
  });
  readonly termOptions = computed(
    () => this.editorSettings.termChoice?.options(this.currentSale.value()) ?? [],
  );
  readonly selectedTermYears = computed(
    () => this.editorSettings.termChoice?.selection(this.currentSale.value()) ?? '',
  );

  constructor(
    readonly currentSale: CurrentSale<R>,
    private readonly editorSettings: QuoteEditorSettings<NoInfer<R>, P>,
  ) {
    const { priceStep, sharing } = editorSettings;
    // Without the flag `isothervisible`, sellers can share the quote only as a link, not as a document.
    const document = inject(SellerService).getSellerFlags().isothervisible
      ? sharing?.document
      : undefined;
    const link = sharing?.link && {
      ...sharing.link,
      prepareAndValidate: (quote: R) => [
        ...this.showFormErrorsBlockingLink(),
        ...(sharing.link!.prepareAndValidate?.(quote) ?? []),
      ],
    };
    this.canShareQuote = !!document || !!link;
    if (sharing)
      this.quoteSharing = new QuoteSharing(currentSale, priceStep, { ...sharing, document, link });
    this.restoreAndStoreCoverPrices();
  }

  /** Shows the errors of an invalid form, and returns an empty message, which stops the app from sending the link. */
  private showFormErrorsBlockingLink(): readonly string[] {
    const { form } = this.editorSettings;
    if (!form?.invalid) return [];
    this.messageService.showFormErrors(form);
    return [''];
  }

  /**
   * Stores the covers' prices in the quote's local state, because the back end doesn't return them. They are shown again when
   * the user returns to this screen.
   */
  private restoreAndStoreCoverPrices(): void {
    const { coverPrices, currentSale } = this;
    const storedPrices = currentSale.localState.coverPrices;
    if (storedPrices && storedPrices.premium === currentSale.premium())
      coverPrices.pricesByCover.set(storedPrices.known);
    effect(() => {
      if (!currentSale.isPriceCurrent()) return;
      currentSale.updateLocalState({
        coverPrices: { premium: currentSale.premium(), known: coverPrices.pricesByCover() },
      });
    });
  }

  /**
   * Applies the choice of a plan, a sum insured or the amount of a cover, and requests the new price. Clears the
   * covers' prices, because these choices change them.
   */
  chooseOption<O>(choice: PricedChoice<R, O>, option: string): void {
    this.coverPrices.clearPrices();
    this.changeAndReprice((record) => choice.choose(record, option));
  }

  /**
   * Changes the record, requests the price, and shows the texts that `edit` returns. For plans, terms and covers, use
   * `chooseOption`, `chooseTerm` and `switchCover`.
   */
  changeAndReprice(edit: (record: R) => readonly string[] | void): void {
    if (!this.editorSettings.termChoice) this.coverPrices.clearPrices(); // the change may affect the covers' prices
    this.coverPrices.markNonCoverChange();
    let userMessages: readonly string[] = [];
    this.currentSale.editRecord((record) => {
      userMessages = edit(record) || [];
    });
    this.updatePrice();
    this.messageService.show(...userMessages);
  }

  switchCover(cover: Cover<R>, isOn: boolean): void {
    this.coverPrices.trackCoverSwitch(cover.name, isOn);
    this.currentSale.editRecord((record) => cover.setOn(record, isOn));
    this.updatePrice();
  }

  /** Call this if the price stays the same, or if the new price is already known. */
  changeWithoutRepricing(edit: (record: R) => void): void {
    this.currentSale.editRecord(edit);
    if (this.currentSale.isPriceCurrent()) this.currentSale.storeRecord();
  }

  chooseTerm(years: string): void {
    const applyTerm = (record: R) => this.editorSettings.termChoice?.choose(record, years);
    const chosenTerm = this.termOptions().find((term) => term.years === years);
    if (chosenTerm?.price && !chosenTerm.isPricedOnRequest) {
      this.changeWithoutRepricing(applyTerm);
    } else this.changeAndReprice(applyTerm);
  }

  /** Returns what the cover adds to the price of the chosen term: "+ ₹1,357". Empty until this amount is known. */
  formatCoverPrice(cover: Cover<R>): string {
    const termIndex = this.editorSettings.termChoice
      ? this.termOptions().findIndex(({ years }) => years === this.selectedTermYears())
      : 0;
    const backEndPrice = cover.getPrice?.(this.currentSale.value());
    const price = Math.round(
      backEndPrice ?? this.coverPrices.pricesByCover()[cover.name]?.[termIndex] ?? 0,
    );
    return price ? `${price > 0 ? '+' : '−'} ${formatRupees(Math.abs(price))}` : '';
  }

  updatePrice(): void {
    const { getMissingChoiceMessage, priceStep, termChoice } = this.editorSettings;
    const requestPrice = this.editorSettings.lookUpPrice ?? priceStep.send;
    const { premium } = this.currentSale.product;
    const getTermPrices = (record: R) =>
      termChoice
        ? termChoice.options(record).map((termOption) => termOption.price ?? NaN)
        : [premium(record) || NaN];
    const previousPrices = getTermPrices(this.currentSale.value()); // read now, because the request may merge in a saved quote, which has fewer prices
    this.currentSale.reprice({
      ...priceStep,
      send: (record) =>
        getMissingChoiceMessage?.(record) ? of(NO_PRICE_YET) : requestPrice(record),
      applyReply: (record, reply) => {
        priceStep.applyReply?.(record, reply);
        this.coverPrices.deduceCoverPrice(previousPrices, getTermPrices(record));
      },
    });
  }

  continueSale(): void {
    const { next, fieldsRequiredToContinue } = this.editorSettings;
    this.submitQuote(typeof next === 'string' ? () => next : next, fieldsRequiredToContinue);
  }

  shareQuote(): void {
    const { form, requiresCompleteFormToShare, fieldsRequiredToContinue } = this.editorSettings;
    if (form) revalidateFieldsNeedingRecheck(form);
    if (requiresCompleteFormToShare || !form?.invalid) {
      const openSheet = () => runAfterBusyOverlay(() => this.quoteSharing?.openShareSheet());
      return this.submitQuote(
        openSheet,
        requiresCompleteFormToShare ? fieldsRequiredToContinue : [],
      );
    }
    this.messageService.clear();
    this.quoteSharing?.openShareSheet();
  }

  private submitQuote(
    next: () => string | void,
    requiredFields: readonly RequiredField[] = [],
  ): void {
    const { form, priceStep } = this.editorSettings;
    const prepareAndValidate = (record: R) => {
      setRequiredFieldErrors(requiredFields);
      return priceStep.prepareAndValidate?.(record) ?? [];
    };
    this.currentSale.submit(
      { ...priceStep, prepareAndValidate, busyText: 'Saving the quote', next },
      form,
    );
  }
}
