import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
} from '@angular/core';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { describeFamily, Family } from '../people/family.rules';
import { getLockedMessage, isPlanLocked } from '../product/locked';
import { CurrentSale } from '../record/current-sale';
import { getTextForUser } from '../session/text-for-user';

/** Page layout for the first form of a sale, which leads to the prices. */
@Component({
  selector: 'ui-first-form-page',
  imports: [MessageComponent, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="Who should be covered?" [intro]="intro()" [currentSale]="currentSale()">
      @if (hasLockedPlan()) {
        <ui-message top>
          @let isOpen = currentSale().product.isFamilyEditableAfterLink;
          @let stays = getLockedText(currentSale().product, 'Family and plan');
          {{ linkHolderNotice }}. {{ isOpen ? lockedChoicesText() : stays
          }}{{
            asksCity()
              ? (isOpen ? '. Other people or another city' : '. Another city') + priceWarningSuffix
              : ''
          }}
        </ui-message>
      }
      <ng-content />
      <ui-quote-bar
        buttonLabel="See prices"
        linksShownOnPage="covered, terms"
        [currentSale]="currentSale().hasFormChanges() ? undefined : currentSale()"
        [priceNote]="getFamilyText(family())"
        (buttonClicked)="nextClicked.emit()"
      />
    </ui-page>
  `,
})
export class FirstFormPageComponent<R extends QuoteFlags> {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly family = input.required<Family>();
  readonly intro = input('');
  /**
   * Whether the form asks for the city. If the customer has a link to the quote, the page then warns that another city
   * can change the price.
   */
  readonly asksCity = input(false, { transform: booleanAttribute });
  /**
   * Says what can't be changed once the customer has a link to the quote. Shown only if the family can still be
   * changed.
   */
  readonly lockedChoicesText = input('The sum insured can no longer be changed');
  readonly nextClicked = output<void>();
  protected readonly hasLockedPlan = computed(() => isPlanLocked(this.currentSale()));
  protected readonly getLockedText = getLockedMessage;
  protected readonly linkHolderNotice = getTextForUser(
    'You have the link',
    'The customer has the link',
  );
  protected readonly priceWarningSuffix = ` can change the price: ${getTextForUser(
    'you then have to agree again',
    'the customer then has to agree again',
  )}`;
  protected readonly getFamilyText = describeFamily;
}
