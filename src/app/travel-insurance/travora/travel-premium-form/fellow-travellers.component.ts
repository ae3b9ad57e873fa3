import { ChangeDetectionStrategy, Component, computed, input, model, OnInit } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { CounterComponent } from '../../../common/fields/counter.component';
import { injectRemoveRowAndMoveFocus } from '../../../common/fields/row-removal';
import { IconComponent } from '../../../common/look/icon.component';
import { getPersonName } from '../../../common/record-people/people';
import { getRemovedTravellerNames, Traveller } from '../../shared/travellers';

const MAX_FELLOW_TRAVELLERS = 9;

/**
 * Field for the number of people who travel with the proposer. People whose names are known can be removed
 * individually.
 */
@Component({
  selector: 'app-fellows',
  imports: [CounterComponent, IconComponent, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-counter
      label="Other travellers"
      [isAtMaximum]="fellowTravellerIndexes().length === maxFellowTravellers"
      [value]="fellowTravellerIndexes().length"
      (valueChange)="addOrRemoveFellowTraveller($event)"
    />
    @for (one of remainingNamedFellowTravellers(); track one.index) {
      <div role="group" tabindex="-1" [attr.aria-label]="one.name">
        {{ one.name }}
        <button
          matIconButton
          type="button"
          [attr.aria-label]="'Remove ' + one.name"
          (click)="removeRow(this, $index)"
        >
          <ui-icon name="trash" />
        </button>
      </div>
    }
    @if (removedTravellerNames(); as names) {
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
export class FellowTravellersComponent implements OnInit {
  /** The travellers when the form opened. The first one is the proposer. */
  readonly initialTravellers =
    input.required<readonly Pick<Traveller, 'firstName' | 'lastName'>[]>();
  /** The people who travel with the proposer, as indexes in the initial list. New travellers have higher indexes. */
  readonly fellowTravellerIndexes = model.required<readonly number[]>();

  protected readonly maxFellowTravellers = MAX_FELLOW_TRAVELLERS;
  protected readonly removeRow = injectRemoveRowAndMoveFocus();
  /**
   * The highest index of a person who was removed by name. New travellers get higher ones, so that they don't get the
   * removed person's details.
   */
  private highestRemovedTravellerIndex = 0;
  private readonly namedFellowTravellers = computed(() =>
    this.initialTravellers()
      .map(({ firstName, lastName }, index) => ({
        index,
        name: getPersonName({ firstName, lastName }),
      }))
      .filter(({ index, name }) => index && name),
  );
  protected readonly remainingNamedFellowTravellers = computed(() =>
    this.namedFellowTravellers().filter(({ index }) =>
      this.fellowTravellerIndexes().includes(index),
    ),
  );
  protected readonly removedTravellerNames = computed(() =>
    getRemovedTravellerNames(this.initialTravellers(), [0, ...this.fellowTravellerIndexes()]),
  );

  ngOnInit(): void {
    // After a reload, the draft doesn't say which of the missing travellers were removed by name, so all count as such.
    const missingIndexes = [...this.initialTravellers().keys()].filter(
      (index) => index && !this.fellowTravellerIndexes().includes(index),
    );
    this.highestRemovedTravellerIndex = Math.max(0, ...missingIndexes);
  }

  removeAt(rowIndex: number): void {
    const { index: removedIndex } = this.remainingNamedFellowTravellers()[rowIndex];
    this.highestRemovedTravellerIndex = Math.max(removedIndex, this.highestRemovedTravellerIndex);
    this.fellowTravellerIndexes.update((indexes) =>
      indexes.filter((index) => index !== removedIndex),
    );
  }

  protected addOrRemoveFellowTraveller(newCount: number): void {
    const indexes = this.fellowTravellerIndexes();
    const nextIndex = Math.max(0, ...indexes, this.highestRemovedTravellerIndex) + 1;
    this.fellowTravellerIndexes.set(
      newCount > indexes.length ? [...indexes, nextIndex] : indexes.slice(0, newCount),
    );
  }
}
