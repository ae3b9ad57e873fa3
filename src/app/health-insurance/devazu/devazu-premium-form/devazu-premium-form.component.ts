/*
 * Sets up the first form of a Devazu sale, which asks for the family, plan, sum insured and
 * contact and leads to the first prices. The shared premium form does the work; this component
 * opens the sale and hands over settings merged from the common price step, the family rules and
 * Devazu's own steps. `applyEntries` writes the entries to the record and `prepareAndValidate`
 * completes it for the price request. The injected edition supplies what depends on the way of
 * selling.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { createFirstPriceStep, readPremiumFormEntries } from '../../shared/first-price';
import { withReferralReasonReset } from '../../shared/health-price';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { PLANS, SUMS_INSURED } from '../../shared/price-choices';
import { switchOnPartnerHospitalCash } from '../../shared/price-screen';
import { applyInstalmentLimits } from '../devazu-premium/premium.rules';
import { DevazuPolicyModel } from '../devazu.model';
import { applyPrice } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { FAMILY_RULES } from '../family';
import { applyFirstFormEntries } from './first-price.rules';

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
    <ui-premium-form [currentSale]="currentSale" [formSettings]="formSettings">
      <div links class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms documentName="Devazu_terms_conditions-ruvivo.pdf" />
      </div>
    </ui-premium-form>
  `,
})
export default class DevazuPremiumFormComponent {
  private readonly devazuBackEnd = inject(BACK_END);
  private readonly devazuEdition = inject(EDITION);
  private readonly sellerService = inject(SellerService);

  /**
   * Read once when the screen is created; `null` if the URL has no `status`.
   */
  private readonly statusFromUrl = inject(ActivatedRoute).snapshot.queryParamMap.get('status');

  /**
   * Has to stay above `formSettings`, whose initializer already reads the product of the sale.
   */
  protected readonly currentSale = openSaleForFirstForm(inject(PRODUCT));
  /**
   * On equal names the later entry wins, so the family rules and the properties below them
   * override the price step.
   */
  protected readonly formSettings: PremiumFormSettings<
    DevazuPolicyModel,
    HealthPremium | undefined
  > = {
    ...createFirstPriceStep(this.currentSale.product, this.devazuBackEnd, {
      applyPrice: withReferralReasonReset(applyPrice),
    }),
    ...FAMILY_RULES,
    plans: PLANS,
    sumsInsured: SUMS_INSURED,
    readEntries: readPremiumFormEntries,
    getMembers: HEALTH_INSURED_SETTINGS.getInsuredPeople,
    applyEntries: (record, entries) =>
      applyFirstFormEntries(record, entries, this.devazuEdition.createInsured),
    // The sales channel has to be set first, because hospital cash and the instalment limits
    // depend on whether the customer is direct.
    prepareAndValidate: (record) => {
      const isNew = !this.currentSale.wasRestoredFromStorage;
      this.devazuEdition.setSalesChannel(record, record.authenticationData.agentId, isNew);
      // Done for new quotes only, so that a restored quote keeps the choice that was made earlier.
      if (isNew) switchOnPartnerHospitalCash(record, this.sellerService.isPartnerUser());
      applyInstalmentLimits(record);
      return [];
    },
  };

  constructor() {
    // Stores the `status` from the URL in session storage, under the key "user". No screen of this app reads it.
    inject(ModelDataService).setPageModel('user', this.statusFromUrl);
  }
}
