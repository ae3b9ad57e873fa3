import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { CounterComponent } from '../../../common/fields/counter.component';
import { injectRowRemoval } from '../../../common/fields/row-removal';
import { IconComponent } from '../../../common/look/icon.component';
import { nameOf } from '../../../common/record-people/people';
import { removedNames, Traveller } from '../../shared/travellers';

const MAX_FELLOWS = 9;

/** Who travels along with the proposer. Those who have names can be left out one by one. */
@Component({
  selector: 'app-fellows',
  imports: [CounterComponent, IconComponent, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-counter
      label="Other travellers"
      [full]="places().length === maxFellows"
      [value]="places().length"
      (valueChange)="setCount($event)"
    />
    @for (one of stayingFellows(); track one.place) {
      <div role="group" tabindex="-1" [attr.aria-label]="one.name">
        {{ one.name }}
        <button
          matIconButton
          type="button"
          [attr.aria-label]="'Remove ' + one.name"
          (click)="remove(this, $index)"
        >
          <ui-icon name="trash" />
        </button>
      </div>
    }
    @if (removedNames(); as names) {
      <p role="status">No longer travelling: {{ names }}</p>
    }
  `,
  host: { class: 'stack' },
  styles: `
    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding-inline-start: 16px;
    }
  `,
})
export class FellowTravellersComponent {
  /** The travellers when the form opened, the proposer first. */
  readonly before = input.required<readonly Pick<Traveller, 'firstName' | 'lastName'>[]>();
  /** Among them, in their order, or behind them for somebody new. */
  readonly places = model.required<readonly number[]>();

  protected readonly maxFellows = MAX_FELLOWS;
  protected readonly remove = injectRowRemoval();
  /** Whoever was left out by name doesn't come back with the next one. */
  private lastRemoved = 0;
  private readonly namedFellows = computed(() =>
    this.before()
      .map(({ firstName, lastName }, place) => ({ place, name: nameOf({ firstName, lastName }) }))
      .filter(({ place, name }) => place && name),
  );
  protected readonly stayingFellows = computed(() =>
    this.namedFellows().filter(({ place }) => this.places().includes(place)),
  );
  protected readonly removedNames = computed(() =>
    removedNames(this.before(), [0, ...this.places()]),
  );

  removeAt(at: number): void {
    const { place } = this.stayingFellows()[at];
    this.lastRemoved = Math.max(place, this.lastRemoved);
    this.places.update((places) => places.filter((one) => one !== place));
  }

  protected setCount(newCount: number): void {
    const places = this.places();
    const next = Math.max(0, ...places, this.lastRemoved) + 1;
    this.places.set(newCount > places.length ? [...places, next] : places.slice(0, newCount));
  }
}
