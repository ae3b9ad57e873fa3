/*
 * Puts a screen's own content between messages at the top and a price bar, all driven by the
 * QuoteEditor that the screen passes in. A blocked sale or a missing choice disables the Continue
 * button, and the text about the missing choice takes the place of the price note. Clicks go
 * straight to the editor, so no state of the quote is kept here. Customers in a partner session
 * get other texts than everyone else.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { PageLinks, QuoteBarComponent } from '../page/quote-bar.component';
import { getLockedMessage } from '../product/locked';
import { SellerService } from '../session/seller.service';
import { getTextForUser } from '../session/text-for-user';
import { QuoteEditor } from './quote-editor';
import { getQuoteNumberHint } from './quote-number-hint';
import { ShareButtonComponent } from './share-button.component';

/** Page layout for screens with choices that affect the price. Includes the price bar and the share button. */
@Component({
  selector: 'ui-price-page',
  imports: [MessageComponent, PageComponent, QuoteBarComponent, ShareButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [title]="title()" [intro]="shownIntro()" [currentSale]="quoteEditor().currentSale">
      @if (quoteEditor().saleBlockedMessage()) {
        <ui-message top kind="error">{{ quoteEditor().saleBlockedMessage() }}</ui-message>
      }
      @if (quoteEditor().hasLockedPlan()) {
        <ui-message top>{{ planLockMessage() }}</ui-message>
      }
      <ng-content />

      <ui-share-button class="phone" [quoteEditor]="quoteEditor()" />
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="quoteEditor().currentSale"
        [linksShownOnPage]="linksOnPage()"
        [disabled]="!!quoteEditor().missingChoiceMessage() || !!quoteEditor().saleBlockedMessage()"
        [priceNote]="quoteEditor().missingChoiceMessage() || priceNote()"
        (buttonClicked)="quoteEditor().continueSale()"
      >
        <ui-share-button buttonStyle="text" [quoteEditor]="quoteEditor()" />
      </ui-quote-bar>
    </ui-page>
  `,
})
export class PricePageComponent<R extends QuoteFlags> {
  readonly title = input.required<string>();
  readonly intro = input('');
  /** Text beside the price. By default, the term of the policy. */
  readonly priceNote = input('');
  readonly linksOnPage = input<PageLinks>('');
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  /**
   * Read once when the component is created, so it isn't a signal. It is false if there is no
   * partner session.
   */
  private readonly isCustomerInPartnerSession =
    !!inject(SellerService).getPartnerSession()?.isCustomer;
  private readonly linkHolderNotice = getTextForUser(
    'You have the link',
    'The customer has the link',
  );
  /**
   * The full stop between the two sentences is added here, so the lock text must come without one.
   * Only a customer in a partner session is told to start a new quote; others first read who has
   * the link.
   */
  protected readonly planLockMessage = computed(() => {
    const lockText = getLockedMessage(this.quoteEditor().currentSale.product, 'Plan and term');
    return this.isCustomerInPartnerSession
      ? `${lockText}. To change that, start a new quote`
      : `${this.linkHolderNotice}. ${lockText}`;
  });
  /**
   * In a customer's partner session the `intro` input is ignored, and the hint about the quote
   * number is shown instead.
   */
  protected readonly shownIntro = computed(() =>
    this.isCustomerInPartnerSession
      ? getQuoteNumberHint(this.quoteEditor().currentSale)
      : this.intro(),
  );
}
