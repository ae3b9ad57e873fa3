import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { QuoteFlags } from '../common.model';
import { IconComponent } from '../look/icon.component';
import { QuoteEditor } from './quote-editor';

/**
 * Button to share the quote. Each page has two of these buttons. Phones show the one with the class `phone`, and
 * desktops show the one in the price bar.
 */
@Component({
  selector: 'ui-share-button',
  imports: [IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (quoteEditor().canShareQuote) {
      <button
        type="button"
        [matButton]="buttonStyle()"
        disabledInteractive
        [disabled]="!isShareable()"
        (click)="isShareable() && quoteEditor().shareQuote()"
      >
        <ui-icon matButtonIcon name="share-network" />Share this quote
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class ShareButtonComponent<R extends QuoteFlags> {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  readonly buttonStyle = input<'outlined' | 'text'>('outlined');
  protected readonly isShareable = computed(
    () =>
      this.quoteEditor().currentSale.isPriceCurrent() && !this.quoteEditor().saleBlockedMessage(),
  );
}
