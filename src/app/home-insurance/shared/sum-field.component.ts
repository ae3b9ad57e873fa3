import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { createFormSignal } from '../../common/fields/control-state';
import { formatRupeesShort } from '../../common/fields/money';
import { TextComponent } from '../../common/fields/text.component';

/** Field for a sum in rupees. Its hint repeats the sum as "₹5 lakh", so that a superfluous zero is noticed. */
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
  /** Shown while the field is empty. */
  readonly hint = input('');
  protected readonly amountHint = createFormSignal(this.control, ({ value }) =>
    Number(value) ? formatRupeesShort(value) : this.hint() || 'In rupees',
  );
}
