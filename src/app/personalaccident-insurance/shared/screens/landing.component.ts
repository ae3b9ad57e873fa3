import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { PageComponent } from '../../../common/page/page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { forgetJourneys } from '../../../common/session/journeys';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SALE, USUAL_SUM } from '../accident-sale';
import { TestimonialsComponent } from './testimonials.component';

/** Tells about the product, and asks for the sum with which the first form starts. */
@Component({
  selector: 'app-landing',
  imports: [
    CoveredComponent,
    MatButton,
    PageComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
    SumSliderComponent,
    TestimonialsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" [title]="product.name" [lead]="landing.about" [product]="product.name">
      <ui-section heading="Sum insured" hint="You can change this later">
        <ui-sum-slider [sums]="landing.sums" [control]="sum" />
      </ui-section>
      <div class="stack">
        <button matButton="filled" type="button" (click)="start()">Start a quote</button>
        <a matButton="outlined" [routerLink]="product.root + '/search-pending-quotes'">
          Find a quote
        </a>
      </div>
      <ui-section heading="Documents">
        <div class="stack">
          @if (product.offers) {
            <ui-covered [product]="product" />
          }
          @for (document of documents; track document[1]) {
            <ui-policy-terms [label]="document[0]" [document]="document[1]" />
          }
        </div>
      </ui-section>
      <app-testimonials />
    </ui-page>
  `,
})
export default class LandingComponent {
  private readonly pages = inject(ModelDataService);
  private readonly router = inject(Router);
  private readonly sale = inject(SALE);

  protected readonly product = this.sale.product;
  protected readonly landing = this.sale.landing;
  protected readonly documents = Object.entries(this.landing.documents);
  protected readonly sum = textControl();

  constructor() {
    const chosen = this.pages.getPageModel(this.landing.key)?.product?.sumInsured;
    this.sum.setValue(String(chosen ?? USUAL_SUM));
  }

  protected start(): void {
    forgetJourneys(); // the next sale begins with the sum alone
    const chosen = { product: { sumInsured: Number(this.sum.value) } };
    this.pages.setPageModel(this.landing.key, chosen);
    void this.router.navigateByUrl(`${this.product.root}/get-quote?status=new`);
  }
}
