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
import { isDate } from '../fields/dates';
import { SearchSelectComponent } from '../fields/search-select.component';
import { AgeLimits, LEGAL_AGE } from '../people/ages';
import { Identity, identityOf } from '../people/identity';
import { IdentityComponent } from '../people/identity.component';
import { relationLabel } from '../people/proposer-texts';
import { genderOf, relationInWords } from '../people/relations';
import { normalizeText } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { isCopyOf, nomineeUpdater } from '../record-people/nominees';
import { personKey } from '../record-people/people';
import { previousEntries } from '../record-people/previous-entries';
import { Insured } from './insured.rules';
import { nomineeFields } from './nominee.form';
import { insuredNominees, possibleNominees, suitablePeople } from './proposer.rules';

type Fields = ReturnType<typeof nomineeFields>;

function isSameNominee(nominee: PersonDetails, other: PersonDetails): boolean {
  return Object.entries(nominee).every(
    ([name, value]) => value === other[name as keyof PersonDetails],
  );
}

/** `relation`: to the one whose nominee it is. */
type PossibleNominee = Insured & { relation?: string };

/** It changes with the gender: a father who is a woman after all is the mother. */
function hasChangedRelation(
  now: readonly PossibleNominee[],
  before: readonly PossibleNominee[],
): boolean {
  return now.some((one, at) => {
    const was = before[at];
    return was?.firstName && personKey(was) === personKey(one) && was.relation !== one.relation;
  });
}

/** Who receives the money. Somebody who is insured need not be entered again. */
@Component({
  selector: 'ui-nominee',
  imports: [IdentityComponent, MatButton, SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (candidates().length) {
      <div class="family" role="group" aria-label="From the family">
        @for (one of candidates(); track one.member.relationshipWithProposer + one.name) {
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
      <ui-search-select [label]="label()" [options]="relationsToRead()" [control]="relation" />
    }
    <ui-identity [form]="form()" [ages]="ages()" />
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
    /** Some products want to know the occupation too, others not even the gender or the relation. */
    controls: Omit<Fields, 'gender' | 'relation'> &
      Partial<Pick<Fields, 'gender' | 'relation'>> & { occupation?: FormControl<string> };
    getRawValue(): PersonDetails;
  }>();
  readonly relations = input.required<readonly string[]>();
  /** The insured, with their relations to the person whose nominee it is. */
  readonly members = input.required<readonly Insured[]>();
  /** More people to pick from, whose relation to that person nobody has told. */
  readonly others = input<readonly Insured[]>([]);
  /** The limits with which the fields were made. */
  readonly ages = input<AgeLimits>(LEGAL_AGE);
  readonly label = input(relationLabel());
  /** Of several who fit the relation, none is filled in. */
  readonly asksWhichChild = input(true);

  private readonly destroyRef = inject(DestroyRef);
  private readonly announcer = inject(LiveAnnouncer);
  protected readonly relationsToRead = computed(() => this.relations().map(relationInWords).sort());

  protected readonly candidates = computed(() => [
    ...possibleNominees(this.members(), this.relationsToRead(), this.ages(), new Date()),
    ...suitablePeople(this.others(), this.ages(), new Date()),
  ]);

  constructor() {
    let last: readonly PossibleNominee[] = [];
    let followed: PersonDetails = {};
    let entered = { nominee: followed, people: last };
    effect(() => {
      const words = this.relationsToRead();
      const members = this.members().map((one): PossibleNominee => {
        const relation = relationInWords(one.relationshipWithProposer);
        return { ...one, relation: words.find((word) => word === relation) };
      });
      // What they are to the proposer, as some pages tell, isn't what they are here.
      const others = this.others().map((one): PossibleNominee => ({ ...one, relation: undefined }));
      // A name or a date is incomplete for a moment while it is corrected.
      const now = [...members, ...others].map((one, at) => {
        const known = last[at];
        const isWhole = isDate(one.dateOfBirth) && (one.firstName || !known?.firstName);
        return known && !isWhole ? known : one;
      });
      const nominee = untracked(() => this.form().getRawValue());
      const isTurned = hasChangedRelation(now, last);
      // Only with the people as they were then, it shows whether somebody is corrected or another one by now.
      if (isTurned || !isSameNominee(nominee, followed)) {
        entered = { nominee, people: last.length ? last : now };
      }
      const formers = previousEntries(now, entered.people);
      followed = { ...entered.nominee, ...nomineeUpdater(formers, now)(entered.nominee) };
      if (isTurned) entered = { nominee: followed, people: now };
      last = now;
      if (!isSameNominee(nominee, followed)) untracked(() => this.setFields(followed));
    });
  }

  ngOnInit(): void {
    const { relation } = this.form().controls;
    relation?.valueChanges
      .pipe(
        startWith(relation.value),
        distinctUntilChanged(),
        skip(1),
        filter((typed) => this.relationsToRead().includes(typed)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((chosen) => this.fillInByRelation(chosen));
  }

  protected pickNominee(member: Insured, relation: string): void {
    if (relation) this.form().controls.relation?.setValue(relation);
    this.fillInFrom(member);
  }

  private fillInByRelation(relation: string): void {
    const { dateOfBirth, firstName, gender } = this.form().controls;
    const kin = insuredNominees(relation, this.members());
    const called = kin.find(
      (one) => one.firstName && normalizeText(one.firstName) === normalizeText(firstName.value),
    );
    const insured = called ?? (this.asksWhichChild() && kin.length > 1 ? undefined : kin[0]);
    const nominee = this.form().getRawValue();
    const wasInsured = this.members().some((one) => isCopyOf(one, nominee));
    if (!(called && dateOfBirth.value) && (insured || wasInsured)) this.fillInFrom(insured);
    gender?.setValue(genderOf(relation) || gender.value);
  }

  /** What is missing now, nobody has left empty. */
  private fillInFrom(member?: Insured): void {
    const { firstName, lastName, dateOfBirth, gender, occupation } = this.form().controls;
    const nominee = identityOf(member);
    this.setFields({ ...nominee, occupation: member?.occupation ?? '' });
    for (const emptied of [firstName, lastName, dateOfBirth, gender, occupation]) {
      emptied?.markAsUntouched();
    }
    if (nominee.dateOfBirth) dateOfBirth.markAsTouched(); // tells at once when it is a child
    this.announce(nominee);
  }

  private setFields(nominee: PersonDetails): void {
    const { controls } = this.form();
    for (const [name, value] of Object.entries(nominee))
      controls[name as keyof PersonDetails]?.setValue(value);
  }

  /** The fields fill in without the focus. */
  private announce({ firstName, lastName, dateOfBirth, gender }: Identity): void {
    const entries = [`${firstName} ${lastName}`.trim(), dateOfBirth, gender.toLowerCase()];
    const filledIn = entries.filter((entry) => entry).join(', ');
    const text = filledIn
      ? `Filled in: ${filledIn}`
      : 'The name and date of birth have been cleared';
    void this.announcer.announce(text);
  }
}
