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

  noteSwitch(cover: string, on: boolean): void {
    if (!this.switchedCovers.delete(cover)) this.switchedCovers.set(cover, on);
  }

  /** The next price tells nothing about a single cover. */
  noteOtherChange(): void {
    this.hasOtherChange = true;
  }

  /** For a change that makes the covers themselves cost more or less. */
  clear(): void {
    this.prices.set({});
  }

  /** Prices for each term; NaN while there is none. */
  update(before: readonly number[], now: readonly number[]): void {
    const [one, another] = this.switchedCovers;
    if (one && !another && !this.hasOtherChange) {
      const [cover, on] = one;
      const added = now.map((price, term) => (price - before[term]) * (on ? 1 : -1));
      this.prices.update((prices) => ({ ...prices, [cover]: added }));
    }
    this.switchedCovers.clear();
    this.hasOtherChange = false;
  }
}
