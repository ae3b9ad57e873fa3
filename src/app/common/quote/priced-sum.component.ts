/*
 * Shows a choice between amounts as a slider in a section. The amounts and the selected one are
 * read from the current record, and a new value goes to the quote editor, which writes it through
 * the same choice object.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { formatRupeesShort } from '../fields/money';
import { SectionComponent } from '../look/section.component';
import { PricedChoice } from './priced-choice';
import { QuoteEditor } from './quote-editor';
import { SumSliderComponent } from './sum-slider.component';

@Component({
  selector: 'ui-priced-sum',
  imports: [SectionComponent, SumSliderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = quoteEditor().currentSale.value();
    <ui-section [heading]="heading()" [hint]="hint()">
      <ui-sum-slider
        [label]="heading()"
        [sums]="sumChoice().options(quote)"
        [formatAmount]="formatAmount()"
        [disabled]="disabled()"
        [value]="sumChoice().selection(quote)"
        (valueChange)="quoteEditor().chooseOption(sumChoice(), $event)"
      />
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PricedSumComponent<R extends QuoteFlags> {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  /**
   * Only the options are numbers. The selection, and the value handed to `choose`, are strings as
   * in every PricedChoice.
   */
  readonly sumChoice = input.required<PricedChoice<R, number>>();
  readonly heading = input('Sum insured');
  readonly hint = input('');
  readonly disabled = input(false);
  /**
   * Has to accept strings as well as numbers. A screen can pass its own function to word the
   * amounts differently.
   */
  readonly formatAmount = input<(amount: number | string) => string>(formatRupeesShort);
}
