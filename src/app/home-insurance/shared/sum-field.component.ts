import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { formSignal } from '../../common/fields/control-state';
import { formatRupeesShort } from '../../common/fields/money';
import { TextComponent } from '../../common/fields/text.component';

/** A sum in rupees. Its words below tell a zero too many. */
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
  /** Until there is a sum. */
  readonly hint = input('');
  protected readonly amountHint = formSignal(this.control, ({ value }) =>
    Number(value) ? formatRupeesShort(value) : this.hint() || 'In rupees',
  );
}
