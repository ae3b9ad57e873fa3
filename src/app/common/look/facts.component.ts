import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * What others may not read over somebody's shoulder is 'masked'. What not every saved quote tells is a 'detail'. `agreed`: as
 * much of the text as customers agree to, where the rest can be missing or corrected without another consent.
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

  /** A long e-mail address goes on in the next line with its "@"; "₹15 lakh" stays together. */
  protected withLineBreakHints(text: string): string {
    return text?.replace('@', '\u200b@').replace(/ (?=(lakh|crore)\b)/g, '\u00a0');
  }
}
