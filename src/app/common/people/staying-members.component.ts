import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Family, membersToChooseFrom, PossibleMember, stayingErrorText } from './family.rules';
import { PeopleChoiceComponent } from './people-choice.component';

/** Asks who stays as long as fewer do than are known by name. The rule of its control is `stayingMembersValidator`. */
@Component({
  selector: 'ui-staying-members',
  imports: [PeopleChoiceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (candidates().length) {
      <ui-people-choice
        question="Who should stay covered?"
        [legend]="legend()"
        [people]="candidates()"
        [control]="control()"
      />
    }
  `,
  styles: `
    :host {
      display: contents; /* most of the time there is nothing to ask, nor a gap */
    }
  `,
})
export class StayingMembersComponent {
  readonly family = input.required<Family>();
  /** Also those who have left. */
  readonly members = input.required<readonly PossibleMember[]>();
  readonly control = input.required<FormControl<string[]>>();

  protected readonly candidates = computed(() =>
    membersToChooseFrom(this.family(), this.members()),
  );
  protected readonly legend = computed(
    () => `Who should stay covered? ${stayingErrorText(this.family(), this.members(), [])}`,
  );
}
