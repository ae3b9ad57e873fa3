/*
 * Edits one traveller inside a parent form that holds all of them, and keeps the fields that
 * depend on the relation in step with it. A change of relation can copy known proposer details
 * into empty fields and then set the gender that the relation suggests. The nominee candidates are
 * worked out from the entries of the whole parent, so this form must already be attached to it.
 * The parent's controls must all be traveller forms.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { createControlState, createFormSignal } from '../../common/fields/control-state';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { SectionComponent } from '../../common/look/section.component';
import { ANY_AGE } from '../../common/people/ages';
import { createNameAndBirthDateControls } from '../../common/people/identity.form';
import { getRelationToProposerLabel } from '../../common/people/proposer-texts';
import { formatRelation, inferGenderFromRelation } from '../../common/people/relations';
import { NomineeComponent } from '../../common/proposal/nominee.component';
import { splitPossibleNomineesByRelation } from '../../common/proposal/proposer.rules';
import { createTravellerFields, matchesProposerBirthDate, RelationLists } from './travellers';

type TravellerForm = FormGroup<
  ReturnType<typeof createTravellerFields> & ReturnType<typeof createNameAndBirthDateControls>
>;

/** Fields for one traveller: the relation to the proposer, the gender, the product's own fields, and the nominee. */
@Component({
  selector: 'app-traveller',
  imports: [ChoiceComponent, NomineeComponent, SearchSelectComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <div class="fields">
      @if (!relationControlState.disabled()) {
        <ui-search-select
          [label]="relationLabel"
          [options]="relationOptions()"
          [control]="fields.relation"
        />
      }
      @if (!inferGenderFromRelation(relationControlState.value() ?? '')) {
        <ui-choice label="Gender" [options]="['Male', 'Female']" [control]="fields.sex" />
      }
      <ng-content />
    </div>
    <ui-section
      heading="Nominee"
      hint="Receives the money if this traveller dies"
      [attr.data-of]="'Nominee of ' + travellerName()"
    >
      <ui-nominee
        relationLabel="Relationship to this traveller"
        [form]="fields.nominee"
        [relations]="relationLists().nomineeRelations"
        [members]="nomineeCandidates().members"
        [peopleWithUnknownRelation]="nomineeCandidates().peopleWithUnknownRelation"
        [ageLimits]="nomineeAgeLimits"
      />
    </ui-section>
  `,
  host: { class: 'stack' },
})
export class TravellerComponent implements OnInit {
  readonly form = input.required<TravellerForm>();
  readonly travellerName = input.required<string>();
  readonly relationLists = input.required<RelationLists>();
  /** The proposer's known details, keyed by field name. They are filled in if the user chooses the relation "Self". */
  readonly knownProposerDetails = input<Readonly<Record<string, string>>>({});

  private readonly destroyRef = inject(DestroyRef);
  protected readonly nomineeAgeLimits = ANY_AGE;
  protected readonly inferGenderFromRelation = inferGenderFromRelation;
  protected readonly relationLabel = getRelationToProposerLabel();
  /**
   * Wrapped in `computed` because a required input has no value yet while the fields are
   * initialised.
   */
  protected readonly relationControlState = createControlState(
    computed(() => this.form().controls.relation),
  );
  protected readonly relationOptions = computed(() =>
    this.relationLists().relations.map(formatRelation).sort(),
  );
  /**
   * `getRawValue` also includes disabled controls, so a proposer whose relation is read-only still
   * counts as "Self". `sex` is renamed to `gender`, and the relation is repeated as
   * `relationshipWithProposer`, to suit the function that splits the nominees.
   */
  private readonly allTravellerEntries = createFormSignal(
    computed(() => this.form().parent!),
    ({ controls }) =>
      (Object.values<AbstractControl>(controls) as TravellerForm[])
        .map((form) => form.getRawValue())
        .map(({ sex: gender, ...entries }) => ({
          ...entries,
          gender,
          relationshipWithProposer: entries.relation,
        })),
  );
  protected readonly nomineeCandidates = computed(() => {
    // The entries and these forms both come from `Object.values` of the same parent, so their
    // positions agree: the second form has index 1 and its entry is also at index 1.
    const forms = Object.values<AbstractControl>(this.form().parent!.controls);
    return splitPossibleNomineesByRelation(this.allTravellerEntries(), forms.indexOf(this.form()));
  });

  ngOnInit(): void {
    // `valueChanges` emits only on later changes, so the values that the form starts with are left
    // as they are. The `DestroyRef` is passed explicitly because `ngOnInit` runs outside the
    // injection context.
    this.form()
      .controls.relation.valueChanges.pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((relation) => this.fillInFieldsForRelation(relation));
  }

  private fillInFieldsForRelation(relation: string): void {
    if (relation === 'Self') this.fillEmptyFieldsFromProposer(this.knownProposerDetails());
    const proposer = this.allTravellerEntries().find((traveller) => traveller.relation === 'Self');
    // The proposer's gender is passed along to help the inference; it is undefined if no traveller
    // is "Self".
    const suggestedGender = inferGenderFromRelation(relation, proposer?.gender);
    // A suggestion replaces a gender that was already chosen, whereas a relation that suggests
    // none leaves it alone.
    if (suggestedGender) this.form().controls.sex.setValue(suggestedGender);
  }

  private fillEmptyFieldsFromProposer({
    dateOfBirth,
    ...proposerDetails
  }: Readonly<Record<string, string>>): void {
    const fields = this.form().controls;
    // A known birth date that differs from this traveller's means another person, so nothing is
    // copied: "01/02/1980" against "05/06/2001" stops here. Without a known date the copying goes
    // ahead.
    if (!matchesProposerBirthDate(dateOfBirth, fields.dateOfBirth.value)) return;
    for (const [name, value] of Object.entries(proposerDetails)) {
      // Each remaining key has to be the name of a control in this form, as reading `value` of a
      // missing one would throw.
      const field = (fields as Record<string, AbstractControl>)[name] as FormControl<string>;
      // Only empty fields are filled, so what the user has typed survives choosing "Self".
      if (!field.value) field.setValue(value);
    }
  }
}
