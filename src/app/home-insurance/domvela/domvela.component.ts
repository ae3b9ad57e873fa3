/*
 * Shows the first screen of the product: the shared start form with links to find a quote, see the
 * benefits and read the policy terms. The sale opened here is passed to that form together with
 * the settings, whose callbacks work on the sale's record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { SellerService } from '../../common/session/seller.service';
import { HomeStartComponent, HomeStartSettings } from '../shared/home-start.component';
import { addEmptyBankDetails } from './bank.rules';
import { Domvela } from './domvela.model';
import { DOMVELA } from './domvela.product';
import { acceptsStaffEmail, toRequestAuth } from './quote.rules';

@Component({
  selector: 'app-domvela',
  imports: [
    BenefitsButtonComponent,
    HomeStartComponent,
    MatButton,
    PolicyTermsComponent,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-start [currentSale]="currentSale" [formSettings]="formSettings">
      <div class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/retrieveQuote'">Find a quote</a>
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </app-home-start>
  `,
})
export default class DomvelaComponent {
  /**
   * Must stay above formSettings, because fields are initialised in order and formSettings reads
   * the service at once.
   */
  private readonly sellerService = inject(SellerService);

  protected readonly currentSale = openSaleForFirstForm(DOMVELA);
  protected readonly formSettings: HomeStartSettings<Domvela, void> = {
    needsContactDetails: true,
    asksForAgentCode: false,
    acceptsStaffEmail: acceptsStaffEmail(this.sellerService),
    // Changes the record in place, so that it carries the request's auth and any empty bank
    // details. The empty list means that this step adds no messages.
    prepareAndValidate: (record) => {
      record.auth = toRequestAuth(record.auth);
      addEmptyBankDetails(this.sellerService, record);
      return [];
    },
    // Returns undefined, in line with the void type argument: no request is made here.
    send: () => undefined,
  };
}
