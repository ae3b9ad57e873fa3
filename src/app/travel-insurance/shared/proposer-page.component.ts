/*
 * Collects the proposer's identity, contact details, occupation and address for travel products,
 * and submits them with the sale. A product builds its form from `createTravelProposerFields` plus
 * address controls and passes it in with the sale and the submission step. The same form goes to
 * each child component and, on Continue, to `currentSale().submit`. If known facts are given, they
 * replace the identity and occupation fields, while contact and address stay editable.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SearchSelectComponent } from '../../common/fields/search-select.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { AddressComponent } from '../../common/people/address.component';
import { AddressForm } from '../../common/people/address.form';
import { ContactComponent, createContactForm } from '../../common/people/contact.component';
import { IdentityComponent } from '../../common/people/identity.component';
import {
  createIdentityControls,
  createNameAndBirthDateControls,
} from '../../common/people/identity.form';
import { createOccupationControl } from '../../common/people/occupation';
import { CurrentSale } from '../../common/record/current-sale';
import { Step } from '../../common/record/step';
import { Globals } from '../../common/session/globals';

/** Call this in a field initializer, because it injects a service. */
export function createTravelProposerFields() {
  const globals = inject(Globals);
  // The occupations are passed as a function, so the list is read when the control asks for it and
  // not at the moment the controls are created.
  return {
    ...createNameAndBirthDateControls(),
    ...createContactForm().controls,
    occupation: createOccupationControl(() => globals.TRV_MasterOccupationsList),
  };
}

/**
 * The address and proposer controls are required, but `gender` is optional, so a product may leave
 * it out of its form.
 */
type ProposerForm = FormGroup & {
  controls: AddressForm['controls'] &
    ReturnType<typeof createTravelProposerFields> &
    Partial<Pick<ReturnType<typeof createIdentityControls>, 'gender'>>;
};

/**
 * Page for the proposer's details. Products can add content beside the heading (attribute `head`), beside the
 * occupation (attribute `who`) and below the address.
 */
@Component({
  selector: 'app-travel-proposer',
  imports: [
    AddressComponent,
    ContactComponent,
    FactsComponent,
    IdentityComponent,
    PageComponent,
    QuoteBarComponent,
    SearchSelectComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-page
      title="Who is buying?"
      intro="We have filled in the details that we know. Please check them."
      [currentSale]="currentSale()"
    >
      <ui-section heading="Proposer">
        <ng-container ngProjectAs="[head]"><ng-content select="[head]" /></ng-container>
        @if (knownProposerFacts().length) {
          <ui-facts [facts]="knownProposerFacts()" />
        } @else {
          <ui-identity isProposer [form]="form()" />
        }
        <ui-contact [form]="form()" />
        <div class="fields">
          @if (!knownProposerFacts().length) {
            <ui-search-select
              label="Occupation"
              [options]="occupationOptions"
              [control]="fields.occupation"
            />
          }
          <ng-content select="[who]" />
        </div>
      </ui-section>
      <ui-section heading="Address">
        <ui-address isProposerAddress [form]="form()" />
      </ui-section>
      <ng-content />
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale()"
        (buttonClicked)="currentSale().submit(proposerSubmission(), form())"
      />
    </ui-page>
  `,
})
export class TravelProposerComponent<R extends object, T> {
  readonly currentSale = input.required<CurrentSale<R>>();
  /**
   * Showing known facts hides the identity and occupation fields without taking their controls out
   * of this form. They still count towards its value and, unless disabled, its validity, so they
   * need acceptable values even when the user can't see them.
   */
  readonly form = input.required<ProposerForm>();
  /**
   * Decides what happens with the form on Continue; its record type `R` has to match that of
   * `currentSale`.
   */
  readonly proposerSubmission = input.required<Step<R, T>>();
  /** The proposer's details, if another screen has asked for them. They are shown instead of the fields. */
  readonly knownProposerFacts = input<Fact[]>([]);
  /**
   * The list is copied before sorting, because `sort` reorders an array in place and would change
   * the shared list in `Globals`. The copy is made once, when the component is created, so a list
   * replaced later isn't picked up here.
   */
  protected readonly occupationOptions = [...inject(Globals).TRV_MasterOccupationsList].sort();
}
