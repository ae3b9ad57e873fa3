/*
 * Shows a checkbox for each person and keeps the ids of the ticked people in a form control that
 * the parent owns. A click goes through `togglePerson` to the control, and the template reads the
 * value back through `controlState` to set the ticks and icons. The same state supplies the error
 * message under the boxes.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { createControlState } from '../fields/control-state';
import { FieldDirective } from '../fields/field.directive';
import { IconComponent } from '../look/icon.component';
import { Person } from './relations';

/**
 * Shared by all instances on the page, so that no two groups get the same name.
 */
let lastId = 0;

/** Asks which people an answer is about, for example who smokes. */
@Component({
  selector: 'ui-people-choice',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent],
  template: `
    <fieldset [attr.aria-describedby]="controlState.error() ? groupName + 'e' : null">
      <legend>{{ legend() }}</legend>
      <div>
        @for (person of selectablePeople(); track person.id) {
          @let chosen = !!controlState.value()?.includes(person.id);
          <label
            ><input
              type="checkbox"
              [name]="groupName"
              [checked]="chosen"
              (change)="togglePerson(person.id)"
            />
            <span>
              @if (chosen) {
                <ui-icon name="check" />
              }
              {{ person.name }}
            </span></label
          >
        }
      </div>
      @if (controlState.error()) {
        <p class="error" [id]="groupName + 'e'">{{ controlState.error() }}</p>
      }
    </fieldset>
  `,
  hostDirectives: [{ directive: FieldDirective, inputs: ['control', 'label: question'] }],
  styleUrl: '../fields/options.css',
  styles: `
    legend {
      padding: 0;
      margin-block-end: 8px;
      font-size: 0.9375rem;
      color: var(--text-soft);
    }
    div {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    input + span {
      display: flex;
      align-items: center;
      gap: 6px;
      min-block-size: 44px;
      padding-inline: 16px;
      border-radius: 22px;
      --icon: 18px;
    }
    input:checked + span {
      padding-inline-start: 13px;
      font-weight: 650;
    }
    input:checked + span ui-icon {
      color: var(--accent);
    }
    .error {
      margin-block-start: 6px;
    }
  `,
})
export class PeopleChoiceComponent {
  /** The question as shown in the page's list of errors. */
  readonly question = input.required<string>();
  readonly legend = input('Who?');
  readonly selectablePeople = input.required<readonly Person[]>();
  /**
   * Holds person ids in the order in which they were ticked, not in the order shown.
   */
  readonly control = input.required<FormControl<string[]>>();

  protected readonly controlState = createControlState<string[]>(this.control, this.question);
  /**
   * Also the base of the error's element id: "who-3" gives "who-3e", which `aria-describedby`
   * refers to.
   */
  protected readonly groupName = `who-${++lastId}`;

  protected togglePerson(id: string): void {
    const { value } = this.control();
    // Builds a new array and leaves the old value untouched. With ['a', 'b'], toggling 'a' gives
    // ['b'], and toggling 'c' gives ['a', 'b', 'c']. Ids of people who aren't selectable now stay
    // in the value.
    const chosenIds = value.includes(id)
      ? value.filter((otherId) => otherId !== id)
      : [...value, id];
    this.control().setValue(chosenIds);
  }
}
