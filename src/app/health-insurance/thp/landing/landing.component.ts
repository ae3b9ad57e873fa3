import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { TESSEL } from '../../../../environments/insurer/benefits';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { PageComponent } from '../../../common/page/page.component';
import { GROUP_EDITION } from '../thp.model';
import { THP } from '../thp.product';
import { chosenEdition } from '../thp.rules';
import { BenefitsComponent } from './benefits.component';

@Component({
  selector: 'app-landing',
  imports: [BenefitsComponent, MatButton, PageComponent, PolicyTermsComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      [title]="isGroup ? 'Tessel for groups' : 'Tessel'"
      [intro]="about"
      [product]="product.name"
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
      @if (isGroup) {
        <ui-policy-terms label="Brochure for groups" document="Group-Tessel Brochure.pdf" />
      }
    </ui-page>
  `,
})
export default class LandingComponent {
  protected readonly about = TESSEL.about;
  protected readonly product = THP;
  protected readonly isGroup = chosenEdition() === GROUP_EDITION;
}
