/*
 * Lets the user pick one of several policy periods, each shown with its price and a note. The
 * parent passes in the terms and flags, and shares the selection through a two-way binding: a
 * change writes the term's years to `value`, which in turn decides which radio button is checked.
 * Nothing is calculated here except the rounding of the prices.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { rupees } from '../fields/money';

/**
 * `years` also identifies the term: the list is tracked by it and the selection is compared with
 * it as text. It must therefore be unique, and written as '1' for the singular "year" to appear.
 */
export interface Term {
  /** In years */
  years: string;
  /** Without a price it can't be chosen. */
  price?: number;
  /**
   * Shown below the price. While the prices are old, it is hidden for terms that can be chosen,
   * but its line keeps its height.
   */
  note: string;
}

/** The policy periods with their prices, side by side. */
@Component({
  selector: 'ui-terms',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset [class.old]="old()">
      <legend>How long?</legend>
      @for (term of terms(); track term.years) {
        <label>
          <input
            type="radio"
            name="term"
            [checked]="value() === term.years"
            [disabled]="locked() || !term.price"
            (change)="value.set(term.years)"
          />
          <span>
            <b>{{ term.years }} {{ term.years === '1' ? 'year' : 'years' }}</b>
            <strong>{{ money(term.price) }}</strong>
            <small>{{ term.note }}</small>
          </span>
        </label>
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      gap: 8px;
    }
    legend {
      position: absolute;
      clip-path: inset(50%);
      inline-size: 1px;
      block-size: 1px;
      overflow: hidden;
    }
    label {
      position: relative;
      cursor: pointer;
      display: grid;
    }
    input {
      position: absolute;
      inset: 0;
      opacity: 0;
      margin: 0;
      cursor: pointer;
    }
    span {
      display: grid;
      align-content: start;
      gap: 2px;
      padding: 13px 6px;
      text-align: center;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
      line-height: 1.25rem;
    }
    b {
      font-weight: 600;
      font-size: 0.9375rem;
    }
    strong {
      font-size: clamp(0.9375rem, 4.85vw, 1.1875rem);
      line-height: 1.625rem;
      font-variant-numeric: tabular-nums;
      letter-spacing: -0.01em;
    }
    small {
      color: var(--text-soft);
      font-size: 0.8125rem;
      line-height: 1.125rem;
    }
    input:checked + span {
      border: 2px solid var(--accent);
      padding: 12px 5px;
      background: var(--tint);
    }
    input:checked + span strong {
      color: var(--accent);
    }
    input:checked + span small {
      color: var(--text);
    }
    input:focus-visible + span {
      outline: 3px solid var(--accent);
      outline-offset: 2px;
    }
    input:disabled {
      cursor: default;
    }
    input:disabled:not(:checked) + span {
      border-style: dashed;
      background: none;
      color: var(--text-soft);
    }
    .old strong,
    .old input:checked + span strong {
      color: var(--text-soft);
      font-weight: 400;
    }
    small {
      min-block-size: 1.125rem;
    }
    .old input:enabled + span small {
      visibility: hidden;
    }
  `,
})
export class TermsComponent {
  /**
   * Shown in the given order, in three columns. A fourth term would start a second row.
   */
  readonly terms = input.required<readonly Term[]>();
  /**
   * Holds the `years` of the chosen term. A value that matches none of the terms leaves all radio
   * buttons unchecked.
   */
  readonly value = model.required<string>();
  /** The prices are out of date. */
  readonly old = input(false, { transform: booleanAttribute });
  /**
   * Disables all terms, whether or not they have a price. The chosen one keeps its highlighted
   * border, because the dashed style leaves out checked buttons. The bare attribute `locked`
   * counts as true.
   */
  readonly locked = input(false, { transform: booleanAttribute });

  /** Whole rupees, so that three prices fit side by side on a phone. */
  protected money(price?: number): string {
    // Only a missing price becomes a dash. A price of 0 is formatted, although its term can't be
    // chosen.
    return price === undefined ? '–' : rupees(Math.round(price));
  }
}
