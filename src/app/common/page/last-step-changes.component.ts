import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { formatRupees } from '../fields/money';
import { isPaid } from '../product/paid';
import { getStepPosition } from '../product/screen-addresses';
import { CurrentSale } from '../record/current-sale';
import { isSamePrice } from '../record/last-step';

/**
 * Tells the user how the entries on the previous screen have changed the price and the covers. Hidden once the quote is
 * paid, so that nobody thinks that the wrong amount was charged.
 */
@Component({
  selector: 'ui-last-step-changes',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (text of changeTexts(); track $index) {
      <p role="status">{{ text }}</p>
    }
  `,
})
export class LastStepChangesComponent {
  readonly currentSale = input.required<CurrentSale<object>>();

  private readonly pageAddress = inject(Router).url.split('?')[0];

  protected readonly changeTexts = computed(() => {
    const { product, localState, value } = this.currentSale();
    const record = value();
    const lastStepChanges = localState.lastStep;
    const stepName = lastStepChanges && getStepPosition(product, lastStepChanges.address).stepName;
    if (!stepName || isPaid(record) || lastStepChanges.address === this.pageAddress) return [];
    const reasonText = ` because of your entries under “${stepName}”`;
    const { price } = lastStepChanges;
    const priceReasonText = price?.isShared ? '' : reasonText;
    // False if the new price isn't known yet, or if the price has changed again since.
    const isPriceCurrent = !!price?.now && isSamePrice(price.now, product.premium(record));
    const currentCovers = product.extraCovers?.(record) ?? [];
    const addedCovers =
      lastStepChanges.added?.filter((cover) => currentCovers.includes(cover)) ?? [];
    const addedText = addedCovers.length ? `. Added: ${addedCovers.join(', ')}` : '';
    const droppedCovers = lastStepChanges.dropped.filter((cover) => !currentCovers.includes(cover));
    return [
      lastStepChanges.news ? `${lastStepChanges.news}. Check the proposal again` : '',
      isPriceCurrent
        ? `The price has changed${priceReasonText}: ${formatRupees(price.now)}, not ${formatRupees(price.before)}${addedText}`
        : '',
      droppedCovers.length ? `Switched off${reasonText}: ${droppedCovers.join(', ')}` : '',
    ].filter((text) => text);
  });
}
