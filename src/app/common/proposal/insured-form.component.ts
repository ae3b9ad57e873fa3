import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, FormRecord, ReactiveFormsModule } from '@angular/forms';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatExpansionModule, MatExpansionPanel } from '@angular/material/expansion';
import { subDays } from 'date-fns';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { DateComponent } from '../fields/date.component';
import { bornYearsAgo } from '../fields/dates';
import { SearchSelectComponent } from '../fields/search-select.component';
import { TextComponent } from '../fields/text.component';
import { IconComponent } from '../look/icon.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { isChild, isOfAge, peopleOf } from '../people/relations';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { PersonForm, personForm } from './insured-person.form';
import {
  Covered,
  coverProblem,
  eldestProblems,
  enterInsured,
  entriesOf,
  Insured,
  InsuredEntries,
} from './insured.rules';

export interface InsuredSettings<R, T> extends Omit<Step<R, T>, 'enter' | 'prepare'> {
  members(record: R): (Insured & Partial<Covered>)[];
  elderMemberDob(record: R): string;
  occupations: readonly string[];
  /** The product has the health-and-wellness cover, which people take one by one. */
  hasWellness?: boolean;
}

/** The personal details of everybody insured, a panel each. */
@Component({
  selector: 'ui-insured-form',
  imports: [
    ChoiceComponent,
    DateComponent,
    IconComponent,
    MatCheckbox,
    MatExpansionModule,
    PageComponent,
    QuoteBarComponent,
    ReactiveFormsModule,
    SearchSelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [record]="record()" title="Who are they?" lead="As written on their identity papers.">
      <mat-accordion multi displayMode="flat">
        @for (person of people(); track person.id) {
          @let fields = person.form.controls;
          <mat-expansion-panel
            class="mat-elevation-z0"
            [expanded]="person.id === firstUnfinished()"
            [attr.data-of]="person.name"
          >
            <mat-expansion-panel-header>
              <mat-panel-title>
                <span class="who">
                  <strong>{{ person.fullName || person.id }}</strong>
                  <small class="soft">{{ person.fullName ? person.id : person.ages }}</small>
                </span>
                @if (person.complete) {
                  <small class="complete"><ui-icon name="check-circle-fill" />Complete</small>
                }
              </mat-panel-title>
            </mat-expansion-panel-header>
            <div class="fields">
              <ui-text label="First name" [control]="fields.firstName" />
              <ui-text label="Last name (optional)" [control]="fields.lastName" />
              <ui-date
                birth
                label="Date of birth"
                [control]="fields.dateOfBirth"
                [hint]="person.eldest ? 'The eldest of the family' : ''"
                [min]="person.child ? births.firstChild : null"
                [max]="person.child ? births.lastChild : births.lastAdult"
              />
              @if (person.asksGender) {
                <ui-choice
                  label="Gender"
                  [options]="['Male', 'Female']"
                  [control]="fields.gender"
                />
              }
              @if (!person.child) {
                <ui-search-select
                  label="Occupation"
                  [options]="occupations()"
                  [control]="fields.occupation"
                />
              }
              <div class="body wide">
                <ui-text
                  label="Height, feet"
                  only="digits"
                  [max]="1"
                  [control]="fields.heightInFeet"
                />
                <ui-text label="Inches" only="digits" [max]="2" [control]="fields.heightInInch" />
                <ui-text label="Weight, kg" only="digits" [max]="3" [control]="fields.weight" />
              </div>
              @if (person.mayBeCovered) {
                <div class="wide">
                  <mat-checkbox
                    [formControl]="fields.wellness"
                    (change)="takeCover(person, $event.checked)"
                  >
                    Health and wellness cover for {{ person.name }}
                    <small class="soft">For up to 2 adults. It changes the price</small>
                  </mat-checkbox>
                  @if (refusedCover().id === person.id) {
                    <p class="error" role="alert">{{ refusedCover().problem }}</p>
                  }
                </div>
                @if (person.covered) {
                  <ui-text
                    label="Mobile number (optional)"
                    hint="To set up the health and wellness cover"
                    type="tel"
                    only="digits"
                    [max]="10"
                    [control]="fields.mobileNumber"
                  />
                }
              }
            </div>
          </mat-expansion-panel>
        }
      </mat-accordion>
      <ui-quote-bar [record]="record()" action="Continue" (next)="submit()" />
    </ui-page>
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
      padding-inline: 16px;
    }
    mat-panel-title {
      display: flex;
      align-items: center;
      gap: 12px;
      margin-inline-end: 12px;
    }
    .who {
      flex: 1;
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
    .fields {
      padding-block-start: 4px;
    }
    .body {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      gap: 10px;
      align-items: start;
    }
    mat-checkbox small {
      display: block;
    }
    .error {
      color: var(--error);
      font-size: 0.875rem;
      font-weight: 600;
    }
  `,
})
export class InsuredFormComponent<
  R extends QuoteFlags,
  T extends { flags: Partial<QuoteFlags> },
> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<InsuredSettings<R, T>>();

  private readonly screen = inject(DestroyRef);
  private readonly form = new FormGroup({ people: new FormRecord<PersonForm>({}) });
  private readonly typed = toSignal(this.form.valueChanges);
  private readonly panels = viewChildren(MatExpansionPanel);

  protected readonly firstUnfinished = signal('');
  protected readonly refusedCover = signal({ id: '', problem: '' });
  protected readonly occupations = computed(() => [...this.settings().occupations].sort());
  protected readonly births = {
    lastAdult: bornYearsAgo(18, new Date()),
    firstChild: bornYearsAgo(25, new Date()),
    lastChild: subDays(new Date(), 91),
  };

  protected readonly people = computed(() => {
    this.typed(); // the form itself is no signal
    const record = this.record().value();
    const members = this.settings().members(record);
    const elderMemberDob = this.settings().elderMemberDob(record);
    const forms = Object.values(this.form.controls.people.controls);
    const entries = forms.map((form) => form.getRawValue());
    const named = members.map((member, i) => ({ ...member, firstName: entries[i].firstName }));
    return peopleOf(named).map((person, i) => {
      const { relationshipWithProposer: relation, gender } = members[i];
      const { firstName, lastName, dateOfBirth, wellness } = entries[i];
      const child = isChild(relation);
      const mayBeCovered =
        !!this.settings().hasWellness && (!child || isOfAge(dateOfBirth, new Date()));
      return {
        ...person,
        form: forms[i],
        child,
        fullName: `${firstName} ${lastName}`.trim(),
        // The first one starts with this date, whoever it is
        eldest: members.length > 1 && dateOfBirth === elderMemberDob,
        ages: child ? 'Up to 25 years' : '18 years or older',
        complete: forms[i].valid,
        asksGender: !gender || ['Self', 'Spouse'].includes(relation),
        mayBeCovered,
        covered: mayBeCovered && wellness,
      };
    });
  });

  ngOnInit(): void {
    const record = this.record();
    const members = this.settings().members(record.value());
    const people = peopleOf(members).map(({ id }, i) => {
      const child = isChild(members[i].relationshipWithProposer);
      this.form.controls.people.addControl(id, personForm(child, this.occupations()));
      return [id, entriesOf(members[i], i)];
    });
    this.form.patchValue(record.draft({ people: Object.fromEntries(people) }, this.form));
    this.firstUnfinished.set(this.people().find(({ complete }) => !complete)?.id ?? '');
    if (record.value().sendLinkToCustomer === 'Yes') this.askForPayment();
  }

  protected takeCover({ id, form }: { id: string; form: PersonForm }, on: boolean): void {
    const others = this.people().filter((person) => person.covered && person.id !== id);
    const { dateOfBirth, mobileNumber, wellness } = form.controls;
    const problem = on ? coverProblem(dateOfBirth.value, others.length, new Date()) : '';
    this.refusedCover.set({ id, problem });
    if (problem) wellness.setValue(false);
    if (!on) mobileNumber.reset();
  }

  protected submit(): void {
    const panels = this.panels();
    this.people().forEach(({ complete }, i) => complete || panels[i].open());
    this.record().take(this.step(), this.form);
  }

  private step(): Step<R, T> {
    const settings = this.settings();
    return {
      ...settings,
      enter: (record, { people }: { people: Record<string, InsuredEntries> }) => {
        const entries = Object.values(people);
        settings
          .members(record)
          .forEach((member, i) => enterInsured(member, entries[i], settings.hasWellness));
      },
      prepare: (record) =>
        eldestProblems(settings.members(record), settings.elderMemberDob(record)),
    };
  }

  /** The customer may have paid by the link in the meantime. */
  private askForPayment(): void {
    const record = this.record();
    this.settings()
      .send(record.value())
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        if (!outcome.ok || outcome.value.flags.isPaymentDone !== 'Yes') return;
        record.change((copy) => {
          copy.isPaymentDone = 'Yes';
        });
        record.save();
      });
  }
}
