import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { realDate, rule } from '../fields/validators';
import { AgeLimits, ageWithin } from './ages';
import { Family, membersOf } from './family.rules';

type SetOptions = Parameters<FormArray['setValue']>[1];
type AgesOf = (relation: string) => AgeLimits;
type OwnFields = (relation: string) => Record<string, AbstractControl>;
type MemberForm = ReturnType<typeof memberForm>;
/** What is asked of a person; the relation is as the back end calls it. */
export type MemberEntries = ReturnType<MemberForm['getRawValue']>;

/** For a family, or what is asked about each of its people. */
export const notEmpty = rule<readonly unknown[]>(
  (people) => people.length > 0,
  'Choose who should be covered',
);

function memberForm(relation: string, ageLimits: AgesOf, own?: OwnFields) {
  return new FormGroup({
    ...(own?.(relation) as object), // their names are the product's
    relation: new FormControl(relation, { nonNullable: true }),
    dateOfBirth: textControl(
      Validators.required,
      realDate,
      ageWithin(() => ageLimits(relation)),
    ),
  });
}

/** The insured people, one by one: as many as are chosen, or set. */
export class MembersForm extends FormArray<MemberForm> {
  /** `own`: what only one product asks of each person. `known`: what there is to say of whoever joins. */
  constructor(
    readonly ageLimits: AgesOf,
    private readonly own?: OwnFields,
    private readonly known?: (relation: string) => object,
  ) {
    super([], notEmpty);
  }

  get family(): Family {
    return this.controls.map(({ controls }) => controls.relation.value);
  }

  /** Whoever stays keeps what was typed about them. */
  choose(family: Family): void {
    const members = membersOf(
      family,
      this.controls,
      ({ controls }) => controls.relation.value,
      (relation) => this.newMember(relation),
    );
    this.clear({ emitEvent: false });
    this.push(members);
  }

  private newMember(relation: string): MemberForm {
    const member = memberForm(relation, this.ageLimits, this.own);
    member.patchValue(this.known?.(relation) ?? {});
    return member;
  }

  /** For age limits that follow from another answer, whenever that has changed. */
  judgeAges(): void {
    this.controls.forEach(({ controls }) => controls.dateOfBirth.updateValueAndValidity());
  }

  override setValue(members: MemberEntries[], options?: SetOptions): void {
    this.choose(members.map(({ relation }) => relation));
    super.setValue(members, options);
  }

  override patchValue(members: MemberEntries[], options?: SetOptions): void {
    this.setValue(members, options);
  }
}
