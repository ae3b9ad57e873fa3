import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { rupees } from '../fields/money';
import { isPaid } from '../product/paid';
import { positionOf } from '../product/screen-addresses';
import { isSamePrice } from '../record/last-step';
import { OpenRecord } from '../record/open-record';

/**
 * Tells what the step before has changed besides: the price, and covers that could not stay. Once that is paid,
 * it would read as if the wrong sum had been taken.
 */
@Component({
  selector: 'ui-last-step-changes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (text of texts(); track $index) {
      <p role="status">{{ text }}</p>
    }
  `,
})
export class LastStepChangesComponent {
  readonly record = input.required<OpenRecord<object>>();

  private readonly address = inject(Router).url.split('?')[0];

  protected readonly texts = computed(() => {
    const { product, notes, value } = this.record();
    const record = value();
    const step = notes.lastStep;
    const name = step && positionOf(product, step.address).name;
    if (!name || isPaid(record) || step.address === this.address) return [];
    const entries = ` because of your entries under “${name}”`;
    const { price } = step;
    const cause = price?.isShared ? '' : entries;
    // There may be none yet, or somebody else has changed it since.
    const isCurrent = !!price?.now && isSamePrice(price.now, product.premium(record));
    const covers = product.extraCovers?.(record) ?? [];
    const added = step.added?.filter((cover) => covers.includes(cover)) ?? [];
    const addedCovers = added.length ? `. Added: ${added.join(', ')}` : '';
    const dropped = step.dropped.filter((cover) => !covers.includes(cover));
    return [
      step.news ? `${step.news}. Check the proposal again` : '',
      isCurrent
        ? `The price has changed${cause}: ${rupees(price.now)}, not ${rupees(price.before)}${addedCovers}`
        : '',
      dropped.length ? `Switched off${entries}: ${dropped.join(', ')}` : '',
    ].filter((text) => text);
  });
}
