import { computed, effect, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Observable, of } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { rupees } from '../fields/money';
import { checkAgain } from '../fields/unanswered';
import { onceUncovered } from '../look/once-uncovered';
import { isLocked } from '../record/locked';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { CoverPrices } from './cover-prices';
import { markEmpty, Needed } from './needed';
import { Cover, PricedChoice, Term } from './priced-choice';
import { Sharing, SharingSettings } from './sharing';

export interface PriceSettings<R extends QuoteFlags, P> {
  /** Asked after each change, and once more when the quote goes on or out to the customer. */
  price: Step<R, P>;
  /** Where the price after a change is only looked up, and asked for in another way when the quote goes on. */
  lookUp?(record: R): Observable<Outcome<P>>;
  /** What has to be chosen before there can be a price: "Choose the sum insured" */
  missing?(record: R): string;
  /** Why the policy can't be sold at its price. */
  problem?(record: R): string;
  /** Where the terms stand side by side, each with its price. */
  term?: PricedChoice<R, Term>;
  /** The fields that the screen has besides. The price's `enter` puts them into the record. */
  form?: FormGroup;
  /** The quote is handed out only once it could go on. Elsewhere only a link waits for what is wrong in the form. */
  sharesAfterForm?: boolean;
  sharing?: SharingSettings<R, P>;
  /** Without these a quote can be shared, but doesn't go on. */
  toGoOn?: readonly Needed[];
  /** The screen that follows. */
  next: string | (() => string);
}

const NO_PRICE_YET: Outcome<never> = { ok: false, messages: [] };

/**
 * What a screen with plan and price does: each change is priced at once, and the quote goes on, or out
 * to the customer, at a current price. Create it in a field of the screen.
 */
export class PriceDesk<R extends QuoteFlags, P = unknown> {
  private readonly messages = inject(MessageService);
  private readonly coverPrices = new CoverPrices();
  private readonly sharing?: Sharing<R, P>;
  readonly canShare: boolean;

  readonly locked = computed(() => isLocked(this.record));
  readonly missing = computed(() => this.settings.missing?.(this.record.value()) ?? '');
  readonly problem = computed(() => {
    if (!this.record.priced()) return '';
    return this.settings.problem?.(this.record.value()) ?? '';
  });
  readonly terms = computed(() => this.settings.term?.options(this.record.value()) ?? []);
  readonly term = computed(() => this.settings.term?.of(this.record.value()) ?? '');

  constructor(
    readonly record: OpenRecord<R>,
    private readonly settings: PriceSettings<NoInfer<R>, P>,
  ) {
    const { price, sharing } = settings;
    // A link goes out in any case.
    const document = inject(SellerService).flags().isothervisible ? sharing?.document : undefined;
    const link = sharing?.link && {
      ...sharing.link,
      prepare: (quote: R) => [...this.refusedForm(), ...(sharing.link!.prepare?.(quote) ?? [])],
    };
    this.canShare = !!document || !!link;
    if (sharing) this.sharing = new Sharing(record, price, { ...sharing, document, link });
    this.keepCoverPrices();
  }

  /** The page lists what is wrong in it. */
  private refusedForm(): readonly string[] {
    const { form } = this.settings;
    if (!form?.invalid) return [];
    this.messages.refuse(form);
    return [''];
  }

  /** For whoever comes back to this screen: no reply tells them again. */
  private keepCoverPrices(): void {
    const { coverPrices, record } = this;
    const seen = record.notes.coverPrices;
    if (seen && seen.premium === record.premium()) coverPrices.known.set(seen.known);
    effect(() => {
      if (!record.priced()) return;
      record.note({ coverPrices: { premium: record.premium(), known: coverPrices.known() } });
    });
  }

  /** For what makes the covers themselves cost more or less: the plan, its sum, a cover's amount. */
  choose<O>(choice: PricedChoice<R, O>, option: string): void {
    this.coverPrices.forget();
    this.change((record) => choice.choose(record, option));
  }

  /** For what a product changes here besides. Any text returned is shown. */
  change(edit: (record: R) => readonly string[] | void): void {
    if (!this.settings.term) this.coverPrices.forget(); // it may be what the whole price rests on
    this.coverPrices.noteOtherChange();
    let notes: readonly string[] = [];
    this.record.change((record) => {
      notes = edit(record) || [];
    });
    this.reprice();
    this.messages.show(...notes);
  }

  turn(cover: Cover<R>, on: boolean): void {
    this.coverPrices.noteSwitch(cover.name, on);
    this.record.change((record) => cover.turn(record, on));
    this.reprice();
  }

  /** For a change whose price is known already. */
  changeAtKnownPrice(edit: (record: R) => void): void {
    this.record.change(edit);
    if (this.record.priced()) this.record.save();
  }

  chooseTerm(years: string): void {
    const choose = (record: R) => this.settings.term?.choose(record, years);
    const chosen = this.terms().find((term) => term.years === years);
    if (chosen?.price && !chosen.onRequest) {
      this.changeAtKnownPrice(choose);
    } else this.change(choose);
  }

  /** "+ ₹1,357", in the chosen term; '' while it is not known. */
  addedBy(cover: Cover<R>): string {
    const at = this.settings.term
      ? this.terms().findIndex(({ years }) => years === this.term())
      : 0;
    const told = cover.price?.(this.record.value());
    const price = Math.round(told ?? this.coverPrices.known()[cover.name]?.[at] ?? 0);
    return price ? `${price > 0 ? '+' : '−'} ${rupees(Math.abs(price))}` : '';
  }

  reprice(): void {
    const { missing, price, term } = this.settings;
    const lookUp = this.settings.lookUp ?? price.send;
    const { premium } = this.record.product;
    const prices = (record: R) =>
      term ? term.options(record).map((one) => one.price ?? NaN) : [premium(record) || NaN];
    const before = prices(this.record.value()); // a saved quote, which may come in, has fewer
    this.record.reprice({
      ...price,
      send: (record) => (missing?.(record) ? of(NO_PRICE_YET) : lookUp(record)),
      accept: (record, value) => {
        price.accept?.(record, value);
        this.coverPrices.compare(before, prices(record));
      },
    });
  }

  goOn(): void {
    const { next, toGoOn } = this.settings;
    this.submit(typeof next === 'string' ? () => next : next, toGoOn);
  }

  share(): void {
    const { form, sharesAfterForm, toGoOn } = this.settings;
    if (form) checkAgain(form);
    if (sharesAfterForm || !form?.invalid) {
      const open = () => onceUncovered(() => this.sharing?.open());
      return this.submit(open, sharesAfterForm ? toGoOn : []);
    }
    this.messages.clear();
    this.sharing?.open();
  }

  private submit(next: () => string | void, needed: readonly Needed[] = []): void {
    const { form, price } = this.settings;
    const prepare = (record: R) => {
      markEmpty(needed);
      return price.prepare?.(record) ?? [];
    };
    this.record.take({ ...price, prepare, waiting: 'Saving the quote', next }, form);
  }
}
