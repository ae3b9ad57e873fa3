import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { contestedIn, Family, Relative, stayingProblem } from './family.rules';
import { WhoComponent } from './who.component';

/** Asks who stays as long as fewer do than are known by name. The rule of its control is `stayersChosen`. */
@Component({
  selector: 'ui-stayers',
  imports: [WhoComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (contested().length) {
      <ui-who
        question="Who should stay covered?"
        [legend]="legend()"
        [people]="contested()"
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
export class StayersComponent {
  readonly family = input.required<Family>();
  /** Also those who have left. */
  readonly members = input.required<readonly Relative[]>();
  readonly control = input.required<FormControl<string[]>>();

  protected readonly contested = computed(() => contestedIn(this.family(), this.members()));
  protected readonly legend = computed(
    () => `Who should stay covered? ${stayingProblem(this.family(), this.members(), [])}`,
  );
}
