/*
 * Shows the start page of the product, with links to begin a quote or find an earlier one, and the
 * benefits below them. The campaign code decides whether the page addresses groups, which changes
 * the title and adds a brochure.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { TESSEL } from '../../../../environments/insurer/benefits';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { PageComponent } from '../../../common/page/page.component';
import { GROUP_CAMPAIGN_CODE } from '../thp.model';
import { THP } from '../thp.product';
import { getTesselCampaignCode } from '../thp.rules';
import { BenefitsComponent } from './benefits.component';

/**
 * The link for a new quote carries `status=new`. The `afterReadings` guard lets such an address
 * pass without asking for the readings of a record that is still stored.
 */
@Component({
  selector: 'app-landing',
  imports: [BenefitsComponent, MatButton, PageComponent, PolicyTermsComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      [title]="isGroupCampaign ? 'Tessel for groups' : 'Tessel'"
      [intro]="introText"
      [productName]="product.name"
    >
      <div class="stack">
        <a
          matButton="filled"
          [routerLink]="product.root + '/thp-premium-form'"
          [queryParams]="{ status: 'new' }"
          >Start a quote</a
        >
        <a matButton="outlined" [routerLink]="product.root + '/search-pending-quotes'">
          Find a quote
        </a>
      </div>
      <app-benefits />
      @if (isGroupCampaign) {
        <ui-policy-terms label="Brochure for groups" documentName="Group-Tessel Brochure.pdf" />
      }
    </ui-page>
  `,
})
export default class LandingComponent {
  protected readonly introText = TESSEL.about;
  protected readonly product = THP;
  /**
   * Read once, when the page is created, so a later change of the campaign code doesn't alter an
   * open page.
   */
  protected readonly isGroupCampaign = getTesselCampaignCode() === GROUP_CAMPAIGN_CODE;
}
