import { computed, effect, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { rupees } from '../fields/money';
import { repeatChecks } from '../fields/repeat-checks';
import { afterBusy } from '../look/after-busy';
import { isPlanLocked } from '../product/locked';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { CoverPrices } from './cover-prices';
import { Cover, PricedChoice, Term } from './priced-choice';
import { markMissing, RequiredField } from './required-fields';
import { Sharing, SharingSettings } from './sharing';

export interface PricingSettings<R extends QuoteFlags, P> {
  /** Asked after each change, and once more when the quote goes on or out to the customer. */
  priceStep: Step<R, P>;
  /** Where the price after a change is only looked up, and asked for in another way when the quote goes on. */
  lookUpPrice?(record: R): Observable<Outcome<P>>;
  /** What has to be chosen before there can be a price: "Choose the sum insured" */
  missingChoice?(record: R): string;
  /** Why the policy can't be sold at its price. */
  saleProblem?(record: R): string;
  /** Where the terms stand side by side, each with its price. */
  term?: PricedChoice<R, Term>;
  /** The fields that the screen has besides. The price's `enter` puts them into the record. */
  form?: FormGroup;
  /** The quote is handed out only once it could go on. Elsewhere only a link waits for what is wrong in the form. */
  sharesOnlyCompleted?: boolean;
  sharing?: SharingSettings<R, P>;
  /** Without these a quote can be shared, but doesn't go on. */
  requiredToContinue?: readonly RequiredField[];
  /** The screen that follows. */
  next: string | (() => string);
}

const NO_PRICE_YET: Outcome<never> = { ok: false, messages: [] };

/**
 * What a screen with plan and price does: each change is priced at once, and the quote goes on, or out
 * to the customer, at a current price. Create it in a field of the screen.
 */
export class QuotePricing<R extends QuoteFlags, P = unknown> {
  private readonly messages = inject(MessageService);
  private readonly coverPrices = new CoverPrices();
  private readonly sharing?: Sharing<R, P>;
  readonly canShare: boolean;

  readonly isLocked = computed(() => isPlanLocked(this.record));
  readonly missingChoice = computed(() => this.settings.missingChoice?.(this.record.value()) ?? '');
  readonly saleProblem = computed(() => {
    if (!this.record.isPriceCurrent()) return '';
    return this.settings.saleProblem?.(this.record.value()) ?? '';
  });
  readonly termOptions = computed(() => this.settings.term?.options(this.record.value()) ?? []);
  readonly term = computed(() => this.settings.term?.selection(this.record.value()) ?? '');

  constructor(
    readonly record: OpenRecord<R>,
    private readonly settings: PricingSettings<NoInfer<R>, P>,
  ) {
    const { priceStep, sharing } = settings;
    // A link goes out in any case.
    const document = inject(SellerService).flags().isothervisible ? sharing?.document : undefined;
    const link = sharing?.link && {
      ...sharing.link,
      prepare: (quote: R) => [...this.checkForm(), ...(sharing.link!.prepare?.(quote) ?? [])],
    };
    this.canShare = !!document || !!link;
    if (sharing) this.sharing = new Sharing(record, priceStep, { ...sharing, document, link });
    this.restoreCoverPrices();
  }

  /** The page lists what is wrong in it. */
  private checkForm(): readonly string[] {
    const { form } = this.settings;
    if (!form?.invalid) return [];
    this.messages.showFormErrors(form);
    return [''];
  }

  /** For whoever comes back to this screen: no reply tells them again. */
  private restoreCoverPrices(): void {
    const { coverPrices, record } = this;
    const seen = record.notes.coverPrices;
    if (seen && seen.premium === record.premium()) coverPrices.prices.set(seen.known);
    effect(() => {
      if (!record.isPriceCurrent()) return;
      record.note({ coverPrices: { premium: record.premium(), known: coverPrices.prices() } });
    });
  }

  /** For what makes the covers themselves cost more or less: the plan, its sum, a cover's amount. */
  choose<O>(choice: PricedChoice<R, O>, option: string): void {
    this.coverPrices.clear();
    this.change((record) => choice.choose(record, option));
  }

  /** For what a product changes here besides. Any text returned is shown. */
  change(edit: (record: R) => readonly string[] | void): void {
    if (!this.settings.term) this.coverPrices.clear(); // it may be what the whole price rests on
    this.coverPrices.noteOtherChange();
    let notes: readonly string[] = [];
    this.record.change((record) => {
      notes = edit(record) || [];
    });
    this.reprice();
    this.messages.show(...notes);
  }

  switchCover(cover: Cover<R>, on: boolean): void {
    this.coverPrices.noteSwitch(cover.name, on);
    this.record.change((record) => cover.setOn(record, on));
    this.reprice();
  }

  /** For a change whose price is known already. */
  changeAtKnownPrice(edit: (record: R) => void): void {
    this.record.change(edit);
    if (this.record.isPriceCurrent()) this.record.store();
  }

  chooseTerm(years: string): void {
    const choose = (record: R) => this.settings.term?.choose(record, years);
    const chosen = this.termOptions().find((term) => term.years === years);
    if (chosen?.price && !chosen.isPricedOnRequest) {
      this.changeAtKnownPrice(choose);
    } else this.change(choose);
  }

  /** "+ ₹1,357", in the chosen term; '' while it is not known. */
  coverPriceInWords(cover: Cover<R>): string {
    const termIndex = this.settings.term
      ? this.termOptions().findIndex(({ years }) => years === this.term())
      : 0;
    const ownPrice = cover.price?.(this.record.value());
    const price = Math.round(ownPrice ?? this.coverPrices.prices()[cover.name]?.[termIndex] ?? 0);
    return price ? `${price > 0 ? '+' : '−'} ${rupees(Math.abs(price))}` : '';
  }

  reprice(): void {
    const { missingChoice, priceStep, term } = this.settings;
    const lookUp = this.settings.lookUpPrice ?? priceStep.send;
    const { premium } = this.record.product;
    const prices = (record: R) =>
      term ? term.options(record).map((one) => one.price ?? NaN) : [premium(record) || NaN];
    const before = prices(this.record.value()); // a saved quote, which may come in, has fewer
    this.record.reprice({
      ...priceStep,
      send: (record) => (missingChoice?.(record) ? of(NO_PRICE_YET) : lookUp(record)),
      accept: (record, value) => {
        priceStep.accept?.(record, value);
        this.coverPrices.update(before, prices(record));
      },
    });
  }

  continueSale(): void {
    const { next, requiredToContinue } = this.settings;
    this.submit(typeof next === 'string' ? () => next : next, requiredToContinue);
  }

  share(): void {
    const { form, sharesOnlyCompleted, requiredToContinue } = this.settings;
    if (form) repeatChecks(form);
    if (sharesOnlyCompleted || !form?.invalid) {
      const open = () => afterBusy(() => this.sharing?.openSheet());
      return this.submit(open, sharesOnlyCompleted ? requiredToContinue : []);
    }
    this.messages.clear();
    this.sharing?.openSheet();
  }

  private submit(next: () => string | void, required: readonly RequiredField[] = []): void {
    const { form, priceStep } = this.settings;
    const prepare = (record: R) => {
      markMissing(required);
      return priceStep.prepare?.(record) ?? [];
    };
    this.record.submit({ ...priceStep, prepare, waiting: 'Saving the quote', next }, form);
  }
}
