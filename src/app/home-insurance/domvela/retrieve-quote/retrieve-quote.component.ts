/*
 * Shows the shared screen for opening a quote. The product definition is the only thing that this
 * page passes to it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { OpenQuoteComponent } from '../../../common/pending-quotes/open-quote.component';
import { DOMVELA } from '../domvela.product';

@Component({
  selector: 'app-retrieve-quote',
  imports: [OpenQuoteComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-open-quote [product]="product" />`,
})
export default class RetrieveQuoteComponent {
  protected readonly product = DOMVELA;
}
