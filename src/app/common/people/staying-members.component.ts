/*
 * Asks who stays insured, but only while the family rules find candidates for the given family and
 * members. Both the candidates and the legend are derived from these two inputs, so they change
 * together.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import {
  Family,
  findPeopleWhoMayStay,
  getStayingMembersError,
  PossibleMember,
} from './family.rules';
import { PeopleChoiceComponent } from './people-choice.component';

/** When the family gets smaller, asks who stays insured. The control needs `createStayingMembersValidator`. */
@Component({
  selector: 'ui-staying-members',
  imports: [PeopleChoiceComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (stayingCandidates().length) {
      <ui-people-choice
        question="Who should stay covered?"
        [legend]="legend()"
        [selectablePeople]="stayingCandidates()"
        [control]="control()"
      />
    }
  `,
  styles: `
    :host {
      display: contents; /* leaves no gap while there is nothing to ask */
    }
  `,
})
export class StayingMembersComponent {
  readonly family = input.required<Family>();
  /** The current members, and former members who may return. */
  readonly members = input.required<readonly PossibleMember[]>();
  /**
   * Belongs to the parent. Hiding the question leaves its value as it is.
   */
  readonly control = input.required<FormControl<string[]>>();

  protected readonly stayingCandidates = computed(() =>
    findPeopleWhoMayStay(this.family(), this.members()),
  );
  /**
   * Passes an empty choice, so the text describes the situation before anybody is ticked and
   * doesn't change with each tick. It is only computed while the question is shown.
   */
  protected readonly legend = computed(
    () => `Who should stay covered? ${getStayingMembersError(this.family(), this.members(), [])}`,
  );
}
