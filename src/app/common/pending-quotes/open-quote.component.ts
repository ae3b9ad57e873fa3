import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { Observable, of, switchMap } from 'rxjs';
import { isUnclear, Outcome } from '../backend/outcome';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { required, validator } from '../fields/validators';
import { PageComponent } from '../page/page.component';
import { Product } from '../product/product';
import { summaryAddress } from '../product/screen-addresses';
import { MessageService } from '../record/message.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SellerService } from '../session/seller.service';

/**
 * Opens a saved quote by its number. The summary says what is still missing; a number that doesn't
 * exist stays here to be corrected. Other ways to a quote are the content.
 */
@Component({
  selector: 'ui-open-quote',
  imports: [MatButton, PageComponent, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" title="Find a quote" [product]="product().name" [busy]="busy()">
      <form class="stack" [formGroup]="form" (ngSubmit)="submitRetrieveQuote()">
        <ui-text
          label="Quote number"
          hint="As shown on the quote, including letters and dashes"
          [control]="form.controls.quoteId"
        />
        @if (isVisitor) {
          <ui-text
            label="Mobile number"
            type="tel"
            [max]="10"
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

  private readonly saved = inject(SALE_RULES).saved!;
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);

  /** Without a sign-in the number alone opens nothing: it is easily guessed. */
  protected readonly isVisitor = !!inject(SellerService).visitor();
  protected readonly busy = signal('');
  protected readonly form = new FormGroup({
    quoteId: textControl(
      required('Enter the quote number'),
      validator((number) => /^[!-~]+$/.test(number), 'Enter only letters, digits and dashes'),
    ),
    mobileNumber: textControl(...(this.isVisitor ? [required('Enter the mobile number')] : [])),
  });

  protected submitRetrieveQuote(): void {
    this.messages.clear();
    if (this.form.invalid) return this.messages.showFormErrors(this.form);
    const { quoteId, mobileNumber } = this.form.controls;
    this.busy.set('Searching for the quote');
    this.retrieveQuote(quoteId.value).subscribe(([number, outcome]) => {
      this.busy.set('');
      if (outcome.ok && this.isVisitor && this.mobileIn(outcome.value) !== mobileNumber.value) {
        this.messages.show('No quote matches both numbers');
      } else if (outcome.ok) {
        const queryParams = { quoteid: btoa(number) };
        void this.router.navigate([summaryAddress(this.product())], { queryParams });
      } else if (outcome.reason === 'hidden') {
        quoteId.setErrors({ rule: outcome.messages[0] ?? 'There is no quote with this number' });
        this.messages.showFormErrors(this.form);
      } else this.messages.show(...outcome.messages);
    });
  }

  /** As it was typed, or else with capitals. */
  private retrieveQuote(typed: string): Observable<[number: string, quote: Outcome<unknown>]> {
    const capitals = typed.toUpperCase();
    return this.saved.retrieve(typed).pipe(
      switchMap((outcome) => {
        const isRefused = !outcome.ok && !isUnclear(outcome);
        if (isRefused && typed !== capitals) return this.retrieveQuote(capitals);
        return of<[string, Outcome<unknown>]>([typed, outcome]);
      }),
    );
  }

  private mobileIn(quote: unknown): string {
    const record = this.product().newRecord();
    this.saved.take(record, quote);
    return this.product().customer(record).mobile;
  }
}
