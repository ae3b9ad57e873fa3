/*
 * Opens a saved quote through the shared form, and links to the search page under the product's
 * own root for users who would rather search.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { OpenQuoteComponent } from '../../../common/pending-quotes/open-quote.component';
import { NIRVASA } from '../nirvasa.product';

@Component({
  selector: 'app-retrieve-quote',
  imports: [MatButton, OpenQuoteComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-open-quote [product]="product">
      <a matButton [routerLink]="product.root + '/search-pending-quotes'">
        Search by mobile number or status
      </a>
    </ui-open-quote>
  `,
})
export default class RetrieveQuoteComponent {
  /**
   * Angular templates reach only members of the class, so the imported constant is exposed here.
   */
  protected readonly product = NIRVASA;
}
