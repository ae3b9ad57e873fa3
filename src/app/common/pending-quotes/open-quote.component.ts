import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { Observable, of, switchMap } from 'rxjs';
import { isUnclearOutcome, Outcome } from '../backend/outcome';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { createValidator, required } from '../fields/validators';
import { PageComponent } from '../page/page.component';
import { Product } from '../product/product';
import { getSummaryAddress } from '../product/screen-addresses';
import { MessageService } from '../record/message.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SellerService } from '../session/seller.service';

/**
 * Page where the user enters a quote number to open the quote's summary. Content inside `<ui-open-quote>` can offer
 * other ways to find a quote.
 */
@Component({
  selector: 'ui-open-quote',
  imports: [MatButton, PageComponent, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      class="narrow"
      title="Find a quote"
      [productName]="product().name"
      [pageBusyText]="busyText()"
    >
      <form class="stack" [formGroup]="form" (ngSubmit)="submitRetrieveQuote()">
        <ui-text
          label="Quote number"
          hint="As shown on the quote, including letters and dashes"
          [control]="form.controls.quoteId"
        />
        @if (hasPartnerSession) {
          <ui-text
            label="Mobile number"
            type="tel"
            [maxLength]="10"
            [control]="form.controls.mobileNumber"
          />
        }
        <button matButton="filled">Open the quote</button>
        <ng-content />
      </form>
    </ui-page>
  `,
})
export class OpenQuoteComponent<R extends object> {
  readonly product = input.required<Product<R>>();

  private readonly savedQuoteRules = inject(SALE_RULES).savedQuotes!;
  private readonly router = inject(Router);
  private readonly messageService = inject(MessageService);

  /**
   * Whether the user comes from a partner. Such users also enter the customer's mobile number, because quote numbers
   * are easily guessed.
   */
  protected readonly hasPartnerSession = !!inject(SellerService).getPartnerSession();
  protected readonly busyText = signal('');
  protected readonly form = new FormGroup({
    quoteId: textControl(
      required('Enter the quote number'),
      createValidator((number) => /^[!-~]+$/.test(number), 'Enter only letters, digits and dashes'),
    ),
    mobileNumber: textControl(
      ...(this.hasPartnerSession ? [required('Enter the mobile number')] : []),
    ),
  });

  protected submitRetrieveQuote(): void {
    this.messageService.clear();
    if (this.form.invalid) return this.messageService.showFormErrors(this.form);
    const { quoteId, mobileNumber } = this.form.controls;
    this.busyText.set('Searching for the quote');
    this.retrieveQuote(quoteId.value).subscribe(([retrievedQuoteId, outcome]) => {
      this.busyText.set('');
      if (
        outcome.ok &&
        this.hasPartnerSession &&
        this.readCustomerMobile(outcome.value) !== mobileNumber.value
      ) {
        this.messageService.show('No quote matches both numbers');
      } else if (outcome.ok) {
        const queryParams = { quoteid: btoa(retrievedQuoteId) };
        void this.router.navigate([getSummaryAddress(this.product())], { queryParams });
      } else if (outcome.reason === 'hidden') {
        quoteId.setErrors({ rule: outcome.messages[0] ?? 'There is no quote with this number' });
        this.messageService.showFormErrors(this.form);
      } else this.messageService.show(...outcome.messages);
    });
  }

  /** Retrieves the quote by its number as typed. If the back end refuses that, tries the number in upper case. */
  private retrieveQuote(
    quoteNumber: string,
  ): Observable<[number: string, quote: Outcome<unknown>]> {
    const uppercaseNumber = quoteNumber.toUpperCase();
    return this.savedQuoteRules.retrieve(quoteNumber).pipe(
      switchMap((outcome) => {
        const isRefused = !outcome.ok && !isUnclearOutcome(outcome);
        if (isRefused && quoteNumber !== uppercaseNumber)
          return this.retrieveQuote(uppercaseNumber);
        return of<[string, Outcome<unknown>]>([quoteNumber, outcome]);
      }),
    );
  }

  private readCustomerMobile(quote: unknown): string {
    const record = this.product().newRecord();
    this.savedQuoteRules.applySavedQuote(record, quote);
    return this.product().customer(record).mobile;
  }
}
