import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { openFirstForm } from '../../../common/record/open-first-form';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { firstPriceStep, firstPriceEntries } from '../../shared/first-price';
import { withZoneUpdate } from '../../shared/health-price';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { PLANS, SUMS_INSURED } from '../../shared/price-choices';
import { startWithHospitalCash } from '../../shared/price-screen';
import { prepareForPrice } from '../devazu-premium/premium.rules';
import { DevazuPolicyModel } from '../devazu.model';
import { takePrice } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { FAMILY } from '../family';
import { enterFirstPrice } from './first-price.rules';

@Component({
  selector: 'app-devazu-premium-form',
  imports: [
    BenefitsButtonComponent,
    MatButton,
    PolicyTermsComponent,
    PremiumFormComponent,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [record]="record" [settings]="settings">
      <div links class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-benefits-button [product]="record.product" />
        <ui-policy-terms document="Devazu_terms_conditions-ruvivo.pdf" />
      </div>
    </ui-premium-form>
  `,
})
export default class DevazuPremiumFormComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly edition = inject(EDITION);
  private readonly seller = inject(SellerService);

  private readonly status = inject(ActivatedRoute).snapshot.queryParamMap.get('status');

  protected readonly record = openFirstForm(inject(PRODUCT));
  protected readonly settings: PremiumFormSettings<DevazuPolicyModel, HealthPremium | undefined> = {
    ...firstPriceStep(this.record.product, this.backEnd, {
      takePrice: withZoneUpdate(takePrice),
    }),
    ...FAMILY,
    plans: PLANS,
    sumsInsured: SUMS_INSURED,
    entries: firstPriceEntries,
    members: HEALTH_INSURED_SETTINGS.entries,
    enter: (record, entries) => enterFirstPrice(record, entries, this.edition.newMember),
    prepare: (record) => {
      const isNew = !this.record.wasStored;
      this.edition.setSeller(record, record.authenticationData.agentId, isNew);
      if (isNew) startWithHospitalCash(record, this.seller.isPartner());
      return prepareForPrice(record);
    },
  };

  constructor() {
    // The session keeps how the sale was begun, though no screen asks.
    inject(ModelDataService).setPageModel('user', this.status);
  }
}
