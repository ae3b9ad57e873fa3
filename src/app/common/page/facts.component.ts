/*
 * Shows pairs of label and value as a definition list, with a fixed label column that is wider
 * from 720px on.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * The label, then the value. Labels must be unique within a list, because the template tracks the
 * rows by them.
 */
export type Fact = [string, string];

@Component({
  selector: 'ui-facts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<dl>
    @for (f of facts(); track f[0]) {
      <div>
        <dt>{{ f[0] }}</dt>
        <dd>{{ breakable(f[1]) }}</dd>
      </div>
    }
  </dl>`,
  styles: `
    div {
      display: grid;
      grid-template-columns: 104px minmax(0, 1fr);
      gap: 12px;
      padding-block: 7px;
    }
    div + div {
      border-block-start: 1px solid var(--line);
    }
    @media (min-width: 720px) {
      div {
        grid-template-columns: 160px minmax(0, 1fr);
      }
    }
    dt {
      color: var(--text-soft);
    }
    dd {
      overflow-wrap: anywhere;
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class FactsComponent {
  readonly facts = input.required<Fact[]>();

  /** A long e-mail address goes on in the next line with its "@". */
  protected breakable(text: string): string {
    // The zero-width space permits a line break without being visible. Only the first "@" gets
    // one, and a missing value passes through as undefined.
    return text?.replace('@', '\u200b@');
  }
}
