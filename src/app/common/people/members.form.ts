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

/** Which of the people before it is, where a product tells it. -1 for somebody new. */
export function placeBefore({ known = -1 }: MemberEntries & { known?: number }): number {
  return known;
}

/** The insured people, one by one: as many as are chosen, or set. */
export class MembersForm extends FormArray<MemberForm> {
  /** Also those who were counted out: they come back as they were. */
  everybody: readonly MemberForm[] = [];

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

  /** Whoever stays keeps what was typed about them. `known`: who of everybody can be among them. */
  choose(family: Family, known = this.everybody): void {
    const members = membersOf(
      family,
      known,
      ({ controls }) => controls.relation.value,
      (relation) => this.newMember(relation),
    );
    this.everybody = [...new Set([...this.everybody, ...members])];
    this.clear({ emitEvent: false });
    this.push(members);
  }

  /** By hand: the next one is somebody else. */
  override removeAt(at: number, options?: SetOptions): void {
    const member = this.at(at);
    this.everybody = this.everybody.filter((one) => one !== member);
    super.removeAt(at, options);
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
    const places = members.map(placeBefore);
    const isThere = (one: MemberForm) => places.includes(placeBefore(one.getRawValue()));
    // Whoever was counted out comes back before somebody new: who is missing beside those was removed by hand.
    const joined = members.filter((one) => placeBefore(one) < 0).map(({ relation }) => relation);
    this.everybody = this.everybody.filter(
      (one) => isThere(one) || !joined.includes(one.controls.relation.value),
    );
    this.choose(
      members.map(({ relation }) => relation),
      this.everybody.filter(isThere),
    );
    super.setValue(members, options);
  }

  override patchValue(members: MemberEntries[], options?: SetOptions): void {
    this.setValue(members, options);
  }
}
