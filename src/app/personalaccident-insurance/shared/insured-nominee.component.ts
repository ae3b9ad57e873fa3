import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { AbstractControl, FormGroup } from '@angular/forms';
import { createFormSignal } from '../../common/fields/control-state';
import { SectionComponent } from '../../common/look/section.component';
import { ANY_AGE } from '../../common/people/ages';
import { normalizeIdentity } from '../../common/people/identity';
import {
  formatRelation,
  LabelledPerson,
  specifyChildRelation,
} from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { NomineeComponent } from '../../common/proposal/nominee.component';
import { createNomineeControls } from '../../common/proposal/nominee.form';
import { splitPossibleNomineesByRelation } from '../../common/proposal/proposer.rules';
import { Globals } from '../../common/session/globals';
import { AccidentInsured } from './accident.model';

type NomineeForm = ReturnType<typeof createNomineeForm>;

/** `nomineeRelations`: the relationships to choose from, as the back end spells them. */
export function createNomineeForm(person: AccidentInsured, nomineeRelations: readonly string[]) {
  const nomineeForm = new FormGroup(
    createNomineeControls(
      () => nomineeRelations,
      () => ANY_AGE,
    ),
  );
  nomineeForm.setValue({
    relation: formatRelation(person.nomineeRelationship ?? ''),
    ...normalizeIdentity({
      firstName: person.nomineeFirstName,
      lastName: person.nomineeLastName,
      dateOfBirth: person.nomineeDateOfBirth,
      gender: person.nomineeGender,
    }),
  });
  return nomineeForm;
}

/** The form for a person's nominee, shown below that person's fields in `ui-insured-form`. */
@Component({
  selector: 'app-insured-nominee',
  imports: [NomineeComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section
      heading="Nominee"
      [hint]="'Receives the money if ' + personNameInSentence() + ' dies'"
      [attr.data-of]="'Nominee of ' + personNameInSentence()"
    >
      <ui-nominee
        [relationLabel]="'Relationship to ' + personNameInSentence()"
        [form]="nomineeForm()"
        [relations]="nomineeRelations"
        [members]="nomineeCandidates().members"
        [peopleWithUnknownRelation]="nomineeCandidates().peopleWithUnknownRelation"
        [ageLimits]="nomineeAgeLimits"
      />
    </ui-section>
  `,
})
export class InsuredNomineeComponent {
  /** The insured person. `form` also contains the form for the nominee. */
  readonly person = input.required<LabelledPerson & { form: FormGroup }>();

  protected readonly nomineeRelations = inject(Globals).Devazu_NomineeRelationShipsList;
  protected readonly nomineeAgeLimits = ANY_AGE;
  protected readonly personNameInSentence = computed(() => {
    const { label, name } = this.person();
    if (name === 'Self') return 'the proposer';
    return name === label ? 'this person' : name;
  });
  protected readonly nomineeForm = computed(
    () => this.person().form.controls['nominee'] as NomineeForm,
  );
  protected readonly nomineeCandidates = createFormSignal(
    computed(() => this.person().form.parent as AbstractControl<Record<string, Insured>>),
    ({ value }) => {
      const index = Object.keys(value).indexOf(this.person().id);
      return splitPossibleNomineesByRelation(Object.values(value).map(specifyChildRelation), index);
    },
  );
}
