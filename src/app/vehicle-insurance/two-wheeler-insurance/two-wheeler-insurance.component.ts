/*
 * Shows the first page for two-wheeler insurance, with slogans, links and the policy terms. The
 * seller's flags decide separately whether the links for a new quote and for the search appear, so
 * with both off only the slogans and the terms remain.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { PageComponent } from '../../common/page/page.component';
import { SellerService } from '../../common/session/seller.service';
import { TWO_WHEELER } from './two-wheeler-insurance.product';

/**
 * The template tracks each slogan by its text, so keep the texts unique.
 */
const SLOGANS = [
  'Always on your side',
  'Easy to buy',
  'Easy to claim',
  'Comprehensive coverage',
  'For worry free journeys',
];

@Component({
  selector: 'app-two-wheeler-insurance',
  imports: [MatButton, PageComponent, PolicyTermsComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" title="Insure a two-wheeler" [productName]="product.name">
      <ul id="changingText">
        @for (slogan of slogans; track slogan) {
          <li>{{ slogan }}</li>
        }
      </ul>
      <div class="stack">
        @if (sellerFlags.enableTwoWheelerPolicy) {
          <a matButton="filled" routerLink="get-quote" [queryParams]="{ status: 'new' }">
            Get a new quote
          </a>
        }
        @if (sellerFlags.enableTwoWheelerSearch) {
          <a matButton="outlined" routerLink="search-pending-quotes">Find a quote</a>
        }
        <ui-policy-terms [documentName]="product.terms!" />
      </div>
    </ui-page>
  `,
})
export default class TwoWheelerInsuranceComponent {
  /**
   * The `!` after `product.terms` in the template checks nothing at run time, so the product must
   * keep its `terms`.
   */
  protected readonly product = TWO_WHEELER;
  /**
   * Read once per instance of the component. `inject` must stay in an initializer or constructor,
   * because it fails outside an injection context.
   */
  protected readonly sellerFlags = inject(SellerService).getSellerFlags();
  protected readonly slogans = SLOGANS;
}
