import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Product } from '../product/product';
import {
  getFormAddresses,
  getSkippedScreenAddresses,
  getSummaryAddress,
} from '../product/screen-addresses';
import { DuplicatePerson, findDuplicatePeople } from '../record-people/duplicate-people';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { withoutEmptyFactsAndSections } from '../saved-quote/without-empty-facts';
import { LocalQuoteState } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { omitDraftsAt } from './drafts';
import { getLastStepChanges } from './last-step';
import { MessageService } from './message.service';
import { chooseNextAddress } from './next-address';
import { Step } from './step';

/** The part of `RecordState` that `SaleNavigation` needs. */
interface OpenSale<R> {
  readonly product: Product<R>;
  readonly localState: LocalQuoteState;
  value(): R;
  updateLocalState(changes: LocalQuoteState): void;
}

/** Opens the next screen after a step, and stores the changes that this screen has to report, such as a new price. */
export class SaleNavigation<R extends object> {
  private readonly saleRules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly sellerService = inject(SellerService);
  private readonly router = inject(Router);
  private readonly messageService = inject(MessageService);

  constructor(private readonly sale: OpenSale<R>) {}

  get currentAddress(): string {
    return this.router.url.split('?')[0];
  }

  reloadScreen(): Promise<boolean> {
    return this.router.navigateByUrl(this.currentAddress);
  }

  openSummary(): Promise<boolean> {
    return this.router.navigateByUrl(getSummaryAddress(this.sale.product));
  }

  /**
   * Opens `requestedAddress`, or a form that has to be completed or corrected first. `recordBeforeStep` is the record as the
   * user saw it before the step. `mergedRecordBeforeStep` also has other users' changes, which `changeMessage` describes.
   */
  async openNextScreen(
    requestedAddress: string,
    { formCovers, findOutdatedScreen }: Pick<Step<R, unknown>, 'formCovers' | 'findOutdatedScreen'>,
    mergedRecordBeforeStep?: R,
    changeMessage?: Promise<string>,
    recordBeforeStep = mergedRecordBeforeStep,
  ): Promise<void> {
    const { product } = this.sale;
    const record = this.sale.value();
    this.storeOrClearOutdatedForm(
      mergedRecordBeforeStep && findOutdatedScreen?.(record, mergedRecordBeforeStep),
    );
    const { localState } = this.sale;
    const plannedAddress = this.findNextAddress(requestedAddress, mergedRecordBeforeStep);
    const duplicatePerson = this.findDuplicatePersonBefore(plannedAddress);
    const targetAddress = duplicatePerson?.address ?? plannedAddress;
    const step = { address: this.currentAddress, formCovers };
    const isTargetForm = getFormAddresses(product).includes(targetAddress);
    const { mobile } = product.customer(record); // visitors find a quote only by its ID and the mobile number
    // If the summary opens next, keeps an earlier message about another user's changes, because it explains the new
    // price.
    const earlierMessage =
      localState.isComplete && !isTargetForm ? localState.lastStep?.news : undefined;
    const lastStep = {
      ...getLastStepChanges(
        product,
        record,
        mergedRecordBeforeStep,
        step,
        localState,
        recordBeforeStep,
      ),
      news: earlierMessage,
    };
    // Deletes the drafts of skipped forms only when the summary opens, because another answer could bring these forms
    // back.
    const obsoleteDraftAddresses =
      targetAddress === getSummaryAddress(product)
        ? getSkippedScreenAddresses(product, record)
        : [];
    this.sale.updateLocalState({
      drafts: omitDraftsAt(localState, ...obsoleteDraftAddresses),
      isUnsaved:
        localState.isUnsaved ||
        targetAddress !== requestedAddress ||
        (localState.isComplete && isTargetForm),
      foundBy:
        product.foundBy ??
        (this.sellerService.getPartnerSession() && (mobile ? 'number' : 'nothing')),
      lastStep,
    });
    const changeMessageText = changeMessage && (await changeMessage);
    // A screen doesn't report its own changes, and `lastStep` may have the summary's address. Sets the address of the
    // open form instead, so that the summary shows the message.
    if (changeMessageText)
      this.sale.updateLocalState({
        lastStep: { ...lastStep, address: step.address, news: changeMessageText },
      });
    if (targetAddress.startsWith('/otp')) await this.storeSummarySections(record);
    await this.router.navigateByUrl(targetAddress);
    if (duplicatePerson) this.messageService.show(duplicatePerson.errorMessage);
  }

  /**
   * Notes that the user has to check the form `outdatedScreen` again. Without `outdatedScreen`, notes that the user has
   * checked the open form.
   */
  private storeOrClearOutdatedForm(outdatedScreen?: string): void {
    const { localState, product } = this.sale;
    if (outdatedScreen)
      this.sale.updateLocalState({ outdated: `${product.root}/${outdatedScreen}` });
    else if (localState.outdated === this.currentAddress)
      this.sale.updateLocalState({ outdated: undefined });
  }

  /**
   * Returns a person who was entered twice, if the form with the mistake comes before the next screen. Returns nothing
   * if the summary is open, because the customer may already have agreed.
   */
  private findDuplicatePersonBefore(nextScreenAddress: string): DuplicatePerson | undefined {
    const { product, value } = this.sale;
    const formsInOrder = getFormAddresses(product);
    if (!formsInOrder.includes(this.currentAddress)) return undefined;
    const screensInOrder = [...formsInOrder, getSummaryAddress(product)];
    return findDuplicatePeople(product, value()).find(
      ({ address }) =>
        screensInOrder.indexOf(address) < screensInOrder.indexOf(nextScreenAddress) &&
        this.sellerService.canOpenAddress(address),
    );
  }

  /** Stores the summary's sections. The consent page shows them, because the customer hasn't seen the summary. */
  private async storeSummarySections(record: R): Promise<void> {
    const sections = await this.saleRules?.summarySections?.(record).catch(() => undefined);
    this.sale.updateLocalState({ sections: sections && withoutEmptyFactsAndSections(sections) });
  }

  /**
   * Returns the address of the current or an earlier form that another user has just made incomplete, for example by
   * adding a child without a name. Returns '' if there is no such form.
   */
  findNewlyIncompleteFormAddress(enteredRecord: R, mergedRecord: R): string {
    const { saleRules } = this;
    const { product } = this.sale;
    const incompleteScreen = saleRules?.findFirstIncompleteScreen(mergedRecord);
    if (
      !incompleteScreen ||
      incompleteScreen === saleRules?.findFirstIncompleteScreen(enteredRecord)
    )
      return '';
    const formsInOrder = getFormAddresses(product);
    const address = `${product.root}/${incompleteScreen}`;
    const isLater = formsInOrder.indexOf(address) > formsInOrder.indexOf(this.currentAddress);
    return isLater ? '' : address;
  }

  private findNextAddress(requestedAddress: string, previousRecord?: R): string {
    const { localState, product } = this.sale;
    const record = this.sale.value();
    const incompleteScreen = this.saleRules?.findFirstIncompleteScreen(record, true) ?? '';
    // If the customer can't open the incomplete form, the summary opens and says that the agent has to complete it.
    const canOpenScreen = this.sellerService.canOpenAddress(`${product.root}/${incompleteScreen}`);
    return chooseNextAddress(
      product,
      record,
      localState,
      requestedAddress,
      canOpenScreen ? incompleteScreen : '',
      previousRecord,
    );
  }
}
