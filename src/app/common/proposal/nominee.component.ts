import { LiveAnnouncer } from '@angular/cdk/a11y';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  OnInit,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { distinctUntilChanged, filter, skip, startWith } from 'rxjs';
import { isValidDate } from '../fields/dates';
import { SearchSelectComponent } from '../fields/search-select.component';
import { AgeLimits, LEGAL_AGE } from '../people/ages';
import { Identity, normalizeIdentity } from '../people/identity';
import { IdentityComponent } from '../people/identity.component';
import { getRelationToProposerLabel } from '../people/proposer-texts';
import { formatRelation, inferGenderFromRelation } from '../people/relations';
import { normalizeForComparison } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { createNomineeUpdater, matchesNominee } from '../record-people/nominees';
import { createPersonKey } from '../record-people/people';
import { matchPreviousPeople } from '../record-people/previous-entries';
import { Insured } from './insured.rules';
import { createNomineeControls } from './nominee.form';
import {
  findMembersWithRelation,
  findNomineesOfAllowedAge,
  findPossibleNominees,
} from './proposer.rules';

type Fields = ReturnType<typeof createNomineeControls>;

function hasSameDetails(nominee: PersonDetails, otherNominee: PersonDetails): boolean {
  return Object.entries(nominee).every(
    ([field, value]) => value === otherNominee[field as keyof PersonDetails],
  );
}

/** A person who can be picked as the nominee. `relation` is the relation to the person who names the nominee. */
type PossibleNominee = Insured & { relation?: string };

/** Whether the relation of a person has changed, for example from father to mother after a correction of the gender. */
function hasAnyRelationChanged(
  currentPeople: readonly PossibleNominee[],
  previousPeople: readonly PossibleNominee[],
): boolean {
  return currentPeople.some((person, index) => {
    const previousPerson = previousPeople[index];
    return (
      previousPerson?.firstName &&
      createPersonKey(previousPerson) === createPersonKey(person) &&
      previousPerson.relation !== person.relation
    );
  });
}

/**
 * Fields for the nominee, who receives the money if an insured person dies. The user can pick an insured person as the
 * nominee instead of entering the details again.
 */
