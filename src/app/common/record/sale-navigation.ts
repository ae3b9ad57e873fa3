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
import { getLastStepChanges } from './last-step';
import { MessageService } from './message.service';
import { nextAddress } from './next-address';
import { Step } from './step';

/** What the way depends on: the record after a step. */
interface OpenSale<R> {
  readonly product: Product<R>;
  readonly notes: QuoteNotes;
  value(): R;
  updateNotes(changes: QuoteNotes): void;
}

/** Where a sale goes on after a step, and what the next screen has to tell of that. */
export class SaleNavigation<R extends object> {
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly sellerService = inject(SellerService);
  private readonly router = inject(Router);
  private readonly messageService = inject(MessageService);

  constructor(private readonly sale: OpenSale<R>) {}

  /** The address of the screen that is open. */
  get currentAddress(): string {
    return this.router.url.split('?')[0];
  }

  /** Opens the screen again, as the record has changed under it. */
  reloadScreen(): Promise<boolean> {
    return this.router.navigateByUrl(this.currentAddress);
  }

  openSummary(): Promise<boolean> {
    return this.router.navigateByUrl(summaryAddress(this.sale.product));
  }

  /**
   * `seenRecord`: what the user has seen before the step, with what somebody else has changed meanwhile, `shownRecord`: without.
   * `changeMessage`: the same in words.
   */
  async openNextScreen(
    address: string,
    { formCovers, findOutdatedScreen }: Pick<Step<R, unknown>, 'formCovers' | 'findOutdatedScreen'>,
    seenRecord?: R,
    changeMessage?: Promise<string>,
    shownRecord = seenRecord,
  ): Promise<void> {
    const { product } = this.sale;
    const record = this.sale.value();
    this.noteOutdatedForm(seenRecord && findOutdatedScreen?.(record, seenRecord));
    const { notes } = this.sale;
    const plannedAddress = this.findNextAddress(address, seenRecord);
    const duplicate = this.findDuplicateBefore(plannedAddress);
    const targetAddress = duplicate?.address ?? plannedAddress;
    const step = { address: this.currentAddress, formCovers };
    const isForm = formAddresses(product).includes(targetAddress);
    const { mobile } = product.customer(record); // visitors need it beside the number
    // What the door has told still explains the price on the summary.
    const earlierMessage = notes.isComplete && !isForm ? notes.lastStep?.news : undefined;
    const lastStep = {
      ...getLastStepChanges(product, record, seenRecord, step, notes, shownRecord),
      news: earlierMessage,
    };
    // Until then, somebody may still be about to tell what brings a screen back.
    const skippedForms =
      targetAddress === summaryAddress(product) ? skippedAddresses(product, record) : [];
    this.sale.updateNotes({
      drafts: draftsExcept(notes, ...skippedForms),
      isUnsaved: notes.isUnsaved || targetAddress !== address || (notes.isComplete && isForm),
      foundBy:
        product.foundBy ?? (this.sellerService.partnerSession() && (mobile ? 'number' : 'nothing')),
      lastStep,
    });
    const message = changeMessage && (await changeMessage);
    // The last step may be the summary's own, which tells nothing of that.
    if (message)
      this.sale.updateNotes({ lastStep: { ...lastStep, address: step.address, news: message } });
    if (targetAddress.startsWith('/otp')) await this.noteSummarySections(record);
    await this.router.navigateByUrl(targetAddress);
    if (duplicate) this.messageService.show(duplicate.text);
  }

  /** Until that form is accepted, whatever comes before it. */
  private noteOutdatedForm(screen?: string): void {
    const { notes, product } = this.sale;
    if (screen) this.sale.updateNotes({ outdated: `${product.root}/${screen}` });
    else if (notes.outdated === this.currentAddress) this.sale.updateNotes({ outdated: undefined });
  }

  /** What an earlier form has to mend first. From a summary it is too late for that: somebody may have agreed. */
  private findDuplicateBefore(nextScreenAddress: string): DuplicatePerson | undefined {
    const { product, value } = this.sale;
    const formsInOrder = formAddresses(product);
    if (!formsInOrder.includes(this.currentAddress)) return undefined;
    const screensInOrder = [...formsInOrder, summaryAddress(product)];
    return findDuplicatePeople(product, value()).find(
      ({ address }) =>
        screensInOrder.indexOf(address) < screensInOrder.indexOf(nextScreenAddress) &&
        this.sellerService.canOpen(address),
    );
  }

  /** The customer agrees next, and no summary has shown to what. */
  private async noteSummarySections(record: R): Promise<void> {
    const sections = await this.rules?.summarySections?.(record).catch(() => undefined);
    this.sale.updateNotes({ sections: sections && withoutEmptyFacts(sections) });
  }

  /** The address of the form in which somebody else has just begun something, such as a child without a name. */
  findNewlyIncompleteForm(enteredRecord: R, mergedRecord: R): string {
    const { rules } = this;
    const { product } = this.sale;
    const incompleteScreen = rules?.firstIncompleteScreen(mergedRecord);
    if (!incompleteScreen || incompleteScreen === rules?.firstIncompleteScreen(enteredRecord))
      return '';
    const formsInOrder = formAddresses(product);
    const address = `${product.root}/${incompleteScreen}`;
    const isLater = formsInOrder.indexOf(address) > formsInOrder.indexOf(this.currentAddress);
    return isLater ? '' : address;
  }

  private findNextAddress(address: string, previousRecord?: R): string {
    const { notes, product } = this.sale;
    const record = this.sale.value();
    const incompleteScreen = this.rules?.firstIncompleteScreen(record, true) ?? '';
    // Where a customer can't enter it, the summary says that the agent has to.
    const canOpenScreen = this.sellerService.canOpen(`${product.root}/${incompleteScreen}`);
    return nextAddress(
      product,
      record,
      notes,
      address,
      canOpenScreen ? incompleteScreen : '',
      previousRecord,
    );
  }
}
