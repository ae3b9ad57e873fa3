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
import { AgeLimits, OF_AGE } from '../people/ages';
import { Identity, identityOf } from '../people/identity';
import { IdentityComponent } from '../people/identity.component';
import { relationToProposer } from '../people/proposer-words';
import { genderOf, relationInWords } from '../people/relations';
import { lettersIn } from '../record/describe';
import { formersOf } from '../record/formers';
import { followerOf, isCopyOf } from '../record/nominees';
import { Told } from '../record/product-nominees';
import { whoIs } from '../record/who';
import { Insured } from './insured.rules';
import { nomineeFields } from './nominee.form';
import { insuredNominees, knownPeople, possibleNominees } from './proposer.rules';

type Fields = ReturnType<typeof nomineeFields>;

function isAlike(nominee: Told, other: Told): boolean {
  return Object.entries(nominee).every(([name, value]) => value === other[name as keyof Told]);
}

/** `relation`: to the one whose nominee it is. */
type Fellow = Insured & { relation?: string };

/** It changes with the gender: a father who is a woman after all is the mother. */
function hasOtherRelation(now: readonly Fellow[], before: readonly Fellow[]): boolean {
  return now.some((one, at) => {
    const was = before[at];
    return was?.firstName && whoIs(was) === whoIs(one) && was.relation !== one.relation;
  });
}

/** Who receives the money. Somebody who is insured need not be entered again. */
@Component({
  selector: 'ui-nominee',
  imports: [IdentityComponent, MatButton, SearchSelectComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (family().length) {
      <div class="family" role="group" aria-label="From the family">
        @for (one of family(); track one.member.relationshipWithProposer + one.name) {
          <button matButton="outlined" type="button" (click)="take(one.member, one.relation)">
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
    getRawValue(): Told;
  }>();
  readonly relations = input.required<readonly string[]>();
  /** The insured, with their relations to the person whose nominee it is. */
  readonly members = input.required<readonly Insured[]>();
  /** More people to pick from, whose relation to that person nobody has told. */
  readonly others = input<readonly Insured[]>([]);
  /** The limits with which the fields were made. */
  readonly ages = input<AgeLimits>(OF_AGE);
  readonly label = input(relationToProposer());
  /** Of several who fit the relation, none is filled in. */
  readonly asksWhich = input(true);

  private readonly closed = inject(DestroyRef);
  private readonly announcer = inject(LiveAnnouncer);
  protected readonly relationsToRead = computed(() => this.relations().map(relationInWords).sort());

  protected readonly family = computed(() => [
    ...possibleNominees(this.members(), this.relationsToRead(), this.ages(), new Date()),
    ...knownPeople(this.others(), this.ages(), new Date()),
  ]);

  constructor() {
    let last: readonly Fellow[] = [];
    let followed: Told = {};
    let entered = { nominee: followed, people: last };
    effect(() => {
      const words = this.relationsToRead();
      const members = this.members().map((one): Fellow => {
        const relation = relationInWords(one.relationshipWithProposer);
        return { ...one, relation: words.find((word) => word === relation) };
      });
      // What they are to the proposer, as some pages tell, isn't what they are here.
      const others = this.others().map((one): Fellow => ({ ...one, relation: undefined }));
      // A name or a date is incomplete for a moment while it is corrected.
      const now = [...members, ...others].map((one, at) => {
        const known = last[at];
        const isWhole = isDate(one.dateOfBirth) && (one.firstName || !known?.firstName);
        return known && !isWhole ? known : one;
      });
      const nominee = untracked(() => this.form().getRawValue());
      const isTurned = hasOtherRelation(now, last);
      // Only with the people as they were then, it shows whether somebody is corrected or another one by now.
      if (isTurned || !isAlike(nominee, followed)) {
        entered = { nominee, people: last.length ? last : now };
      }
      const formers = formersOf(now, entered.people);
      followed = { ...entered.nominee, ...followerOf(formers, now)(entered.nominee) };
      if (isTurned) entered = { nominee: followed, people: now };
      last = now;
      if (!isAlike(nominee, followed)) untracked(() => this.put(followed));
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
        takeUntilDestroyed(this.closed),
      )
      .subscribe((chosen) => this.fillIn(chosen));
  }

  protected take(member: Insured, relation: string): void {
    if (relation) this.form().controls.relation?.setValue(relation);
    this.enter(member);
  }

  private fillIn(relation: string): void {
    const { dateOfBirth, firstName, gender } = this.form().controls;
    const kin = insuredNominees(relation, this.members());
    const called = kin.find(
      (one) => one.firstName && lettersIn(one.firstName) === lettersIn(firstName.value),
    );
    const insured = called ?? (this.asksWhich() && kin.length > 1 ? undefined : kin[0]);
    const nominee = this.form().getRawValue();
    const wasInsured = this.members().some((one) => isCopyOf(one, nominee));
    if (!(called && dateOfBirth.value) && (insured || wasInsured)) this.enter(insured);
    gender?.setValue(genderOf(relation) || gender.value);
  }

  /** What is missing now, nobody has left empty. */
  private enter(member?: Insured): void {
    const { firstName, lastName, dateOfBirth, gender, occupation } = this.form().controls;
    const nominee = identityOf(member);
    this.put({ ...nominee, occupation: member?.occupation ?? '' });
    for (const emptied of [firstName, lastName, dateOfBirth, gender, occupation]) {
      emptied?.markAsUntouched();
    }
    if (nominee.dateOfBirth) dateOfBirth.markAsTouched(); // tells at once when it is a child
    this.tell(nominee);
  }

  private put(nominee: Told): void {
    const { controls } = this.form();
    for (const [name, value] of Object.entries(nominee))
      controls[name as keyof Told]?.setValue(value);
  }

  /** The fields fill in without the focus. */
  private tell({ firstName, lastName, dateOfBirth, gender }: Identity): void {
    const entries = [`${firstName} ${lastName}`.trim(), dateOfBirth, gender.toLowerCase()];
    const filledIn = entries.filter((entry) => entry).join(', ');
    const text = filledIn
      ? `Filled in: ${filledIn}`
      : 'The name and date of birth have been cleared';
    void this.announcer.announce(text);
  }
}
