import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { PageComponent } from '../../../common/page/page.component';
import { DOMVELA } from '../domvela.product';

/**
 * Has only a button to the form for a quote number, because the back end can't list Domvela's quotes. Some links still
 * open this page.
 */
@Component({
  selector: 'app-search-pending-quotes',
  imports: [MatButton, PageComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      title="Find a quote"
      intro="You can find Domvela quotes only by their number."
      [productName]="product.name"
    >
      <a matButton="filled" [routerLink]="product.root + '/retrieveQuote'"
        >Enter the quote number</a
      >
    </ui-page>
  `,
})
export default class SearchPendingQuotesComponent {
  protected readonly product = DOMVELA;
}
