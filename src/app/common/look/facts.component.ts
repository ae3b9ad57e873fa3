import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * A label and its text in a summary. If the text changes, the customer has to accept the proposal again. The `mark`
 * makes exceptions: a 'masked' text can change, and a 'detail' can be missing in a saved quote. With `agreed`, only
 * changes of that text matter, not of the one shown.
 */
export type Fact = [
  label: string,
  text: string,
  mark?: 'masked' | 'detail' | { readonly agreed: string },
];

@Component({
  selector: 'ui-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<dl>
    @for (f of facts(); track $index) {
      <div>
        <dt>{{ f[0] }}</dt>
        <dd>{{ withLineBreakHints(f[1]) }}</dd>
      </div>
    }
  </dl>`,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      column-gap: 12px;
      padding-block: 7px;
    }
    div + div {
      border-block-start: 1px solid var(--line);
    }
    dt {
      flex: 0 0 6.5rem;
      color: var(--text-soft);
    }
    dd {
      flex: 1 1 8rem;
      min-inline-size: 0;
      overflow-wrap: anywhere;
      font-variant-numeric: tabular-nums;
    }
    @media (min-width: 720px) {
      dt {
        flex-basis: 10rem;
      }
    }
  `,
})
export class FactsComponent {
  readonly facts = input.required<readonly Fact[]>();

  /** Allows a line break before the "@" of an e-mail address, and prevents one within "₹15 lakh". */
  protected withLineBreakHints(text: string): string {
    return text?.replace('@', '\u200b@').replace(/ (?=(lakh|crore)\b)/g, '\u00a0');
  }
}
