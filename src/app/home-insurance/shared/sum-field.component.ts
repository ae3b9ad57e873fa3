import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { createFormSignal } from '../../common/fields/control-state';
import { formatRupeesShort } from '../../common/fields/money';
import { TextComponent } from '../../common/fields/text.component';

/** Field for a sum in rupees. Its hint repeats the sum as "₹5 lakh", so that the user notices a zero too many. */
@Component({
  selector: 'app-sum',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      format="digits"
      [maxLength]="9"
      [label]="label()"
      [control]="control()"
      [hint]="amountHint()"
    />
  `,
})
export class SumFieldComponent {
  readonly label = input('Sum insured');
  readonly control = input.required<FormControl<string>>();
  /** Hint while the field is empty. By default, "In rupees". */
  readonly hint = input('');
  protected readonly amountHint = createFormSignal(this.control, ({ value }) =>
    Number(value) ? formatRupeesShort(value) : this.hint() || 'In rupees',
  );
}
