import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { PageLinks, QuoteBarComponent } from '../page/quote-bar.component';
import { getLockedMessage } from '../product/locked';
import { SellerService } from '../session/seller.service';
import { getTextForUser } from '../session/text-for-user';
import { getQuoteNumberHint } from './quote-number-hint';
import { QuotePricing } from './quote-pricing';
import { ShareButtonComponent } from './share-button.component';

/** Page layout for screens with choices that affect the price. Includes the price bar and the share button. */
@Component({
  selector: 'ui-price-page',
  imports: [MessageComponent, PageComponent, QuoteBarComponent, ShareButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [title]="title()" [intro]="shownIntro()" [record]="pricing().record">
      @if (pricing().saleProblemMessage()) {
        <ui-message top kind="error">{{ pricing().saleProblemMessage() }}</ui-message>
      }
      @if (pricing().hasLockedPlan()) {
        <ui-message top>{{ planLockMessage() }}</ui-message>
      }
      <ng-content />

      <ui-share-button class="phone" [pricing]="pricing()" />
      <ui-quote-bar
        buttonLabel="Continue"
        [record]="pricing().record"
        [linksShownOnPage]="linksOnPage()"
        [disabled]="!!pricing().missingChoiceMessage() || !!pricing().saleProblemMessage()"
        [priceNote]="pricing().missingChoiceMessage() || priceNote()"
        (buttonClicked)="pricing().continueSale()"
      >
        <ui-share-button buttonStyle="text" [pricing]="pricing()" />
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
  readonly pricing = input.required<QuotePricing<R>>();
  private readonly isCustomerInPartnerSession =
    !!inject(SellerService).getPartnerSession()?.isCustomer;
  private readonly linkHolderNotice = getTextForUser(
    'You have the link',
    'The customer has the link',
  );
  protected readonly planLockMessage = computed(() => {
    const lockText = getLockedMessage(this.pricing().record.product, 'Plan and term');
    return this.isCustomerInPartnerSession
      ? `${lockText}. To change that, start a new quote`
      : `${this.linkHolderNotice}. ${lockText}`;
  });
  protected readonly shownIntro = computed(() =>
    this.isCustomerInPartnerSession ? getQuoteNumberHint(this.pricing().record) : this.intro(),
  );
}
