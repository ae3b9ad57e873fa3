import { signal } from '@angular/core';

/**
 * What each cover adds. The back ends only tell the price of everything together, so a cover's own
 * price is known once it alone was switched between two prices.
 */
export class CoverPrices<C> {
  private readonly switched = new Set<C>();
  private otherChange = false;
  private readonly known = signal<ReadonlyMap<C, readonly number[]>>(new Map());

  /** For each term; undefined while it is not known. */
  of(cover: C): readonly number[] | undefined {
    return this.known().get(cover);
  }

  noteSwitch(cover: C): void {
    if (!this.switched.delete(cover)) this.switched.add(cover);
  }

  /** The next price tells nothing about a single cover. */
  noteOtherChange(): void {
    this.otherChange = true;
  }

  /** For a change that makes the covers themselves cost more or less. */
  forget(): void {
    this.known.set(new Map());
  }

  /** Prices for each term; NaN while there is none. */
  compare(before: readonly number[], now: readonly number[], isOn: (cover: C) => boolean): void {
    const [cover, another] = this.switched;
    if (cover && !another && !this.otherChange) {
      const added = now.map((price, term) => (price - before[term]) * (isOn(cover) ? 1 : -1));
      this.known.update((known) => new Map(known).set(cover, added));
    }
    this.switched.clear();
    this.otherChange = false;
  }
}
