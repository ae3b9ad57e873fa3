import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { controlState } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { IconComponent } from '../look/icon.component';
import { birthDates } from './ages';
import { FamilyComponent } from './family.component';
import { MembersForm } from './members.form';
import { peopleOf } from './relations';

/** Who is insured, and when each of them was born. */
@Component({
  selector: 'ui-members',
  imports: [DateComponent, FamilyComponent, IconComponent, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!state.disabled()) {
      <ui-family
        [relations]="relations()"
        [maxChildren]="maxChildren()"
        [value]="family()"
        [problem]="members().length ? '' : state.error()"
        (valueChange)="form().choose($event)"
      />
    }
    @for (member of members(); track member.fields) {
      <div class="member" role="group" [attr.aria-label]="member.id" [attr.data-of]="member.id">
        <div class="who">
          <strong>{{ member.id }}</strong>
          <small class="soft">{{ member.ages.hint }}</small>
        </div>
        <ui-date
          birth
          label="Date of birth"
          [min]="member.births.first"
          [max]="member.births.last"
          [control]="member.fields.dateOfBirth"
        />
        @if (!state.disabled()) {
          <button
            matIconButton
            type="button"
            [attr.aria-label]="'Remove ' + member.id"
            (click)="form().removeAt($index)"
          >
            <ui-icon name="trash" />
          </button>
        }
      </div>
    }
  `,
  host: { class: 'stack' },
  styles: `
    .member {
      display: grid;
      grid-template-columns: minmax(0, 2fr) minmax(0, 3fr) 44px;
      gap: 8px;
      align-items: start;
    }
    .who {
      display: grid;
      align-content: center;
      min-block-size: 3.75rem; /* as high as the field */
      line-height: 1.25rem;
    }
    button {
      margin-block-start: 8px;
    }
  `,
})
export class MembersComponent {
  readonly form = input.required<MembersForm>();
  /** See ui-family */
  readonly relations = input.required<readonly string[]>();
  readonly maxChildren = input.required<number>();

  protected readonly state = controlState<unknown>(this.form, signal('family'));
  protected readonly family = computed(() => {
    this.state.value(); // the form itself is no signal
    return this.form().family;
  });
  protected readonly members = computed(() => {
    const { controls, ageLimits } = this.form();
    const named = this.family().map((relationshipWithProposer) => ({
      relationshipWithProposer,
      firstName: '',
    }));
    return peopleOf(named).map(({ id }, at) => {
      const ages = ageLimits(named[at].relationshipWithProposer);
      return { id, ages, births: birthDates(ages, new Date()), fields: controls[at].controls };
    });
  });
}
