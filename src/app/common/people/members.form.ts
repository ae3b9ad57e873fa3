import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { textControl } from '../fields/text-control';
import { createValidator, dateValidator } from '../fields/validators';
import { AgeLimits, ageValidator } from './ages';
import { Family, updateMembers } from './family.rules';

type SetOptions = Parameters<FormArray['setValue']>[1];
type AgeLimitsOf = (relation: string) => AgeLimits;
type PersonControls = (relation: string) => Record<string, AbstractControl>;
type MemberForm = ReturnType<typeof createMemberForm>;
/** What is asked of a person; the relation is as the back end calls it. */
export type MemberEntries = ReturnType<MemberForm['getRawValue']>;

/** For a family, or what is asked about each of its people. */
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
    ...(productFields?.(relation) as object), // their names are the product's
    relation: new FormControl(relation, { nonNullable: true }),
    dateOfBirth: textControl(
      Validators.required,
      dateValidator,
      ageValidator(() => ageLimits(relation)),
    ),
  });
}

/** Which of the people before it is, where a product tells it. -1 for somebody new. */
export function previousIndex({ known = -1 }: MemberEntries & { known?: number }): number {
  return known;
}

/** The insured people, one by one: as many as are chosen, or set. */
export class MembersForm extends FormArray<MemberForm> {
  /** Also those who were counted out: they come back as they were. */
  allMembers: readonly MemberForm[] = [];

  /** `productFields`: what only one product asks of each person. `initialEntries`: what there is to say of whoever joins. */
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

  /** Whoever stays keeps what was typed about them. `candidates`: who of everybody can be among them. */
  setFamily(family: Family, candidates = this.allMembers): void {
    const members = updateMembers(
      family,
      candidates,
      ({ controls }) => controls.relation.value,
      (relation) => this.createMember(relation),
    );
    this.allMembers = [...new Set([...this.allMembers, ...members])];
    this.clear({ emitEvent: false });
    this.push(members);
  }

  /** By hand: the next one is somebody else. */
  override removeAt(index: number, options?: SetOptions): void {
    const member = this.at(index);
    this.allMembers = this.allMembers.filter((otherMember) => otherMember !== member);
    super.removeAt(index, options);
  }

  private createMember(relation: string): MemberForm {
    const member = createMemberForm(relation, this.ageLimits, this.productFields);
    member.patchValue(this.initialEntries?.(relation) ?? {});
    return member;
  }

  /** For age limits that follow from another answer, whenever that has changed. */
  revalidateAges(): void {
    this.controls.forEach(({ controls }) => controls.dateOfBirth.updateValueAndValidity());
  }

  override setValue(members: MemberEntries[], options?: SetOptions): void {
    const indexes = members.map(previousIndex);
    const isStaying = (member: MemberForm) => indexes.includes(previousIndex(member.getRawValue()));
    // Whoever was counted out comes back before somebody new: who is missing beside those was removed by hand.
    const newRelations = members
      .filter((member) => previousIndex(member) < 0)
      .map(({ relation }) => relation);
    this.allMembers = this.allMembers.filter(
      (member) => isStaying(member) || !newRelations.includes(member.controls.relation.value),
    );
    this.setFamily(
      members.map(({ relation }) => relation),
      this.allMembers.filter(isStaying),
    );
    super.setValue(members, options);
  }

  override patchValue(members: MemberEntries[], options?: SetOptions): void {
    this.setValue(members, options);
  }
}