@Component({
  selector: 'ui-nominee',
  imports: [IdentityComponent, MatButton, SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (nomineeOptions().length) {
      <div class="family" role="group" aria-label="From the family">
        @for (one of nomineeOptions(); track one.member.relationshipWithProposer + one.name) {
          <button
            matButton="outlined"
            type="button"
            (click)="pickNominee(one.member, one.relation)"
          >
            {{ one.name }}{{ one.relation && ', ' + one.relation.toLowerCase() }}
          </button>
        }
      </div>
    }
    @if (form().controls.relation; as relation) {
      <ui-search-select
        [label]="relationLabel()"
        [options]="relationOptions()"
        [control]="relation"
      />
    }
    <ui-identity [form]="form()" [ageLimits]="ageLimits()" />
  `,
  host: { class: 'stack' },
  styles: `
    .family {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
  `,
})
export class NomineeComponent implements OnInit {
  readonly form = input.required<{
    /** Some products also ask for the occupation, others don't ask for the gender or the relation. */
    controls: Omit<Fields, 'gender' | 'relation'> &
      Partial<Pick<Fields, 'gender' | 'relation'>> & { occupation?: FormControl<string> };
    getRawValue(): PersonDetails;
  }>();
  readonly relations = input.required<readonly string[]>();
  /** The insured people, with their relations to the person who names the nominee. */
  readonly members = input.required<readonly Insured[]>();
  /** Other people who can be picked as the nominee. Their relation to the person who names the nominee isn't known. */
  readonly peopleWithUnknownRelation = input<readonly Insured[]>([]);
  /** Pass the same limits to the validators of the form. */
  readonly ageLimits = input<AgeLimits>(LEGAL_AGE);
  readonly relationLabel = input(getRelationToProposerLabel());
  /**
   * Whether the user has to pick the nominee if several people have the chosen relation, such as two sons. Otherwise,
   * the first of them is filled in.
   */
  readonly asksWhichRelative = input(true);

  private readonly destroyRef = inject(DestroyRef);
  private readonly liveAnnouncer = inject(LiveAnnouncer);
  protected readonly relationOptions = computed(() => this.relations().map(formatRelation).sort());

  protected readonly nomineeOptions = computed(() => [
    ...findPossibleNominees(this.members(), this.relationOptions(), this.ageLimits(), new Date()),
    ...findNomineesOfAllowedAge(this.peopleWithUnknownRelation(), this.ageLimits(), new Date()),
  ]);

  constructor() {
    let previousPeople: readonly PossibleNominee[] = [];
    let updatedNominee: PersonDetails = {};
    let stateWhenEntered = { nominee: updatedNominee, people: previousPeople };
    effect(() => {
      const relationNames = this.relationOptions();
      const members = this.members().map((member): PossibleNominee => {
        const relation = formatRelation(member.relationshipWithProposer);
        return {
          ...member,
          relation: relationNames.find((relationName) => relationName === relation),
        };
      });
      // Removes the relations, because they are to the proposer, not to the person who names the nominee.
      const otherPeople = this.peopleWithUnknownRelation().map((one): PossibleNominee => ({
        ...one,
        relation: undefined,
      }));
      // While the user corrects a person's name or date of birth, the entry is incomplete. Until it is complete again,
      // use the person's previous details.
      const currentPeople = [...members, ...otherPeople].map((person, index) => {
        const previousPerson = previousPeople[index];
        const isComplete =
          isValidDate(person.dateOfBirth) && (person.firstName || !previousPerson?.firstName);
        return previousPerson && !isComplete ? previousPerson : person;
      });
      const nominee = untracked(() => this.form().getRawValue());
      const isRelationChanged = hasAnyRelationChanged(currentPeople, previousPeople);
      // Remember the people's details from when the nominee was entered. If the nominee is one of them, later
      // corrections of that person's details are copied to the nominee.
      if (isRelationChanged || !hasSameDetails(nominee, updatedNominee)) {
        stateWhenEntered = {
          nominee,
          people: previousPeople.length ? previousPeople : currentPeople,
        };
      }
      const matchedPeople = matchPreviousPeople(currentPeople, stateWhenEntered.people);
      updatedNominee = {
        ...stateWhenEntered.nominee,
        ...createNomineeUpdater(matchedPeople, currentPeople)(stateWhenEntered.nominee),
      };
      if (isRelationChanged) stateWhenEntered = { nominee: updatedNominee, people: currentPeople };
      previousPeople = currentPeople;
      if (!hasSameDetails(nominee, updatedNominee))
        untracked(() => this.setNomineeFields(updatedNominee));
    });
  }

  ngOnInit(): void {
    const { relation } = this.form().controls;
    relation?.valueChanges
      .pipe(
        startWith(relation.value),
        distinctUntilChanged(),
        skip(1),
        filter((typedRelation) => this.relationOptions().includes(typedRelation)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((chosenRelation) => this.fillInNomineeForRelation(chosenRelation));
  }

  protected pickNominee(member: Insured, relation: string): void {
    if (relation) this.form().controls.relation?.setValue(relation);
    this.fillInOrClearNominee(member);
  }

  private fillInNomineeForRelation(relation: string): void {
    const { dateOfBirth, firstName, gender } = this.form().controls;
    const relatives = findMembersWithRelation(relation, this.members());
    const sameNamedRelative = relatives.find(
      (insured) =>
        insured.firstName &&
        normalizeForComparison(insured.firstName) === normalizeForComparison(firstName.value),
    );
    const insured =
      sameNamedRelative ??
      (this.asksWhichRelative() && relatives.length > 1 ? undefined : relatives[0]);
    const nominee = this.form().getRawValue();
    const wasNomineeInsured = this.members().some((member) => matchesNominee(member, nominee));
    if (!(sameNamedRelative && dateOfBirth.value) && (insured || wasNomineeInsured))
      this.fillInOrClearNominee(insured);
    gender?.setValue(inferGenderFromRelation(relation) || gender.value);
  }

  /** Fills in the details of `member`, or clears the fields if there is none. Empty fields show no error yet. */
  private fillInOrClearNominee(member?: Insured): void {
    const { firstName, lastName, dateOfBirth, gender, occupation } = this.form().controls;
    const nominee = normalizeIdentity(member);
    this.setNomineeFields({ ...nominee, occupation: member?.occupation ?? '' });
    for (const control of [firstName, lastName, dateOfBirth, gender, occupation]) {
      control?.markAsUntouched();
    }
    if (nominee.dateOfBirth) dateOfBirth.markAsTouched(); // shows at once if the person is too young
    this.announceNominee(nominee);
  }

  private setNomineeFields(nominee: PersonDetails): void {
    const { controls } = this.form();
    for (const [field, value] of Object.entries(nominee))
      controls[field as keyof PersonDetails]?.setValue(value);
  }

  /** Announces to screen readers what was filled in, because the focus isn't in these fields. */
  private announceNominee({ firstName, lastName, dateOfBirth, gender }: Identity): void {
    const entries = [`${firstName} ${lastName}`.trim(), dateOfBirth, gender.toLowerCase()];
    const filledIn = entries.filter((entry) => entry).join(', ');
    const text = filledIn
      ? `Filled in: ${filledIn}`
      : 'The name and date of birth have been cleared';
    void this.liveAnnouncer.announce(text);
  }
}
