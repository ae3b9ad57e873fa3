/*
 * Shows a choice between texts as a group of options in a section. It keeps no selection itself:
 * options and selection are read from the current record, and a click goes to the quote editor,
 * which changes that record.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { SectionComponent } from '../look/section.component';
import { PricedChoice } from './priced-choice';
import { QuoteEditor } from './quote-editor';

@Component({
  selector: 'ui-priced-choice',
  imports: [ChoiceComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = quoteEditor().currentSale.value();
    <ui-section hasSingleOptionGroup [heading]="heading()" [hint]="hint()">
      <ui-choice
        hidesLabel
        [label]="heading()"
        [options]="pricedChoice().options(quote)"
        [disabled]="disabled()"
        [value]="pricedChoice().selection(quote)"
        (valueChange)="quoteEditor().chooseOption(pricedChoice(), $event!)"
      />
      <ng-content />
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PricedChoiceComponent<R extends QuoteFlags> {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  readonly pricedChoice = input.required<PricedChoice<R>>();
  /**
   * Also labels the option group, which hides its label because the section already shows this
   * text.
   */
  readonly heading = input.required<string>();
  readonly hint = input('');
  readonly disabled = input(false);
}
