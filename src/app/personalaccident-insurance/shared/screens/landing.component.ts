/*
 * Keeps the sum insured in a page model, so that it survives leaving this screen. The constructor
 * reads the model to preset the slider, and `startQuote` writes the slider's value back before it
 * opens the quote form. Both use `landingSettings.pageModelKey` and the shape `{ product: {
 * sumInsured } }`, so a change to one needs the same change to the other.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import { PageComponent } from '../../../common/page/page.component';
import { SumSliderComponent } from '../../../common/quote/sum-slider.component';
import { clearLastSaleStorage } from '../../../common/session/clear-last-sale';
import { ModelDataService } from '../../../common/session/model-data.service';
import { DEFAULT_SUM_INSURED, SALE_SETTINGS } from '../accident-sale-settings';
import { TestimonialsComponent } from './testimonials.component';

/** Landing page of a product. Passes the chosen sum insured to the first form. */
@Component({
  selector: 'app-landing',
  imports: [
    BenefitsButtonComponent,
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
    <ui-page
      class="narrow"
      [title]="product.name"
      [intro]="landingSettings.introText"
      [productName]="product.name"
    >
      <ui-section heading="Sum insured" hint="You can change this later">
        <ui-sum-slider [sums]="landingSettings.sumInsuredOptions" [control]="sumInsuredControl" />
      </ui-section>
      <div class="stack">
        <button matButton="filled" type="button" (click)="startQuote()">Start a quote</button>
        <a matButton="outlined" [routerLink]="product.root + '/search-pending-quotes'">
          Find a quote
        </a>
      </div>
      <ui-section heading="Documents">
        <div class="stack">
          @if (product.offers) {
            <ui-benefits-button [product]="product" />
          }
          @for (document of documentTitlesAndFiles; track document[1]) {
            <ui-policy-terms [label]="document[0]" [documentName]="document[1]" />
          }
        </div>
      </ui-section>
      <app-testimonials />
    </ui-page>
  `,
})
export default class LandingComponent {
  private readonly pageModels = inject(ModelDataService);
  private readonly router = inject(Router);
  private readonly saleSettings = inject(SALE_SETTINGS);

  protected readonly product = this.saleSettings.product;
  protected readonly landingSettings = this.saleSettings.landingSettings;
  /**
   * Pairs of title and file name, in the order of the settings. The template tracks them by file
   * name, so two titles shouldn't share a file.
   */
  protected readonly documentTitlesAndFiles = Object.entries(
    this.landingSettings.documentFileNames,
  );
  /**
   * Holds the sum as text, which is why it is converted with `String` on the way in and `Number`
   * on the way out: 500000 becomes "500000" and then 500000 again.
   */
  protected readonly sumInsuredControl = textControl();

  constructor() {
    // On a first visit there is no page model yet, so each step of the lookup may yield undefined.
    const chosenSum = this.pageModels.getPageModel(this.landingSettings.pageModelKey)?.product
      ?.sumInsured;
    // Only a missing sum gets the default. A stored 0 would be kept, because `??` replaces just
    // null and undefined.
    this.sumInsuredControl.setValue(String(chosenSum ?? DEFAULT_SUM_INSURED));
  }

  protected startQuote(): void {
    clearLastSaleStorage(); // the new sale must not contain entries of the last one
    const pageModel = { product: { sumInsured: Number(this.sumInsuredControl.value) } };
    // Stored after the clearing above, so that the clearing can't remove the new sum, and before
    // the navigation, so that the next screen finds it.
    this.pageModels.setPageModel(this.landingSettings.pageModelKey, pageModel);
    void this.router.navigateByUrl(`${this.product.root}/get-quote?status=new`);
  }
}
