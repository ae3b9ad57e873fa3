import {
  ChangeDetectionStrategy,
  Component,
  contentChild,
  inject,
  input,
  OnInit,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { PeopleDrafts } from '../people/people-drafts';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { Step } from '../record/step';
import { SellerService } from '../session/seller.service';
import { InsuredPeopleComponent } from './insured-people.component';
import { createPeopleForm, PeopleForm, prefillRelativesFromProposer } from './insured-person.form';
import {
  describeEldestBirthDateMismatch,
  getWellnessLimitErrors,
  Insured,
  InsuredEntries,
  InsuredFieldSettings,
  mergeEntriesIntoPeople,
} from './insured.rules';

export interface InsuredFormSettings<R, T>
  extends Omit<Step<R, T>, 'applyEntries'>, InsuredFieldSettings {
  getInsuredPeople(record: R): readonly Insured[];
  /** Writes the people into the record, in the same order as `getInsuredPeople` returns them. */
  applyInsuredPeople(record: R, people: readonly Insured[]): void;
  /** Returns the eldest member's date of birth, if an earlier page asks for it to calculate the price. */
  getEldestBirthDate?(record: R): string;
}

/**
 * Page for the details of the insured people. Products can add fields for each person in an <ng-template #below>, and a
 * message at the top in a <ui-message top>.
 */
@Component({
  selector: 'ui-insured-form',
  imports: [InsuredPeopleComponent, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      [currentSale]="currentSale()"
      [title]="title()"
      intro="Enter the names as written on the identity documents."
    >
      <ng-content select="ui-message[top]" ngProjectAs="ui-message[top]" />
      @if (form(); as form) {
        <ui-insured-people
          [form]="form.controls.people"
          [fieldSettings]="formSettings()"
          [productFieldsTemplate]="productFieldsTemplate()"
          [eldestBirthDate]="formSettings().getEldestBirthDate?.(currentSale().value())"
          [hasUnsavedEntries]="currentSale().hasFormChanges()"
        />
      }
      <ui-quote-bar
        [currentSale]="currentSale()"
        buttonLabel="Continue"
        (buttonClicked)="showIncompletePersonOrSubmit()"
      />
    </ui-page>
  `,
})
export class InsuredFormComponent<R extends object, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly formSettings = input.required<InsuredFormSettings<R, T>>();
  readonly title = input('Who are the insured people?');

  private readonly sellerService = inject(SellerService);
  private readonly messageService = inject(MessageService);
  /**
   * The template with the product's own fields for a person. It is queried by name, because Angular also
   * creates a template for an `@if` around the product's message.
   */
  protected readonly productFieldsTemplate = contentChild<TemplateRef<unknown>>('below');
  private readonly insuredPeopleComponent = viewChild(InsuredPeopleComponent);
  protected readonly form = signal<FormGroup<{ people: PeopleForm }> | undefined>(undefined);
  private peopleDrafts!: PeopleDrafts<R, Insured>;

  ngOnInit(): void {
    const currentSale = this.currentSale();
    const formSettings = this.formSettings();
    this.peopleDrafts = new PeopleDrafts(currentSale, (editedRecord) =>
      formSettings.getInsuredPeople(editedRecord),
    );
    const peopleControls = createPeopleForm(
      formSettings.getInsuredPeople(currentSale.value()),
      formSettings,
    );
    const form = new FormGroup({ people: peopleControls });
    form.patchValue(currentSale.restoreAndTrackDraft(form.getRawValue(), form));
    prefillRelativesFromProposer(
      peopleControls,
      formSettings.getInsuredPeople(currentSale.value()),
    );
    this.form.set(form);
    if (peopleControls.valid) this.showEldestBirthDateProblems(peopleControls.getRawValue());
  }

  /**
   * Shows an error if the price was calculated with a date of birth that isn't the eldest member's. The user may have
   * changed the eldest member's date on an earlier page.
   */
  private showEldestBirthDateProblems(entriesById: Record<string, InsuredEntries>): void {
    const record = this.currentSale().value();
    this.messageService.show(
      ...this.findEldestBirthDateProblems(
        record,
        mergeEntriesIntoPeople(this.formSettings().getInsuredPeople(record), entriesById),
      ),
    );
  }

  private findEldestBirthDateProblems(
    record: R,
    members = this.formSettings().getInsuredPeople(record),
  ): string[] {
    const eldestBirthDate = this.formSettings().getEldestBirthDate?.(record);
    if (!eldestBirthDate) return [];
    const { root, steps } = this.currentSale().product;
    const [[stepName, [firstScreen]]] = Object.entries(steps);
    const correctionAdvice = this.sellerService.canOpenAddress(`${root}/${firstScreen}`)
      ? `go back to “${stepName}”`
      : 'ask the person who sent you the link to correct it, then open the link again';
    return describeEldestBirthDateMismatch(members, eldestBirthDate, correctionAdvice);
  }

  protected showIncompletePersonOrSubmit(): void {
    if (!this.insuredPeopleComponent()?.showIncompletePersonIfAny())
      this.currentSale().submit(this.createInsuredPeopleStep(), this.form());
  }

  private createInsuredPeopleStep(): Step<R, T> {
    const { getInsuredPeople, applyInsuredPeople, ...step } = this.formSettings();
    return {
      ...step,
      applyEntries: (record, { people: entriesById }: { people: Record<string, InsuredEntries> }) =>
        applyInsuredPeople(record, mergeEntriesIntoPeople(getInsuredPeople(record), entriesById)),
      prepareAndValidate: (record) => {
        const problems = [
          ...this.findEldestBirthDateProblems(record),
          ...(step.prepareAndValidate?.(record) ?? []),
        ];
        if (step.askedFields.includes('wellness'))
          problems.push(...getWellnessLimitErrors(getInsuredPeople(record)));
        if (problems.length) this.insuredPeopleComponent()?.openBirthDateMismatchPanel();
        return problems;
      },
      applyReply: (record, reply) => {
        step.applyReply?.(record, reply);
        this.peopleDrafts.updateIdsIfFamilyUnchanged(record);
      },
    };
  }
}
