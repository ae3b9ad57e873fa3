import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { openFirst } from '../../common/record/open-first';
import { SellerService } from '../../common/session/seller.service';
import { HomeStartComponent, HomeStartSettings } from '../shared/home-start.component';
import { openRows } from './bank.rules';
import { Domvela } from './domvela.model';
import { DOMVELA } from './domvela.product';
import { sellerOf, takesStaff } from './quote.rules';

@Component({
  selector: 'app-domvela',
  imports: [CoveredComponent, HomeStartComponent, MatButton, PolicyTermsComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-start [record]="record" [settings]="settings">
      <div class="stack">
        <a matButton [routerLink]="record.product.root + '/retrieveQuote'">Find a quote</a>
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </app-home-start>
  `,
})
export default class DomvelaComponent {
  private readonly seller = inject(SellerService);

  protected readonly record = openFirst(DOMVELA);
  protected readonly settings: HomeStartSettings<Domvela, void> = {
    needsContact: true,
    asksForAgent: false,
    takesStaff: takesStaff(this.seller),
    prepare: (record) => {
      record.auth = sellerOf(record.auth);
      openRows(this.seller, record);
      return [];
    },
    send: () => undefined,
  };
}
