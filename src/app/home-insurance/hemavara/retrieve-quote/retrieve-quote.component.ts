/*
 * Takes a quote number, asks the back end for that quote and goes on to the summary if it is
 * found. Each submission first clears the old messages and stops at an invalid form, so only a
 * number that passed both validators is requested. The busy text is set just before the request
 * and cleared before any outcome is handled.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled, rule } from '../../../common/fields/validators';
import { PageComponent } from '../../../common/page/page.component';
import { MessageService } from '../../../common/record/message.service';
import { HEMAVARA } from '../hemavara.model';
import { HemavaraService } from '../hemavara.service';

/**
 * Opens a saved quote by its number. The summary says what is still missing; a number that doesn't
 * exist stays here to be corrected.
 */
@Component({
  selector: 'app-retrieve-quote',
  imports: [MatButton, PageComponent, ReactiveFormsModule, RouterLink, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" title="Find a quote" [product]="product.name" [busy]="busy()">
      <form class="stack" [formGroup]="form" (ngSubmit)="submitRetrieveQuote()">
        <ui-text
          label="Quote number"
          hint="Exactly as on the quote"
          [control]="form.controls.quoteId"
        />
        <button matButton="filled">Open the quote</button>
        <a matButton [routerLink]="product.root + '/search-pending-quotes'">
          Search by mobile number or status
        </a>
      </form>
    </ui-page>
  `,
})
export default class RetrieveQuoteComponent {
  private readonly hemavara = inject(HemavaraService);
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);

  protected readonly product = HEMAVARA;
  protected readonly busy = signal('');
  /**
   * The pattern takes visible ASCII characters without spaces. This also keeps btoa working below,
   * which throws on characters beyond Latin-1.
   */
  protected readonly form = new FormGroup({
    quoteId: textControl(
      filled('Enter the quote number'),
      rule((number) => /^[!-~]+$/.test(number), 'Enter only letters, digits and dashes'),
    ),
  });

  protected submitRetrieveQuote(): void {
    this.messages.clear();
    if (this.form.invalid) return this.messages.refuse(this.form);
    const { quoteId } = this.form.controls;
    this.busy.set('Looking for the quote');
    this.hemavara.retrievequotedetails(quoteId.value).subscribe((outcome) => {
      this.busy.set('');
      if (outcome.ok) {
        // The summary gets the number Base64-encoded, under a key in lower case, unlike the
        // control's name.
        const queryParams = { quoteid: btoa(quoteId.value) };
        void this.router.navigate([this.product.root, 'quoteSummary'], { queryParams });
      } else if (outcome.reason === 'hidden') {
        // This outcome concerns the number itself, so the message goes to the field. Angular drops
        // the error at the control's next validation, so editing the number allows another try.
        // Other failures are shown as messages of the page.
        quoteId.setErrors({ rule: outcome.messages[0] ?? 'There is no quote with this number' });
        this.messages.refuse(this.form);
      } else this.messages.show(...outcome.messages);
    });
  }
}
