import { signal } from '@angular/core';
import { PriceByCover } from '../session/page-models';

/**
 * Calculates what each cover adds to the price. Back ends return only the total price, so a cover's price is the
 * difference in the total after the user has switched only this cover on or off.
 */
export class CoverPrices {
  private readonly switchedCovers = new Map<string, boolean>();
  private hasNonCoverChange = false;
  readonly pricesByCover = signal<PriceByCover>({});

  trackCoverSwitch(coverName: string, isOn: boolean): void {
    if (!this.switchedCovers.delete(coverName)) this.switchedCovers.set(coverName, isOn);
  }

  /**
   * Call this when the user changes anything but a cover. The next difference in the total price is then not used as
   * the price of a cover.
   */
  markNonCoverChange(): void {
    this.hasNonCoverChange = true;
  }

  /** Call this after a change that affects the covers' prices, such as another plan. */
  clearPrices(): void {
    this.pricesByCover.set({});
  }

  /**
   * Calculates a cover's price from the total prices before and after it was switched on or off. Call this after each
   * price request. Both lists have a total for each term, or NaN for a term without a price.
   */
  deduceCoverPrice(previousPrices: readonly number[], currentPrices: readonly number[]): void {
    const [firstSwitch, secondSwitch] = this.switchedCovers;
    if (firstSwitch && !secondSwitch && !this.hasNonCoverChange) {
      const [coverName, isOn] = firstSwitch;
      const priceDifferences = currentPrices.map(
        (price, termIndex) => (price - previousPrices[termIndex]) * (isOn ? 1 : -1),
      );
      this.pricesByCover.update((prices) => ({ ...prices, [coverName]: priceDifferences }));
    }
    this.switchedCovers.clear();
    this.hasNonCoverChange = false;
  }
}
