import { signal } from '@angular/core';
import { PriceByCover } from '../session/page-models';

/**
 * What each cover adds. The back ends only tell the price of everything together, so a cover's own
 * price is known once it alone was switched between two prices.
 */
export class CoverPrices {
  private readonly switchedCovers = new Map<string, boolean>();
  private hasOtherChange = false;
  readonly prices = signal<PriceByCover>({});

  noteSwitch(cover: string, isOn: boolean): void {
    if (!this.switchedCovers.delete(cover)) this.switchedCovers.set(cover, isOn);
  }

  /** The next price tells nothing about a single cover. */
  noteOtherChange(): void {
    this.hasOtherChange = true;
  }

  /** For a change that makes the covers themselves cost more or less. */
  clearPrices(): void {
    this.prices.set({});
  }

  /** Prices for each term; NaN while there is none. */
  updatePrices(previousPrices: readonly number[], currentPrices: readonly number[]): void {
    const [firstSwitch, secondSwitch] = this.switchedCovers;
    if (firstSwitch && !secondSwitch && !this.hasOtherChange) {
      const [cover, isOn] = firstSwitch;
      const priceDifferences = currentPrices.map(
        (price, termIndex) => (price - previousPrices[termIndex]) * (isOn ? 1 : -1),
      );
      this.prices.update((prices) => ({ ...prices, [cover]: priceDifferences }));
    }
    this.switchedCovers.clear();
    this.hasOtherChange = false;
  }
}
