/*
 * Shows a row for each person in the form, below the controls that change the family. A change of
 * the family or of who stays runs through setFamily, which chooses the member forms to reuse and
 * hands them to MembersForm. The signals derived from that form then update the rows. The form
 * also remembers removed people, which lets their entries come back and lets the page ask who
 * stays. ngOnInit links the form and the staying control in both directions, so its stream has to
 * stop them from triggering each other endlessly.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  inject,
  Injector,
  input,
  OnInit,
  signal,
  TemplateRef,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { distinctUntilChanged, skip, startWith } from 'rxjs';
import { createControlState, createFormSignal } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { injectRemoveRowAndMoveFocus } from '../fields/row-removal';
import { askToConfirm } from '../look/ask-to-confirm';
import { IconComponent } from '../look/icon.component';
import { getBirthDateRange } from './ages';
import { FamilyComponent } from './family.component';
import { chooseStayingMembers, createStayingMembersValidator, Family } from './family.rules';
import { getPreviousIndex, MemberEntries, MembersForm } from './members.form';
import { CHILD_RELATIONS, toLabelledPeople } from './relations';
import { StayingMembersComponent } from './staying-members.component';

/**
 * Asks who is insured, and for their dates of birth. Products can add their own fields for each person in an
 * `<ng-template let-person>`. The controls of these fields are in `person.form`.
 */
