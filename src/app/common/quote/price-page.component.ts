import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { PageLinks, QuoteBarComponent } from '../page/quote-bar.component';
import { lockedInWords } from '../record/locked';
import { toReader } from '../session/reader';
import { SellerService } from '../session/seller.service';
import { numberToKeep } from './number-to-keep';
import { PriceDesk } from './price-desk';
import { ShareButtonComponent } from './share-button.component';

/** A page that changes the price: the price bar, ways to share, and why it can't go on. */
@Component({
  selector: 'ui-price-page',
  imports: [MessageComponent, PageComponent, QuoteBarComponent, ShareButtonComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [title]="title()" [lead]="told()" [record]="desk().record">
      @if (desk().problem()) {
        <ui-message top kind="error">{{ desk().problem() }}</ui-message>
      }
      @if (desk().locked()) {
        <ui-message top>{{ whyLocked() }}</ui-message>
      }
      <ng-content />

      <ui-share-button class="phone" [desk]="desk()" />
      <ui-quote-bar
        action="Continue"
        [record]="desk().record"
        [pageLinks]="pageLinks()"
        [disabled]="!!desk().missing() || !!desk().problem()"
        [note]="desk().missing() || note()"
        (next)="desk().goOn()"
      >
        <ui-share-button look="text" [desk]="desk()" />
      </ui-quote-bar>
    </ui-page>
  `,
})
export class PricePageComponent<R extends QuoteFlags> {
  readonly title = input.required<string>();
  readonly lead = input('');
  /** Beside the price, in place of the term */
  readonly note = input('');
  readonly pageLinks = input<PageLinks>('');
  readonly desk = input.required<PriceDesk<R>>();
  private readonly cameByEntry = !!inject(SellerService).visitor()?.isCustomer;
  private readonly hasLink = toReader('You have the link', 'The customer has the link');
  protected readonly whyLocked = computed(() => {
    const stays = lockedInWords(this.desk().record.product, 'Plan and term');
    return this.cameByEntry
      ? `${stays}. To change that, start a new quote`
      : `${this.hasLink}. ${stays}`;
  });
  protected readonly told = computed(() =>
    this.cameByEntry ? numberToKeep(this.desk().record) : this.lead(),
  );
}
