/*
 * Shows the policy periods of a quote as radio buttons with their prices. The component keeps no
 * state: options, selection, lock and price status are read from the quote editor, and a choice
 * goes back to it through `chooseTerm`. The checked button then follows from the editor's selected
 * term.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { formatRupees } from '../fields/money';
import { SectionComponent } from '../look/section.component';
import { QuoteEditor } from './quote-editor';

/**
 * A term can be chosen if it has a price or is priced on request, unless the plan is locked. A
 * term on request without a price asks the user to choose it, but with a locked plan it shows a
 * dash and its note, because choosing is impossible. While the price isn't current, the class
 * `old` greys the prices and hides the notes of enabled terms. It uses `visibility`, so that the
 * notes keep their space and the layout doesn't jump.
 */
@Component({
  selector: 'ui-term-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SectionComponent],
  template: `
    <ui-section hasSingleOptionGroup heading="For how many years?">
      <fieldset [class.old]="!quoteEditor().currentSale.isPriceCurrent()">
        <legend class="unseen">For how many years?</legend>
        @for (term of quoteEditor().termOptions(); track term.years) {
          <label>
            <input
              type="radio"
              name="term"
              [checked]="quoteEditor().selectedTermYears() === term.years"
              [disabled]="quoteEditor().hasLockedPlan() || !(term.price || term.isPricedOnRequest)"
              (change)="quoteEditor().chooseTerm(term.years)"
            />
            <span>
              <b>{{ term.years }} {{ term.years === '1' ? 'year' : 'years' }}</b>
              @if (term.isPricedOnRequest && !term.price && !quoteEditor().hasLockedPlan()) {
                <small>Choose this term to see the price</small>
              } @else {
                <strong>{{ formatRoundedPrice(term.price) }}</strong>
                <small>{{ term.note }}</small>
              }
            </span>
          </label>
        }
      </fieldset>
    </ui-section>
  `,
  styleUrl: '../fields/options.css',
  styles: `
    :host {
      display: contents;
    }
    fieldset {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 5.5rem), 1fr));
      gap: 8px;
    }
    span {
      display: grid;
      align-content: start;
      gap: 2px;
      padding: 13px 6px;
      text-align: center;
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
    input:checked + span strong {
      color: var(--accent);
    }
    input:checked + span small {
      color: var(--text);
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
export class TermChoiceComponent<R extends QuoteFlags> {
  /**
   * Required, because the template calls the editor from the first rendering on. The type
   * parameter only passes the record type on to the editor.
   */
  readonly quoteEditor = input.required<QuoteEditor<R>>();

  /** Returns the price in whole rupees, so that three prices fit side by side on a phone. */
  protected formatRoundedPrice(price?: number): string {
    // Compares with undefined, so a price of 0 is formatted as an amount and not shown as a dash.
    // For example, 12345.5 is rounded to 12346 before formatting.
    return price === undefined ? '–' : formatRupees(Math.round(price));
  }
}