@Component({
  selector: 'ui-members',
  imports: [
    DateComponent,
    FamilyComponent,
    IconComponent,
    MatIconButton,
    NgTemplateOutlet,
    StayingMembersComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!familyControlState.disabled()) {
      <ui-family
        [label]="label()"
        [selectableRelations]="selectableRelations()"
        [relationsWithCounter]="relationsWithCounter()"
        [maxChildren]="maxChildren()"
        [maxPeople]="maxPeople()"
        [value]="family()"
        [valueErrorText]="familyErrorText()"
        (valueChange)="setFamily($event)"
      />
    }
    @if (stayingMembersControl(); as control) {
      <ui-staying-members
        [family]="family()"
        [members]="membersIncludingRemoved()"
        [control]="control"
      />
    }
    @for (member of memberRows(); track member.form) {
      <div
        class="member"
        [class.box]="personTemplate()"
        role="group"
        tabindex="-1"
        [attr.aria-label]="member.label"
        [attr.data-of]="member.name"
      >
        <div class="who">
          <strong>{{ member.name }}</strong>
          <small class="soft">{{ member.hint }}</small>
        </div>
        <ui-date
          isBirthDate
          label="Date of birth"
          [min]="member.birthDateRange.first"
          [max]="member.birthDateRange.last"
          [control]="member.form.controls.dateOfBirth"
        />
        @if (member.canBeRemoved) {
          <button
            matIconButton
            type="button"
            [attr.aria-label]="'Remove ' + member.name"
            (click)="removeMember($index, !$event.detail)"
          >
            <ui-icon name="trash" />
          </button>
        }
        @if (personTemplate(); as own) {
          <div class="fields">
            <ng-container
              [ngTemplateOutlet]="own"
              [ngTemplateOutletContext]="{ $implicit: member }"
            />
          </div>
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
      container-type: inline-size;
    }
    .box {
      padding: 16px;
      border: 1px solid var(--line);
      border-radius: var(--round);
      background: var(--panel);
    }
    .who {
      display: grid;
      align-content: center;
      min-block-size: 3.75rem; /* as high as the field */
      line-height: 1.25rem;
      overflow-wrap: anywhere; /* a long name would run under the date */
    }
    button {
      margin-block-start: 8px;
    }
    .fields {
      grid-column: 1 / -1;
      margin-block-start: 8px;
    }
    /* Moves the date below the name */
    @container (width < 19rem) {
      .who {
        grid-column: 1 / -1;
        min-block-size: 0;
      }
      ui-date {
        grid-column: span 2;
      }
    }
  `,
})
export class MembersComponent implements OnInit {
  readonly form = input.required<MembersForm>();
  /** The relations that the user can add and remove, in the back end's spelling. */
  readonly selectableRelations = input.required<readonly string[]>();
  readonly label = input('Family');
  readonly relationsWithCounter = input(CHILD_RELATIONS);
  readonly maxChildren = input(Infinity);
  readonly maxPeople = input(Infinity);
  /**
   * The people who were insured when the form opened, whose names the page shows. In a member's form, `known` is the
   * person's index in this list.
   */
  readonly previousMembers = input<readonly { firstName?: string }[]>([]);
  /**
   * The control for `ui-staying-members`, with the ids of the people who stay insured. Undefined if the page doesn't
   * ask who stays.
   */
  readonly stayingMembersControl = input.required<FormControl<string[]> | undefined>();

  /**
   * Kept for removeMember, which runs on a click, when inject can no longer be called.
   */
  private readonly injector = inject(Injector);
  private readonly removeRowAndMoveFocus = injectRemoveRowAndMoveFocus();
  /**
   * Undefined if the page puts no template inside. The rows then have neither the box nor the
   * block for the product's fields.
   */
  protected readonly personTemplate = contentChild(TemplateRef);
  /**
   * While this is disabled, the template leaves out ui-family and memberRows allows no removal,
   * but the rows and their dates are still shown.
   */
  protected readonly familyControlState = createControlState<unknown>(this.form, signal('family'));
  protected readonly family = createFormSignal(this.form, ({ family }) => family);
  /** The error of the whole family, for example if nobody is insured. Each date field shows its own error. */
  protected readonly familyErrorText = computed(() => {
    const errorText = this.familyControlState.error();
    // The errors of a form array come from its own validators, not from its children, so a wrong
    // date in one row puts no text here.
    return this.form().errors ? errorText : '';
  });
  protected readonly memberRows = computed(() => {
    // A computed can't track controls, which is a plain property. Reading the family signal below
    // is what ties the rows to changes in the form.
    const { controls, getAgeLimits } = this.form();
    // A new person's index is -1, which finds nothing in previousMembers, so the first name
    // becomes empty and the row falls back to the relation.
    const membersWithFirstNames = this.family().map((relationshipWithProposer, index) => ({
      relationshipWithProposer,
      firstName:
        this.previousMembers()[getPreviousIndex(controls[index].getRawValue())]?.firstName ?? '',
    }));
    // The index pairs the labelled people with membersWithFirstNames and with controls, so this
    // relies on getting them back in the same order and number.
    return toLabelledPeople(membersWithFirstNames).map(({ label, name }, index) => {
      const relation = membersWithFirstNames[index].relationshipWithProposer;
      const relationAgeLimits = getAgeLimits(relation);
      // The hint leaves out a label that equals the name. With the limits' hint "90 days or
      // older", a son named Karan gets "Son, 90 days or older", while one without a name gets "90
      // days or older".
      return {
        label,
        name,
        hint: [name !== label && label, relationAgeLimits.hint].filter(Boolean).join(', '),
        birthDateRange: getBirthDateRange(relationAgeLimits, new Date()),
        form: controls[index],
        canBeRemoved:
          !this.familyControlState.disabled() && this.selectableRelations().includes(relation),
      };
    });
  });

  protected readonly membersIncludingRemoved = createFormSignal(this.form, () =>
    this.listMembersIncludingRemoved(),
  );

  /**
   * The inputs have no values yet in the constructor, so the linking happens here. It applies to
   * the form and the control that are bound at this moment.
   */
  ngOnInit(): void {
    const form = this.form();
    const stayingIdsControl = this.stayingMembersControl();
    if (!stayingIdsControl) return;
    // The validator gets a function, so it can look up the family when it runs instead of keeping
    // the one from the start.
    stayingIdsControl.addValidators(
      createStayingMembersValidator(() => [form.family, this.listMembersIncludingRemoved()]),
    );
    stayingIdsControl.updateValueAndValidity({ emitEvent: false }); // the choice may be missing in a draft
    // Whether the choice is complete depends on the family, so it is checked again after each
    // change. This also makes the staying control emit, although its value is the same.
    form.valueChanges.subscribe(() => stayingIdsControl.updateValueAndValidity());
    // Without distinctUntilChanged, that repeated value would call setFamily, which changes the
    // form, which makes the control emit again, without end. startWith supplies the value to
    // compare the first emission with, and skip drops this starting value, so that opening the
    // page doesn't rebuild the family.
    stayingIdsControl.valueChanges
      .pipe(startWith(stayingIdsControl.value), distinctUntilChanged(), skip(1))
      .subscribe(() => this.setFamily(form.family));
  }

  /**
   * Called with a new list of relations from ui-family, or with the current list after another
   * choice of who stays. In the second case the relations remain and the people behind them may
   * change.
   */
  protected setFamily(family: Family): void {
    const stayingMembers = chooseStayingMembers(
      family,
      this.listMembersIncludingRemoved(),
      this.stayingMembersControl()?.value ?? [],
    );
    // The chosen forms are passed on as the ones to reuse, so the entries in them are kept, and a
    // relation without a form among them gets a new one.
    this.form().setFamily(
      family,
      stayingMembers.map(({ form }) => form),
    );
  }

  private listMembersIncludingRemoved() {
    const { controls, membersIncludingRemoved } = this.form();
    return membersIncludingRemoved.map((form) => {
      const entries: MemberEntries & { firstName?: string } = form.getRawValue();
      const { dateOfBirth, relation: relationshipWithProposer } = entries;
      const index = getPreviousIndex(entries);
      // An entered first name wins, even an empty one, because ?? falls through on null and
      // undefined but not on an empty string.
      const firstName = entries.firstName ?? this.previousMembers()[index]?.firstName ?? '';
      // The id is the earlier index as text, such as "2". New people have none, so they can't be
      // named in the staying control.
      const id = index < 0 ? undefined : String(index);
      // Compares the form objects, not their values, so two sons with equal entries aren't
      // confused.
      const hasLeft = !controls.includes(form);
      return { id, form, dateOfBirth, firstName, hasLeft, relationshipWithProposer };
    });
  }

  /**
   * Removes a member. Keyboard users have to confirm this, because Tab leads from the date of birth to the trash
   * button, and many then press Enter to continue.
   */
  protected async removeMember(index: number, isKeyboardClick: boolean): Promise<void> {
    const form = this.form();
    // Holds on to the member's form, because the index can be out of date once the dialog has
    // closed.
    const { name, form: member } = this.memberRows()[index];
    const question = {
      title: `Remove ${name}?`,
      text: `This also removes the details entered for ${name}.`,
      confirmLabel: 'Remove',
    };
    // A click with the mouse, or a row whose date is still empty, removes the person without a
    // question.
    const needsConfirmation = isKeyboardClick && !!member.controls.dateOfBirth.value;
    if (needsConfirmation && !(await askToConfirm(this.injector, question))) return;
    // Looks up the position again, in case the rows have shifted while the question was open.
    this.removeRowAndMoveFocus(form, form.controls.indexOf(member));
  }
}
