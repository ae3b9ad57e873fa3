import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { createValidator, dateValidator } from '../fields/validators';
import { AgeLimits, ageValidator } from './ages';
import { Family, reuseOrCreateMembers } from './family.rules';

type SetOptions = Parameters<FormArray['setValue']>[1];
type AgeLimitsOf = (relation: string) => AgeLimits;
type PersonControls = (relation: string) => Record<string, AbstractControl>;
type MemberForm = ReturnType<typeof createMemberForm>;
/** The entries for one person. `relation` is the back end's name for the relation. */
export type MemberEntries = ReturnType<MemberForm['getRawValue']>;

export const familyRequiredValidator = createValidator<readonly unknown[]>(
  (people) => people.length > 0,
  'Choose who should be covered',
);

function createMemberForm(
  relation: string,
  ageLimits: AgeLimitsOf,
  productFields?: PersonControls,
) {
  return new FormGroup({
    ...(productFields?.(relation) as object), // the names of these fields depend on the product
    relation: new FormControl(relation, { nonNullable: true }),
    dateOfBirth: textControl(
      Validators.required,
      dateValidator,
      ageValidator(() => ageLimits(relation)),
    ),
  });
}

/**
 * Returns the person's index when the form opened, or -1 for a new person. Some products keep this index in the field
 * `known`.
 */
export function getPreviousIndex({ known = -1 }: MemberEntries & { known?: number }): number {
  return known;
}

export class MembersForm extends FormArray<MemberForm> {
  /** Includes people who were removed with a checkbox or counter, and may return with their entries. */
  membersIncludingRemoved: readonly MemberForm[] = [];

  /** `productFields`: the product's own controls for each person. `initialEntries`: values for a new person. */
  constructor(
    readonly ageLimits: AgeLimitsOf,
    private readonly productFields?: PersonControls,
    private readonly initialEntries?: (relation: string) => object,
  ) {
    super([], familyRequiredValidator);
  }

  get family(): Family {
    return this.controls.map(({ controls }) => controls.relation.value);
  }

  /** Changes who is insured. People who stay keep their entries. `candidates`: the people who can stay or return. */
  setFamily(family: Family, candidates = this.membersIncludingRemoved): void {
    const members = reuseOrCreateMembers(
      family,
      candidates,
      ({ controls }) => controls.relation.value,
      (relation) => this.createMember(relation),
    );
    this.membersIncludingRemoved = [...new Set([...this.membersIncludingRemoved, ...members])];
    this.clear({ emitEvent: false });
    this.push(members);
  }

  /** Removes a person together with the entries, so that the next person with this relation starts empty. */
  override removeAt(index: number, options?: SetOptions): void {
    const member = this.at(index);
    this.membersIncludingRemoved = this.membersIncludingRemoved.filter(
      (otherMember) => otherMember !== member,
    );
    super.removeAt(index, options);
  }

  private createMember(relation: string): MemberForm {
    const member = createMemberForm(relation, this.ageLimits, this.productFields);
    member.patchValue(this.initialEntries?.(relation) ?? {});
    return member;
  }

  /** Call this when an answer has changed on which the age limits depend. */
  revalidateAges(): void {
    this.controls.forEach(({ controls }) => controls.dateOfBirth.updateValueAndValidity());
  }

  override setValue(members: MemberEntries[], options?: SetOptions): void {
    const indexes = members.map(getPreviousIndex);
    const isStaying = (member: MemberForm) =>
      indexes.includes(getPreviousIndex(member.getRawValue()));
    // `members` may come from a draft. It has a new person only if nobody with the same relation could return. So if
    // others with that relation are missing, they were removed with the trash button: forget their entries.
    const newRelations = members
      .filter((member) => getPreviousIndex(member) < 0)
      .map(({ relation }) => relation);
    this.membersIncludingRemoved = this.membersIncludingRemoved.filter(
      (member) => isStaying(member) || !newRelations.includes(member.controls.relation.value),
    );
    this.setFamily(
      members.map(({ relation }) => relation),
      this.membersIncludingRemoved.filter(isStaying),
    );
    super.setValue(members, options);
  }

  override patchValue(members: MemberEntries[], options?: SetOptions): void {
    this.setValue(members, options);
  }
}
