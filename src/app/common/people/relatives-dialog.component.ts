/*
 * Lists the relations that the opener passes in as checkboxes, and collects the ticked ones in a
 * signal. The signal drives the label of the add button, its disabled state and the result of the
 * dialog. Cancel closes the dialog without passing on any relations.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MAT_DIALOG_DATA, MatDialogModule } from '@angular/material/dialog';
import { formatRelation } from './relations';

/** Dialog to add relatives who are rarely insured, such as an uncle. Closes with the chosen relations. */
@Component({
  selector: 'ui-relatives-dialog',
  imports: [MatButton, MatCheckbox, MatDialogModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 mat-dialog-title>Add another relative</h2>
    <mat-dialog-content>
      @for (relation of availableRelations; track relation) {
        <mat-checkbox (change)="addOrRemoveRelative(relation, $event.checked)">
          {{ formatRelation(relation) }}
        </mat-checkbox>
      }
    </mat-dialog-content>
    <mat-dialog-actions align="end">
      <button matButton type="button" mat-dialog-close>Cancel</button>
      <button
        matButton="filled"
        type="button"
        [disabled]="!chosenRelatives().length"
        [mat-dialog-close]="chosenRelatives()"
      >
        {{ addButtonLabel() }}
      </button>
    </mat-dialog-actions>
  `,
  styles: `
    mat-dialog-content {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      column-gap: 12px;
    }
  `,
})
export class RelativesDialogComponent {
  /**
   * Must not contain duplicates, because the list is tracked by the relation itself.
   */
  protected readonly availableRelations = inject<readonly string[]>(MAT_DIALOG_DATA);
  /**
   * A template can only call members of its class, so the imported function needs a field.
   */
  protected readonly formatRelation = formatRelation;
  /**
   * Keeps the spelling of the passed-in data, not the formatted one on screen, in the order of
   * ticking.
   */
  protected readonly chosenRelatives = signal<readonly string[]>([]);
  protected readonly addButtonLabel = computed(() => {
    const { length } = this.chosenRelatives();
    if (!length) return 'Add';
    return length === 1 ? 'Add 1 person' : `Add ${length} people`;
  });

  protected addOrRemoveRelative(relation: string, isChosen: boolean): void {
    // Returns a new array, because a signal doesn't notify its readers if it gets the same array
    // back.
    this.chosenRelatives.update((chosen) =>
      isChosen
        ? [...chosen, relation]
        : chosen.filter((otherRelation) => otherRelation !== relation),
    );
  }
}
