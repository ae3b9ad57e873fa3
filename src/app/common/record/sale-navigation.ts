import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Product } from '../product/product';
import { formAddresses, skippedAddresses, summaryAddress } from '../product/screen-addresses';
import { DuplicatePerson, findDuplicatePeople } from '../record-people/duplicate-people';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { withoutEmptyFacts } from '../saved-quote/without-empty-facts';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { draftsExcept } from './drafts';
import { sideEffectsOf } from './last-step';
import { MessageService } from './message.service';
import { nextAddress } from './next-address';
import { Step } from './step';

/** What the way depends on: the record after a step. */
interface Sale<R> {
  readonly product: Product<R>;
  readonly notes: QuoteNotes;
  value(): R;
  note(changes: QuoteNotes): void;
}

/** Where a sale goes on after a step, and what the next screen has to tell of that. */
export class SaleNavigation<R extends object> {
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly seller = inject(SellerService);
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);

  constructor(private readonly sale: Sale<R>) {}

  /** The address of the screen that is open. */
  get currentAddress(): string {
    return this.router.url.split('?')[0];
  }

  /** Opens the screen again, as the record has changed under it. */
  reload(): Promise<boolean> {
    return this.router.navigateByUrl(this.currentAddress);
  }

  openSummary(): Promise<boolean> {
    return this.router.navigateByUrl(summaryAddress(this.sale.product));
  }

  /**
   * `before`: what the user has seen before the step, with what somebody else has changed meanwhile, `shown`: without.
   * `news`: the same in words.
   */
  async openNext(
    address: string,
    { asksCovers, outdates }: Pick<Step<R, unknown>, 'asksCovers' | 'outdates'>,
    before?: R,
    news?: Promise<string>,
    shown = before,
  ): Promise<void> {
    const { product } = this.sale;
    const record = this.sale.value();
    this.noteOutdated(before && outdates?.(record, before));
    const { notes } = this.sale;
    const next = this.nextFrom(address, before);
    const clash = this.duplicateBefore(next);
    const way = clash?.address ?? next;
    const step = { address: this.currentAddress, asksCovers };
    const isForm = formAddresses(product).includes(way);
    const { mobile } = product.customer(record); // visitors need it beside the number
    // What the door has told still explains the price on the summary.
    const told = notes.isComplete && !isForm ? notes.lastStep?.news : undefined;
    const lastStep = { ...sideEffectsOf(product, record, before, step, notes, shown), news: told };
    // Until then, somebody may still be about to tell what brings a screen back.
    const skipped = way === summaryAddress(product) ? skippedAddresses(product, record) : [];
    this.sale.note({
      drafts: draftsExcept(notes, ...skipped),
      isUnsaved: notes.isUnsaved || way !== address || (notes.isComplete && isForm),
      foundBy: product.foundBy ?? (this.seller.visitor() && (mobile ? 'number' : 'nothing')),
      lastStep,
    });
    const text = news && (await news);
    // The last step may be the summary's own, which tells nothing of that.
    if (text) this.sale.note({ lastStep: { ...lastStep, address: step.address, news: text } });
    if (way.startsWith('/otp')) await this.noteSections(record);
    await this.router.navigateByUrl(way);
    if (clash) this.messages.show(clash.text);
  }

  /** Until that form is accepted, whatever comes before it. */
  private noteOutdated(screen?: string): void {
    const { notes, product } = this.sale;
    if (screen) this.sale.note({ outdated: `${product.root}/${screen}` });
    else if (notes.outdated === this.currentAddress) this.sale.note({ outdated: undefined });
  }

  /** What an earlier form has to mend first. From a summary it is too late for that: somebody may have agreed. */
  private duplicateBefore(next: string): DuplicatePerson | undefined {
    const { product, value } = this.sale;
    const forms = formAddresses(product);
    if (!forms.includes(this.currentAddress)) return undefined;
    const screens = [...forms, summaryAddress(product)];
    return findDuplicatePeople(product, value()).find(
      ({ address }) =>
        screens.indexOf(address) < screens.indexOf(next) && this.seller.mayOpen(address),
    );
  }

  /** The customer agrees next, and no summary has shown to what. */
  private async noteSections(record: R): Promise<void> {
    const sections = await this.rules?.sections?.(record).catch(() => undefined);
    this.sale.note({ sections: sections && withoutEmptyFacts(sections) });
  }

  /** The address of the form in which somebody else has just begun something, such as a child without a name. */
  incompleteForm(entered: R, merged: R): string {
    const { rules } = this;
    const { product } = this.sale;
    const missing = rules?.missingScreen(merged);
    if (!missing || missing === rules?.missingScreen(entered)) return '';
    const forms = formAddresses(product);
    const address = `${product.root}/${missing}`;
    const isLater = forms.indexOf(address) > forms.indexOf(this.currentAddress);
    return isLater ? '' : address;
  }

  private nextFrom(address: string, before?: R): string {
    const { notes, product } = this.sale;
    const record = this.sale.value();
    const missing = this.rules?.missingScreen(record, true) ?? '';
    // Where a customer can't enter it, the summary says that the agent has to.
    const mayEnter = this.seller.mayOpen(`${product.root}/${missing}`);
    return nextAddress(product, record, notes, address, mayEnter ? missing : '', before);
  }
}
