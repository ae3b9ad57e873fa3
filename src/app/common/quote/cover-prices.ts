import { signal } from '@angular/core';
import { PriceByCover } from '../session/page-models';

/**
 * What each cover adds. The back ends only tell the price of everything together, so a cover's own
 * price is known once it alone was switched between two prices.
 */
export class CoverPrices {
  private readonly switched = new Map<string, boolean>();
  private otherChange = false;
  readonly known = signal<PriceByCover>({});

  noteSwitch(cover: string, on: boolean): void {
    if (!this.switched.delete(cover)) this.switched.set(cover, on);
  }

  /** The next price tells nothing about a single cover. */
  noteOtherChange(): void {
    this.otherChange = true;
  }

  /** For a change that makes the covers themselves cost more or less. */
  forget(): void {
    this.known.set({});
  }

  /** Prices for each term; NaN while there is none. */
  compare(before: readonly number[], now: readonly number[]): void {
    const [one, another] = this.switched;
    if (one && !another && !this.otherChange) {
      const [cover, on] = one;
      const added = now.map((price, term) => (price - before[term]) * (on ? 1 : -1));
      this.known.update((known) => ({ ...known, [cover]: added }));
    }
    this.switched.clear();
    this.otherChange = false;
  }
}
