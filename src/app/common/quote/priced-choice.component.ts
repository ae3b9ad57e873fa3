import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { SectionComponent } from '../look/section.component';
import { PriceDesk } from './price-desk';
import { PricedChoice } from './priced-choice';

/** One of a few short answers, which changes the price. */
@Component({
  selector: 'ui-priced-choice',
  imports: [ChoiceComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = desk().record.value();
    <ui-section choice [heading]="heading()" [hint]="hint()">
      <ui-choice
        quiet
        [label]="heading()"
        [options]="choice().options(quote)"
        [disabled]="disabled()"
        [value]="choice().of(quote)"
        (valueChange)="desk().choose(choice(), $event!)"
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
  readonly desk = input.required<PriceDesk<R>>();
  readonly choice = input.required<PricedChoice<R>>();
  readonly heading = input.required<string>();
  readonly hint = input('');
  readonly disabled = input(false);
}
