/*
 * Shows the insured people as expansion panels and controls which of them are open. One list,
 * derived from the form, feeds the template and the searches for incomplete people. Its `index`
 * also addresses the form's controls and the rendered panels, so all of them must keep the same
 * order. At the start, one panel at most is open. Later, the surrounding page asks for an
 * incomplete person before it submits, and gets either false or a panel with something to correct.
 * Scrolling and focusing wait until the panels have rendered and stopped moving.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  signal,
  TemplateRef,
  untracked,
  viewChildren,
} from '@angular/core';
import { MatExpansionModule, MatExpansionPanel } from '@angular/material/expansion';
import { createFormSignal } from '../fields/control-state';
import { IconComponent } from '../look/icon.component';
import { SECOND_TAP_MS } from '../page/second-tap';
import { isChild } from '../people/relations';
import { MessageService } from '../record/message.service';
import { InsuredPersonComponent } from './insured-person.component';
import { getLabelledPeople, PeopleForm, PersonForm } from './insured-person.form';
import {
  InsuredFieldSettings,
  canHaveWellnessCover,
  findMemberWithBirthDateMismatch,
} from './insured.rules';

@Component({
  selector: 'ui-insured-people',
  imports: [IconComponent, InsuredPersonComponent, MatExpansionModule, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-accordion multi displayMode="flat">
      @for (person of insuredPeople(); track person.id) {
        <mat-expansion-panel
          class="mat-elevation-z0"
          [expanded]="initiallyOpenPersonIds().includes(person.id)"
          [attr.data-of]="person.name"
          (opened)="scrollToPanelOpenedByUser(person.index)"
        >
          <mat-expansion-panel-header>
            <mat-panel-title>
              <span class="who">
                <strong>{{ person.fullName || person.label }}</strong>
                <small class="soft">{{ person.fullName ? person.label : person.ageHint }}</small>
              </span>
              @if (person.form.valid) {
                <small class="complete">
                  <ui-icon name="check-circle-fill" />{{
                    hasUnsavedEntries() ? 'Filled in' : 'Complete'
                  }}
                </small>
              }
            </mat-panel-title>
          </mat-expansion-panel-header>
          <div class="stack">
            <ui-insured-person
              [form]="person.form"
              [fieldSettings]="fieldSettings()"
              [personName]="person.name"
              [isEldest]="person.isEldest"
              [suggestedBirthDate]="person.suggestedBirthDate"
              [otherWellnessCoverCount]="wellnessCoverCount() - (person.hasWellnessCover ? 1 : 0)"
            />
            <ng-container
              [ngTemplateOutlet]="productFieldsTemplate()"
              [ngTemplateOutletContext]="{ $implicit: person }"
            />
          </div>
        </mat-expansion-panel>
      }
    </mat-accordion>
  `,
  styles: `
    mat-accordion {
      display: grid;
      gap: 10px;
    }
    mat-expansion-panel {
      border: 1px solid var(--line);
      border-radius: var(--round) !important; /* Material rounds only the first and the last */
      --mat-expansion-container-background-color: var(--panel);
    }
    mat-expansion-panel-header {
      /* Lets the header grow with a long name */
      --mat-expansion-header-collapsed-state-height: auto;
      --mat-expansion-header-expanded-state-height: auto;
      min-block-size: 64px;
      padding: 8px 16px;
    }
    mat-panel-title {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 12px;
      margin-inline-end: 12px;
    }
    .who {
      flex: 1 1 7rem;
      display: grid;
      line-height: 1.25rem;
      min-inline-size: 0;
      overflow-wrap: anywhere;
    }
    .who small {
      font-weight: 400;
    }
    .complete {
      display: flex;
      align-items: center;
      gap: 4px;
      color: var(--ok);
      font-weight: 600;
      --icon: 18px;
    }
    ui-insured-person {
      padding-block-start: 4px;
    }
  `,
})
export class InsuredPeopleComponent implements OnInit {
  readonly form = input.required<PeopleForm>();
  readonly fieldSettings = input.required<InsuredFieldSettings>();
  /** An `<ng-template let-person>` with the product's own fields for a person. Their controls are in `person.form`. */
  readonly productFieldsTemplate = input<TemplateRef<unknown>>();
  /** The date of birth that was entered for the eldest member to get the price. */
  readonly eldestBirthDate = input<string>();
  /** Whether the form has unsaved entries. A complete person is then marked as "Filled in" instead of "Complete". */
  readonly hasUnsavedEntries = input.required<boolean>();

  private readonly messageService = inject(MessageService);
  private readonly injector = inject(Injector);
  /**
   * The same panels are queried twice, here as components to open and close, and below as elements
   * to scroll and search. Both lists are in page order, so one index fits both.
   */
  private readonly panels = viewChildren(MatExpansionPanel);
  private readonly panelElements = viewChildren(MatExpansionPanel, {
    read: ElementRef<HTMLElement>,
  });
  /**
   * Set only once, in `ngOnInit`. As the binding then doesn't change, it doesn't undo what the
   * user or `open()` and `close()` do later. People who are added afterwards start closed.
   */
  protected readonly initiallyOpenPersonIds = signal<readonly string[]>([]);
  /**
   * With 0, the time since the last opening is huge, so the first press can't be taken for a
   * second tap.
   */
  private errorPanelOpenedAt = 0;

  protected readonly insuredPeople = createFormSignal(this.form, (form) => {
    const forms = Object.values(form.controls);
    // Raw values include disabled fields, which `value` would omit.
    const entries = forms.map((form) => form.getRawValue());
    const eldestBirthDate = this.eldestBirthDate();
    // Once somebody has the eldest member's date, nobody gets it as a suggestion. For example,
    // with 01/01/1980 and no dates filled in, both Self and Spouse are offered it, but Son isn't.
    // When Self accepts it, the offer to Spouse disappears too.
    const isEldestKnown = entries.some(({ dateOfBirth }) => dateOfBirth === eldestBirthDate);
    return getLabelledPeople(form).map((person, index) => {
      // The date is undefined if the form doesn't ask for it, and the default turns that into an
      // empty string. The full name below stays empty until there is a first name, so the header
      // shows the label instead, even if a last name is filled in.
      const { relationshipWithProposer, firstName, lastName, dateOfBirth = '' } = entries[index];
      return {
        ...person,
        index,
        dateOfBirth,
        form: forms[index],
        fullName: firstName && `${firstName} ${lastName}`.trim(),
        ageHint: this.fieldSettings().getAgeLimits(relationshipWithProposer).hint,
        isEldest: forms.length > 1 && dateOfBirth === eldestBirthDate,
        suggestedBirthDate:
          isEldestKnown || dateOfBirth || isChild(relationshipWithProposer)
            ? undefined
            : eldestBirthDate,
        hasWellnessCover:
          !!entries[index].wellness &&
          canHaveWellnessCover(relationshipWithProposer, dateOfBirth, new Date()),
      };
    });
  });
  /**
   * The template subtracts a person's own cover from this count. With two covers in the family, a
   * person who has one sees 1 other, and a person without one sees 2.
   */
  protected readonly wellnessCoverCount = computed(
    () => this.insuredPeople().filter(({ hasWellnessCover }) => hasWellnessCover).length,
  );

  constructor() {
    effect(() => {
      // Only `invalidForm` may trigger this effect. If the people were tracked as well, each edit
      // would run it again and reopen invalid panels that the user has closed.
      if (this.messageService.invalidForm()) untracked(() => this.openTouchedInvalidPanels());
    });
  }

  /**
   * Runs here and not in the constructor, because the required inputs have no values there yet.
   */
  ngOnInit(): void {
    const people = this.insuredPeople();
    const incompletePerson = people.find(({ form }) => form.invalid);
    const onlyPerson = people.length === 1 ? people[0] : undefined; // a single panel starts open
    // `history.state` is null if the page was opened without a state.
    const { of: requestedName } = (history.state ?? {}) as { of?: string }; // set by the summary's “Change” link for a person
    const requestedPerson = people.find(({ name }) => name === requestedName);
    // Entries that block the user come first, so an incomplete person wins even over the person
    // requested from the summary. If several people are complete and none is requested, all panels
    // stay closed.
    const personToOpen =
      incompletePerson ?? this.findPersonWithBirthDateMismatch() ?? requestedPerson ?? onlyPerson;
    this.initiallyOpenPersonIds.set(personToOpen ? [personToOpen.id] : []);
  }

  private findPersonWithBirthDateMismatch() {
    const eldestBirthDate = this.eldestBirthDate();
    return eldestBirthDate
      ? findMemberWithBirthDateMismatch(this.insuredPeople(), eldestBirthDate)
      : undefined;
  }

  /**
   * Opens the panel in addition to those already open. Does nothing if there is no eldest date or
   * no mismatch, so the caller can use it for other problems too.
   */
  openBirthDateMismatchPanel(): void {
    const mismatchedPerson = this.findPersonWithBirthDateMismatch();
    if (mismatchedPerson) this.panels()[mismatchedPerson.index].open();
  }

  /**
   * Shows the errors in an open panel. If the open panels have no errors, opens the first other panel with errors.
   * Returns whether any panel has errors.
   */
  showIncompletePersonIfAny(): boolean {
    const incompletePeople = this.insuredPeople().filter(({ form }) => form.invalid);
    // False tells the caller that it may submit. Every other path returns true and so keeps the
    // page from submitting.
    if (!incompletePeople.length) return false;
    const openPerson = incompletePeople.find(({ index }) => this.panels()[index].expanded);
    // A quick second tap on the button arrives when the first has just opened this panel. Showing
    // errors then would blame the user for fields they haven't seen, so it only moves the focus
    // again. As soon as the user has changed an entry, the form is no longer pristine and a press
    // shows the errors.
    if (openPerson?.form.pristine && Date.now() - this.errorPanelOpenedAt < SECOND_TAP_MS) {
      void this.focusInvalidInputInPanel(openPerson.index);
      return true;
    }
    // Removes the messages about the previous person, because switching panels shows none of its
    // own.
    this.messageService.clear();
    // The name is passed as a function, so it can be looked up again while the user fills in other
    // people.
    if (openPerson)
      this.messageService.showFormErrors(openPerson.form, () =>
        this.findOtherIncompletePersonName(openPerson.form),
      );
    else this.switchToErrorPanel(incompletePeople[0].index);
    return true;
  }

  private findOtherIncompletePersonName(openForm: PersonForm): string | undefined {
    return this.insuredPeople().find(({ form }) => form !== openForm && form.invalid)?.name;
  }

  /**
   * Scrolls to a panel that the user has opened. Doesn't scroll to panels that open because of errors, so that the list
   * of errors stays visible.
   */
  protected async scrollToPanelOpenedByUser(index: number): Promise<void> {
    // A click or key press on the header leaves the focus inside the panel, while a panel opened
    // by code usually finds it elsewhere. This is checked before the wait, during which the focus
    // could move.
    const isOpenedByUser = this.panelElements()[index].nativeElement.contains(
      document.activeElement,
    );
    if (isOpenedByUser)
      (await this.getPanelAfterAnimation(index)).scrollIntoView({ block: 'nearest' });
  }

  private switchToErrorPanel(index: number): void {
    this.errorPanelOpenedAt = Date.now();
    // The accordion allows several open panels and doesn't close the others by itself.
    this.panels().forEach((panel) => panel.close());
    this.panels()[index].open();
    void this.focusInvalidInputInPanel(index);
  }

  private async focusInvalidInputInPanel(index: number): Promise<void> {
    const panel = await this.getPanelAfterAnimation(index);
    panel.scrollIntoView({ block: 'start' });
    // Focusing would normally scroll again and undo the position set above. A panel without an
    // invalid input is only scrolled to.
    panel.querySelector<HTMLElement>('input.ng-invalid')?.focus({ preventScroll: true });
  }

  /** Returns the panel's element once the panels have stopped moving. Before that, its fields can't get the focus. */
  private async getPanelAfterAnimation(index: number): Promise<HTMLElement> {
    // The opened state reaches the page with the next rendering. The injector is passed because
    // this code runs outside an injection context.
    await new Promise<void>((resolve) =>
      afterNextRender(() => resolve(), { injector: this.injector }),
    );
    // The loop below waits at least one frame, so that animations can start before they are
    // counted. It looks at the parent because a neighbouring panel that is still closing also
    // moves this one.
    const panel: HTMLElement = this.panelElements()[index].nativeElement;
    // In WebKit, the panel stays hidden for some frames after its animation.
    do await new Promise(requestAnimationFrame);
    while (panel.parentElement?.getAnimations({ subtree: true }).length);
    return panel;
  }

  /** Opens all panels that show an error. Skips newly added people whose panels aren't rendered yet. */
  private openTouchedInvalidPanels(): void {
    // Panels whose fields the user hasn't reached stay closed, even if they are incomplete.
    this.insuredPeople().forEach(
      ({ form, index }) => form.invalid && form.touched && this.panels()[index]?.open(),
    );
  }
}
