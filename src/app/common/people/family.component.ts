/*
 * Lets the user put together the list of insured relations, with one entry for each person. The
 * family is read from the form control or, without one, from `value`, and changes from the
 * checkboxes, counters and dialog all go through `setFamily`, which writes to both. Two linked
 * signals remember what was there before: one keeps the boxes of removed relations visible, the
 * other keeps the places of removed people. Relations without a box or counter are offered in the
 * dialog, and move out of it once they are chosen.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  signal,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatDialog } from '@angular/material/dialog';
import { createControlState } from '../fields/control-state';
import { CounterComponent } from '../fields/counter.component';
import { IconComponent } from '../look/icon.component';
import {
  countChildren,
  countPeopleWithRelation,
  Family,
  withFormerMembers,
  withRelationCount,
} from './family.rules';
import { CHILD_RELATIONS, formatRelation, isChild, pluralizeRelation } from './relations';
import { RelativesDialogComponent } from './relatives-dialog.component';

/**
 * These have a box or counter from the start, provided that they are selectable. The order on the
 * page comes from `selectableRelations`, not from this list.
 */
const COMMON_RELATIONS = ['Self', 'Spouse', 'Father', 'Mother', ...CHILD_RELATIONS];

/**
 * Asks who is insured, with checkboxes for close relatives, counters for children, and a dialog for other relatives.
 */
