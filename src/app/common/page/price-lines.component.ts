/*
 * Lays out price lines as a description list, with the amount at the end of its row.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { formatRupees } from '../fields/money';
import { PriceLine } from '../product/product';

/**
 * Rows are tracked by label, so labels must be unique within one list. If a row is too narrow, the
 * amount wraps, and its auto margin still keeps it at the end.
 */
@Component({
  selector: 'ui-price-lines',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (line of priceLines(); track line.label) {
        <div>
          <dt>{{ line.label }}</dt>
          <dd>{{ formatRupees(line.amount) }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      column-gap: 16px;
      padding-block: 5px;
    }
    dt {
      flex: 1 1 9rem;
      color: var(--price-label, var(--text-soft));
    }
    dd {
      margin-inline-start: auto;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class PriceLinesComponent {
  readonly priceLines = input.required<readonly PriceLine[]>();
  protected readonly formatRupees = formatRupees;
}
