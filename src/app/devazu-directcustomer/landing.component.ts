/*
 * Lets a customer continue an unfinished sale, start a new one, search for a quote or confirm an
 * employee number. The stored record is read once, when the component is created, and decides
 * which of the first two is the prominent button. The employee check is separate from the sale:
 * its result goes to session data under 'employeeName' and to a signal that swaps the form for a
 * thank-you message.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { LookupClient } from '../common/backend/lookup-client';
import { textControl } from '../common/fields/text-control';
import { TextComponent } from '../common/fields/text.component';
import { required } from '../common/fields/validators';
import { PolicyTermsComponent } from '../common/files/policy-terms.component';
import { MessageComponent } from '../common/look/message.component';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { isPaid } from '../common/product/paid';
import { MessageService } from '../common/record/message.service';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { ModelDataService } from '../common/session/model-data.service';
import { DEVAZU_CUSTOMERS_HEALTH } from '../health-insurance/devazu/devazu-questions';
import { findMemberContradictingEldestDate } from '../health-insurance/shared/health-people';
import {
  findFirstIncompleteScreen,
  hasProposerAddress,
} from '../health-insurance/shared/missing-screen';
import { DEVAZU_TAMRIN } from './devazu-tamrin.product';

/** The start page for customers who buy Devazu without a seller. */
@Component({
  selector: 'app-landing',
  imports: [
    MatButton,
    MessageComponent,
    PageComponent,
    PolicyTermsComponent,
    ReactiveFormsModule,
    RouterLink,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      title="Health cover for the whole family"
      intro="See your price in a minute, and buy online."
      [productName]="product.name"
      [pageBusyText]="busyText()"
    >
      <div class="stack">
        @if (unfinishedSale; as sale) {
          <a matButton="filled" [routerLink]="sale.address"
            >Continue with quote {{ sale.quoteId }}</a
          >
        }
        <button
          [matButton]="unfinishedSale ? 'outlined' : 'filled'"
          type="button"
          (click)="startNewSale()"
        >
          Get a price
        </button>
        <a matButton="outlined" [routerLink]="product.root + '/search-pending-quotes'">
          Find my quote
        </a>
        <ui-policy-terms documentName="Annexures_TAMRIN1.pdf" />
      </div>
      <ui-section heading="Do you work for Tamrin?" hint="If so, enter your employee number">
        @let name = employeeName();
        @if (name !== undefined) {
          <ui-message kind="ok">Thank you{{ name && ', ' + name }}</ui-message>
        } @else {
          <form class="stack" [formGroup]="employeeForm" (ngSubmit)="submitRuvivoForm()">
            <ui-text
              label="Employee number"
              format="digits"
              [control]="employeeForm.controls.employeeId"
            />
            <button matButton="outlined">Check the number</button>
          </form>
        }
      </ui-section>
    </ui-page>
  `,
})
export default class LandingComponent {
  private readonly lookupClient = inject(LookupClient);
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly product = DEVAZU_TAMRIN;
  /**
   * Has to stay below product and pageModels, because field initializers run in order and
   * findUnfinishedSale reads both. The result is a plain value, so it doesn't follow later changes
   * of the stored record.
   */
  protected readonly unfinishedSale = this.findUnfinishedSale();
  protected readonly busyText = signal('');
  /**
   * Undefined means that no number has been confirmed yet. An empty string counts as confirmed:
   * the template then shows "Thank you" without a name instead of the form.
   */
  protected readonly employeeName = signal(this.pageModels.getPageModel('employeeName'));
  protected readonly employeeForm = new FormGroup({
    employeeId: textControl(required('Enter the employee number')),
  });

  /**
   * Returns the quote ID and the next screen of this browser's unfinished sale, if there is one. The customer's name is
   * left out, because others may use the same computer, for example in a bank.
   */
  private findUnfinishedSale(): { quoteId: string; address: string } | undefined {
    const { priceScreen, root, summaryScreen } = this.product;
    const record = this.pageModels.getRecord(this.product);
    // Without a quote ID there is nothing to refer to in the link, and a paid sale has nothing
    // left to continue. The optional chaining also covers a browser without a record.
    if (!record?.quoteId || isPaid(record)) return undefined;
    // An empty premium list leads to the price screen only if no member's data contradicts the
    // eldest date. With a contradiction, the search for the first incomplete screen decides
    // instead.
    const shouldOpenPriceScreen =
      !record.premiumQuoteDetails.length && !findMemberContradictingEldestDate(record);
    // The order of the cases matters. A record with a proposer address goes to the summary even if
    // its premium list is empty; without an address, an empty list and consistent dates give the
    // price screen; everything else goes to the search.
    const nextScreen = hasProposerAddress(record)
      ? summaryScreen // the summary shows what is missing
      : shouldOpenPriceScreen
        ? priceScreen
        : findFirstIncompleteScreen(record, priceScreen, DEVAZU_CUSTOMERS_HEALTH);
    // The root already has its leading slash, so a next screen named "summary" would give
    // "/devazu/summary".
    return { quoteId: record.quoteId, address: `${root}/${nextScreen}` };
  }

  /** Starts a new sale, and clears the last one so that the next customer at this computer can't see it. */
  protected startNewSale(): void {
    // Clearing comes before the navigation, so that the old record is gone by the time the premium
    // form opens.
    clearLastSaleStorage();
    void this.router.navigateByUrl(`${this.product.root}/devazu-premium-form?status=new`);
  }

  /**
   * Checks the employee number and remembers the name that comes back. A refused or failed check
   * leaves the form in place with its messages, so the user can try again.
   */
  protected submitRuvivoForm(): void {
    this.messageService.clear();
    if (this.employeeForm.invalid) return this.messageService.showFormErrors(this.employeeForm);
    this.busyText.set('Checking the number');
    // The number is trimmed, so that spaces around it aren't sent. The subscription ends with the
    // component: an answer that arrives after the user has left is ignored, and no name is stored.
    this.lookupClient
      .tamrinLogin(this.employeeForm.controls.employeeId.value.trim())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // Reset before the outcome is examined, because otherwise the page would stay busy after a
        // failed check.
        this.busyText.set('');
        if (!outcome.ok) return this.messageService.show(...outcome.messages);
        // Both writes are needed: the stored value serves the next opening of this page, and the
        // signal updates the current one, since it read the storage only at its creation.
        this.pageModels.setPageModel('employeeName', outcome.value);
        this.employeeName.set(outcome.value);
      });
  }
}
