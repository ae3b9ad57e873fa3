import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { createValidator, dateValidator } from '../fields/validators';
import { AgeLimits, createAgeValidator } from './ages';
import { Family, reuseOrCreateMembers } from './family.rules';

type SetOptions = Parameters<FormArray['setValue']>[1];
type AgeLimitsOf = (relation: string) => AgeLimits;
type PersonControls = (relation: string) => Record<string, AbstractControl>;
type MemberForm = ReturnType<typeof createMemberForm>;
/** The form's value for one person. `relation` is in the back end's spelling. */
export type MemberEntries = ReturnType<MemberForm['getRawValue']>;

export const familyRequiredValidator = createValidator<readonly unknown[]>(
  (people) => people.length > 0,
  'Choose who should be covered',
);

function createMemberForm(
  relation: string,
  getAgeLimits: AgeLimitsOf,
  createProductFields?: PersonControls,
) {
  return new FormGroup({
    ...(createProductFields?.(relation) as object), // the names of these fields depend on the product
    relation: new FormControl(relation, { nonNullable: true }),
    dateOfBirth: textControl(
      Validators.required,
      dateValidator,
      createAgeValidator(() => getAgeLimits(relation)),
    ),
  });
}

/**
 * Returns the index that the person had when the form opened, or -1 for a new person. The forms of some products lack
 * the field `known`, and return -1 for everybody.
 */
export function getPreviousIndex({ known = -1 }: MemberEntries & { known?: number }): number {
  return known;
}

export class MembersForm extends FormArray<MemberForm> {
  /** The forms of the current and the removed members. Removed members get their entries back if they return. */
  membersIncludingRemoved: readonly MemberForm[] = [];

  /**
   * `createProductFields` returns the product's own controls for a person. `getInitialEntries` returns the entries with
   * which a new person's form starts.
   */
  constructor(
    readonly getAgeLimits: AgeLimitsOf,
    private readonly createProductFields?: PersonControls,
    private readonly getInitialEntries?: (relation: string) => object,
  ) {
    super([], familyRequiredValidator);
  }

  get family(): Family {
    return this.controls.map(({ controls }) => controls.relation.value);
  }

  /** Changes who is insured. People with a form among the `reusableMembers` keep their entries. */
  setFamily(family: Family, reusableMembers = this.membersIncludingRemoved): void {
    const members = reuseOrCreateMembers(
      family,
      reusableMembers,
      ({ controls }) => controls.relation.value,
      (relation) => this.createPrefilledMemberForm(relation),
    );
    this.membersIncludingRemoved = [...new Set([...this.membersIncludingRemoved, ...members])];
    this.clear({ emitEvent: false });
    this.push(members);
  }

  /** Removes a person and forgets the entries, so that the next person with this relation starts with an empty form. */
  override removeAt(index: number, options?: SetOptions): void {
    const member = this.at(index);
    this.membersIncludingRemoved = this.membersIncludingRemoved.filter(
      (otherMember) => otherMember !== member,
    );
    super.removeAt(index, options);
  }

  private createPrefilledMemberForm(relation: string): MemberForm {
    const member = createMemberForm(relation, this.getAgeLimits, this.createProductFields);
    member.patchValue(this.getInitialEntries?.(relation) ?? {});
    return member;
  }

  /** Call this when an answer on which the age limits depend has changed. */
  revalidateAges(): void {
    this.controls.forEach(({ controls }) => controls.dateOfBirth.updateValueAndValidity());
  }

  override setValue(members: MemberEntries[], options?: SetOptions): void {
    const previousIndexes = members.map(getPreviousIndex);
    const isStaying = (member: MemberForm) =>
      previousIndexes.includes(getPreviousIndex(member.getRawValue()));
    // If a draft has a new son, forget the sons who are missing from it. The user has removed them with the trash
    // button. After any other removal, adding a son would have brought back the removed one.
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
