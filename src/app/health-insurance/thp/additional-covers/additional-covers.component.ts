import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CoversComponent } from '../../../common/quote/covers.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { OpenRecord } from '../../../common/record/open-record';
import { takingZone } from '../../shared/health-price';
import { addressQuote } from '../../shared/price-screen';
import { ADDITIONAL_COVERS } from '../covers';
import { TERM } from '../thp-premium/premium.rules';
import { THP } from '../thp.product';
import { prepareForPrice, takePrice } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

/** The covers that depend on the health of the family, once that is known. */
@Component({
  selector: 'app-additional-covers',
  imports: [CoversComponent, PricePageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Covers that match the answers" [desk]="desk">
      <ui-covers [desk]="desk" [covers]="covers" />
    </ui-price-page>
  `,
})
export default class AdditionalCoversComponent {
  private readonly thp = inject(ThpserviceService);
  protected readonly covers = ADDITIONAL_COVERS;
  protected readonly record = new OpenRecord(THP);
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      prepare: prepareForPrice,
      send: (record) => this.thp.calculatePremium(record),
      accept: takingZone(takePrice),
    },
    term: TERM,
    sharing: {
      address: addressQuote,
      document: { productName: 'tessel', ways: ['email', 'download'] },
    },
    next: `${THP.root}/proposer-details`,
  });
}
