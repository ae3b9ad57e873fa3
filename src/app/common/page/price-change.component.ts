/*
 * Compares the record's premium with the `priceBefore` entry of the page model and shows one
 * status sentence when the two differ.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { rupees } from '../fields/money';
import { OpenRecord } from '../record/open-record';
import { ModelDataService } from '../session/model-data.service';

/** Tells that the price is another one than on the screen before, and why. */
@Component({
  selector: 'ui-price-change',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (text(); as text) {
      <p role="status">{{ text }}</p>
    }
  `,
})
export class PriceChangeComponent {
  readonly record = input.required<OpenRecord<object>>();

  private readonly before = inject(ModelDataService).getPageModel('priceBefore');
  protected readonly text = computed(() => {
    const price = this.record().premium();
    // An empty text renders no paragraph: without an earlier price, while the premium is 0, or
    // when both are equal. With 2183 before and 2300 now, the sentence names 2300 first.
    if (!this.before || !price || price === this.before.premium) return '';
    const { premium, step } = this.before;
    return `The price has changed with your entries under “${step}”: ${rupees(price)}, not ${rupees(premium)}`;
  });
}