@Component({
  selector: 'ui-family',
  imports: [CounterComponent, IconComponent, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (familyControlState.disabled()) {
      <p>{{ familyText() }}</p>
    } @else {
      <fieldset [attr.aria-describedby]="errorText() ? 'family-error' : null">
        @for (relation of shownRelationsWithCheckbox(); track relation) {
          <label [class.long]="hasLongWord(relation)">
            <input
              #box
              type="checkbox"
              [checked]="family().includes(relation)"
              [disabled]="isFamilyFullForRelation(relation) && !family().includes(relation)"
              (change)="setRelationCount(relation, box.checked ? 1 : 0)"
            />
            <span
              ><i><ui-icon name="check" /></i>{{ formatRelation(relation) }}</span
            >
          </label>
        }
        @for (relation of shownRelationsWithCounter(); track relation) {
          <ui-counter
            [label]="pluralizeRelation(relation)"
            [isAtMaximum]="isFamilyFullForRelation(relation)"
            [value]="countMembersWithRelation(relation)"
            (valueChange)="setRelationCount(relation, $event)"
          />
        }
      </fieldset>
      @if (errorText()) {
        <p class="error" id="family-error">{{ errorText() }}</p>
      }
      @if (relationsForDialog().length) {
        <button matButton type="button" (click)="openRelativesDialog()">
          <ui-icon matButtonIcon name="plus" />Add another relative
        </button>
      }
    }
  `,
  host: { '[class.wrong]': '!!errorText()', '[attr.data-label]': 'label()' },
  styleUrl: '../fields/options.css',
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
    fieldset {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, max(7rem, 50% - 5px)), 1fr));
      gap: 10px;
      min-inline-size: 0;
    }
    ui-counter {
      grid-column: 1 / -1;
    }
    span {
      display: flex;
      align-items: center;
      gap: 10px;
      min-block-size: 52px;
      padding: 4px 14px;
      line-height: 1.25rem;
    }
    i {
      display: grid;
      place-items: center;
      flex: none;
      inline-size: 22px;
      block-size: 22px;
      border: 1.5px solid var(--edge);
      border-radius: 6px;
      --icon: 16px;
    }
    input:not(:checked) + span ui-icon {
      visibility: hidden; /* a transparent icon would show in high-contrast mode */
    }
    input:checked + span {
      font-weight: 650;
    }
    input:checked + span i {
      background: var(--accent);
      border-color: var(--accent);
      color: var(--mat-sys-on-primary);
    }
    input:disabled + span {
      border-style: dashed;
      color: var(--text-soft);
    }
    @media (min-width: 720px) {
      fieldset {
        grid-template-columns: repeat(auto-fill, minmax(max(7rem, 25% - 8px), 1fr));
      }
      ui-counter,
      .long {
        grid-column: span 2;
      }
    }
  `,
})
export class FamilyComponent {
  /** The form control for the family. Outside a form, bind `value` and `valueErrorText` instead. */
  readonly control = input<FormControl<Family>>();
  /**
   * With a `control`, this is still updated on each change made here, so `valueChange` is emitted
   * in both cases.
   */
  readonly value = model<Family>([]);
  readonly valueErrorText = input('');
  /** The name of this field in the page's list of errors. */
  readonly label = input('Family');
  /** The relations that can be insured, in the back end's spelling. */
  readonly selectableRelations = input.required<readonly string[]>();
  /** Relations with a counter instead of a checkbox, because several people can have them. */
  readonly relationsWithCounter = input(CHILD_RELATIONS);
  readonly maxChildren = input(Infinity);
  /**
   * Counts everybody, including the children, so both limits apply to a child.
   */
  readonly maxPeople = input(Infinity);

  private readonly dialogService = inject(MatDialog);
  /**
   * The template can call only members of the class, so the imported functions are made available
   * here.
   */
  protected readonly formatRelation = formatRelation;
  protected readonly pluralizeRelation = pluralizeRelation;
  protected readonly familyControlState = createControlState<Family>(
    this.control,
    signal('family'),
  );
  /**
   * An empty error text from the control falls through to `valueErrorText`.
   */
  protected readonly errorText = computed(
    () => this.familyControlState.error() || this.valueErrorText(),
  );
  /**
   * An empty family in the control is a value too, so `??` doesn't replace it with `value`.
   */
  protected readonly family = computed(() => this.familyControlState.value() ?? this.value());
  protected readonly familyText = computed(() => this.family().map(formatRelation).join(', '));
  /**
   * The relations that have a checkbox or counter. A relation that is removed from the family stays visible, so that a
   * second tap can undo the removal.
   */
  private readonly shownRelations = linkedSignal<Family, readonly string[]>({
    source: this.family,
    // `previous.value` is the list shown last. If "Uncle" came from the dialog and is then
    // unticked, it is no longer in `family` but still in that list, so its box stays. Filtering
    // `selectableRelations` keeps the order stable and drops relations that can't be selected any
    // more.
    computation: (family, previous) =>
      this.selectableRelations().filter((relation) =>
        [...COMMON_RELATIONS, ...family, ...(previous?.value ?? [])].includes(relation),
      ),
  });
  /**
   * A linked signal is computed when it is read. `setRelationCount` reads it before it changes the
   * family, so somebody who is about to be removed is recorded first.
   */
  private readonly familyWithFormerMembers = linkedSignal<Family, Family>({
    source: this.family,
    // After Self, Spouse, Aunt loses the spouse, this still holds all three in that order. A
    // spouse who is ticked again therefore returns to second place instead of following the aunt.
    computation: (family, previous) => withFormerMembers(family, previous?.value ?? []),
  });
  protected readonly shownRelationsWithCheckbox = computed(() =>
    this.shownRelations().filter((relation) => !this.relationsWithCounter().includes(relation)),
  );
  protected readonly shownRelationsWithCounter = computed(() =>
    this.shownRelations().filter((relation) => this.relationsWithCounter().includes(relation)),
  );
  /**
   * This is the exact rest of `shownRelations`, so no relation is offered both on the page and in
   * the dialog. The button disappears when nothing is left.
   */
  protected readonly relationsForDialog = computed(() =>
    this.selectableRelations().filter((relation) => !this.shownRelations().includes(relation)),
  );

  /** Whether the relation's label, such as "Grandmother", is too wide for a quarter of the form. */
  protected hasLongWord(relation: string): boolean {
    // "Grandmother" has exactly 11 letters. Spaces and hyphens end a run, so "Father in Law"
    // doesn't match, as its label can wrap.
    return /\w{11}/.test(relation);
  }

  protected countMembersWithRelation(relation: string): number {
    return countPeopleWithRelation(this.family(), relation);
  }

  /**
   * With at most 4 people and 2 children, Self, Son, Son is full for another son but not for a
   * spouse. The template still lets a ticked box be unticked in a full family. Pass `family` to
   * test a list that isn't set yet.
   */
  protected isFamilyFullForRelation(relation: string, family = this.family()): boolean {
    const hasMaximumChildren = countChildren(family) >= this.maxChildren();
    return family.length >= this.maxPeople() || (isChild(relation) && hasMaximumChildren);
  }

  /**
   * `count` is the new total for the relation, not the difference: a checkbox sends 1 or 0, a
   * counter its value.
   */
  protected setRelationCount(relation: string, count: number): void {
    this.setFamily(
      withRelationCount(this.family(), relation, count, this.familyWithFormerMembers()),
    );
  }

  protected openRelativesDialog(): void {
    this.dialogService
      .open<RelativesDialogComponent, Family, Family>(RelativesDialogComponent, {
        data: this.relationsForDialog(),
        width: '480px',
        maxWidth: 'calc(100vw - 24px)',
      })
      .afterClosed()
      .subscribe((chosenRelatives) => {
        // Closing the dialog with Escape or a click outside gives `undefined`, which also ends
        // here.
        if (!chosenRelatives) return; // '' after "Cancel"
        // Each relative is checked against the family that already includes the ones before. With
        // room for 3 people, Self and Spouse plus the choice of Uncle and Aunt gives Self, Spouse,
        // Uncle, and the aunt is left out.
        const addRelativeIfAllowed = (family: Family, relative: string) =>
          this.isFamilyFullForRelation(relative, family)
            ? family
            : withRelationCount(family, relative, 1);
        // The family is read when the dialog closes, so the relatives are added to its current
        // state.
        this.setFamily(chosenRelatives.reduce(addRelativeIfAllowed, this.family()));
      });
  }

  private setFamily(family: Family): void {
    // Without a control only `value` changes. With one, the control has to be set as well, because
    // `family` prefers its value.
    this.control()?.setValue(family);
    this.value.set(family);
  }
}
