import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled, rule } from '../../../common/fields/validators';
import { PageComponent } from '../../../common/page/page.component';
import { MessageService } from '../../../common/record/message.service';
import { HEMAVARA } from '../hemavara.model';

/** Opens a saved quote by its number. The summary gets it, and says what is still missing. */
@Component({
  selector: 'app-retrieve-quote',
  imports: [MatButton, PageComponent, ReactiveFormsModule, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page class="narrow" title="Open a saved quote" [product]="product.name">
      <form class="stack" [formGroup]="form" (ngSubmit)="submitRetrieveQuote()">
        <ui-text
          label="Quote number"
          hint="Exactly as on the quote"
          [control]="form.controls.quoteId"
        />
        <button matButton="filled">Open the quote</button>
      </form>
    </ui-page>
  `,
})
export default class RetrieveQuoteComponent {
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);

  protected readonly product = HEMAVARA;
  protected readonly form = new FormGroup({
    quoteId: textControl(
      filled('Enter the quote number'),
      rule((number) => /^[!-~]+$/.test(number), 'Enter only letters, digits and dashes'),
    ),
  });

  protected submitRetrieveQuote(): void {
    this.messages.clear();
    if (this.form.invalid) return this.messages.refuse(this.form);
    void this.router.navigate([this.product.root, 'quoteSummary'], {
      queryParams: { quoteid: btoa(this.form.getRawValue().quoteId) },
    });
  }
}
