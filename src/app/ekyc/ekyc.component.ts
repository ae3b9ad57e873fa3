/*
 * Finds the product by the productName parameter of the URL, restores its sale and turns the
 * customer's details into a short list of facts. This happens once, while the component is
 * created; without a result, the template shows a page that sends the user back to the proposal.
 * The button doesn't call the register from here. It leaves the quote ID in the session data and
 * navigates to the summary, which takes over.
 */
import { ChangeDetectionStrategy, Component, inject, TemplateRef } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { ActivatedRoute, Router } from '@angular/router';
import { KYC_DECLARATION } from '../../environments/insurer/declarations';
import { maskNumber } from '../common/fields/masks';
import { KycService } from '../common/kyc/kyc.service';
import { DIALOG_ARIA_OPTIONS } from '../common/look/dialog-description';
import { Fact, FactsComponent } from '../common/look/facts.component';
import { PageComponent } from '../common/page/page.component';
import { QuoteBarComponent } from '../common/page/quote-bar.component';
import { getFullName } from '../common/product/describe';
import { Product } from '../common/product/product';
import { CurrentSale } from '../common/record/current-sale';
import { ModelDataService } from '../common/session/model-data.service';
import * as PRODUCTS from '../products';

/** Shows which details will be checked with the KYC register, before the user starts the check. */
@Component({
  selector: 'app-ekyc',
  imports: [FactsComponent, MatButton, MatDialogModule, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (proposal; as proposal) {
      <ui-page
        title="Check the KYC record"
        intro="The name in the policy has to match it."
        [currentSale]="proposal.currentSale"
        [backAddress]="proposal.summaryUrl"
      >
        <div class="thing"><ui-facts [facts]="proposal.facts" /></div>
        <div>
          <button matButton="outlined" type="button" (click)="openDeclaration(declaration)">
            Read the declaration
          </button>
        </div>
        <ui-quote-bar
          buttonLabel="Check now"
          [priceNote]="proposal.firstName + ' agrees to this check'"
          (buttonClicked)="openSummaryForKyc()"
        />
      </ui-page>
      <ng-template #declaration>
        <h2 mat-dialog-title>Declaration</h2>
        <mat-dialog-content id="dialog-text">{{ kycDeclarationText }}</mat-dialog-content>
        <mat-dialog-actions align="end">
          <button matButton mat-dialog-close>Close</button>
        </mat-dialog-actions>
      </ng-template>
    } @else {
      <ui-page
        productName="KYC"
        title="There is no proposal to check"
        intro="Open the proposal again, and start the check there."
      />
    }
  `,
})
export default class EkycComponent {
  private readonly pageModels = inject(ModelDataService);
  private readonly router = inject(Router);
  private readonly dialogService = inject(MatDialog);
  protected readonly kycDeclarationText = KYC_DECLARATION;
  /**
   * Must be called from an initializer or the constructor, because readStoredProposal uses inject,
   * which throws outside an injection context.
   */
  protected readonly proposal = readStoredProposal();

  protected openDeclaration(declarationTemplate: TemplateRef<unknown>): void {
    this.dialogService.open(declarationTemplate, DIALOG_ARIA_OPTIONS);
  }

  /**
   * Opens the summary, which runs the KYC check. Before that, the summary finds out whether another user has changed or
   * paid the quote.
   */
  protected openSummaryForKyc(): void {
    // The assertion holds because the button that calls this method is rendered only when there is
    // a proposal.
    const { currentSale, summaryUrl } = this.proposal!;
    // Stored before the navigation, so that the summary can find the request when it opens. The
    // value is the ID of this quote rather than a plain flag, which ties the request to one sale.
    this.pageModels.setPageModel(
      'kycSearchQuoteId',
      currentSale.product.quoteId(currentSale.value()),
    );
    void this.router.navigateByUrl(summaryUrl);
  }
}

/** Returns the proposal in session storage. Undefined if there is none, or if the URL names an unknown product. */
function readStoredProposal() {
  // The parameter is called productName, but it holds a KYC key, which can differ from the
  // product's other keys.
  const productKey = inject(ActivatedRoute).snapshot.queryParamMap.get('productName');
  const products: readonly Product<object>[] = Object.values(PRODUCTS);
  // A URL without the parameter gives null, while a product without KYC settings gives undefined.
  // The strict comparison keeps these two apart, so a missing parameter matches no product.
  const product = products.find(({ kyc }) => kyc?.key === productKey);
  if (!product) return;
  const currentSale = new CurrentSale(product);
  // A CurrentSale object exists even when nothing was stored, so this flag, not the object, tells
  // whether there is a proposal to show.
  if (!currentSale.wasRestoredFromStorage) return;

  const customer = product.customer(currentSale.value());
  const { firstName, birthDate, pan } = customer;
  // The PAN is masked here, before it reaches the template, so that the page doesn't show the full
  // number.
  const facts: Fact[] = [
    ['Name', getFullName(customer)],
    ['Date of birth', birthDate],
    ['PAN', maskNumber(pan)],
  ];
  // Facts with an empty text are dropped, so a customer without a birth date gets no blank row. An
  // empty first name is replaced too, and the note by the button then reads "The customer agrees
  // to this check".
  return {
    currentSale,
    firstName: firstName || 'The customer',
    facts: facts.filter(([, text]) => text),
    summaryUrl: inject(KycService).getPathAfterKyc(currentSale),
  };
}
