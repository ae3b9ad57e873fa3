/*
 * Shows the first form of a home quote and turns its entries into the sections of the record. On
 * opening, the form is adapted to the product's settings and then filled from the record or a
 * draft. On submitting, the sections entered earlier are collected first, so that switching
 * between building and contents can reuse them, and the chosen type of policy decides the next
 * page.
 */
import { ChangeDetectionStrategy, Component, inject, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { PARTS } from '../../../environments/insurer/homes';
import { ChoiceListComponent, ChoiceListOption } from '../../common/fields/choice-list.component';
import { createFormSignal } from '../../common/fields/control-state';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { required } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import {
  ContactComponent,
  createContactForm,
  makeContactOptional,
  refuseStaffEmailUnlessRecorded,
} from '../../common/people/contact.component';
import { clearThankYouPageState } from '../../common/product/sale-end';
import { CurrentSale } from '../../common/record/current-sale';
import { Step } from '../../common/record/step';
import { ModelDataService } from '../../common/session/model-data.service';
import { getTextForUser } from '../../common/session/text-for-user';
import { getInsuredPartsText, HomePolicyRecord } from './home.model';
import {
  applyStartFormEntries,
  getLastEnteredOrNewSections,
  getLastEnteredSections,
  getStartFormEntries,
  StartFormEntries,
} from './start.rules';

/**
 * These settings are also the step that `submitStartForm` submits. It spreads them and then sets
 * `formCovers`, `applyEntries` and `next` itself, so values given here for those three are
 * replaced.
 */
export interface HomeStartSettings<R, T> extends Step<R, T> {
  /** Whether the customer's mobile number and e-mail address are required. */
  needsContactDetails: boolean;
  /** Whether the form asks for an agent code, because agents of the partner bank Zozeza have no sign-in. */
  asksForAgentCode: boolean;
  /** Whether a Ruvivo staff address is accepted as the customer's e-mail address. */
  acceptsStaffEmail: boolean;
}

/**
 * The values are stored as the record's `typeOfPolicy`, and `submitStartForm` compares them, so
 * they must keep this exact spelling.
 */
const PART_OPTIONS: readonly ChoiceListOption[] = [
  { value: 'Home Building', label: 'The building', note: PARTS.building },
  { value: 'Home Content', label: 'The contents', note: PARTS.contents },
  { value: 'Both', label: 'Both', note: 'The building and its contents' },
];

/** First form of a home quote: what should be insured, and how to reach the customer. */
@Component({
  selector: 'app-home-start',
  imports: [
    ContactComponent,
    PageComponent,
    ChoiceListComponent,
    QuoteBarComponent,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="What should be insured?" [currentSale]="currentSale()">
      <ui-choice-list
        label="What should be insured?"
        [options]="insurablePartOptions"
        [control]="form.controls.typeOfPolicy"
      />
      <ui-section
        [heading]="contactHeading"
        hint="We will send the quote and the consent code here"
      >
        <ui-contact [form]="form.controls.contact" />
      </ui-section>
      @if (formSettings().asksForAgentCode) {
        <ui-section heading="For the bank">
          <ui-text label="Agent code" isUppercase [control]="form.controls.agentCode" />
        </ui-section>
      }
      <ng-content />
      <ui-quote-bar
        buttonLabel="Continue"
        linksShownOnPage="covered, terms"
        [currentSale]="currentSale().hasFormChanges() ? undefined : currentSale()"
        [priceNote]="insuredPartsText()"
        (buttonClicked)="submitStartForm()"
      />
    </ui-page>
  `,
})
export class HomeStartComponent<R extends HomePolicyRecord, T> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  /**
   * Required inputs have no value in the constructor yet, so everything that depends on the
   * settings waits for `ngOnInit`.
   */
  readonly formSettings = input.required<HomeStartSettings<R, T>>();

  protected readonly insurablePartOptions = PART_OPTIONS;
  protected readonly contactHeading = getTextForUser(
    'Your contact details',
    "Customer's contact details",
  );
  /**
   * Starts with the strictest rules: contact details and agent code are both required. `ngOnInit`
   * relaxes them for products that don't need them.
   */
  protected readonly form = new FormGroup({
    typeOfPolicy: textControl(required('Choose what should be insured')),
    contact: createContactForm(),
    agentCode: textControl(required('Enter the agent code')),
  });
  /**
   * Has to be declared after `form`, because fields are initialised in order. The template shows
   * this text as the price note.
   */
  protected readonly insuredPartsText = createFormSignal(this.form, ({ controls }) =>
    getInsuredPartsText(controls.typeOfPolicy.value),
  );

  constructor() {
    // The models are shared through a service and can outlast a page, so leftovers of an earlier
    // quote are removed before this form reads its sale.
    const pageModels = inject(ModelDataService);
    pageModels.removeModel('retrieveQuoteDetails');
    clearThankYouPageState(pageModels); // otherwise this sale would keep the end time of an earlier one
  }

  ngOnInit(): void {
    const { asksForAgentCode, needsContactDetails, acceptsStaffEmail } = this.formSettings();
    const { contact, agentCode } = this.form.controls;
    if (!needsContactDetails) makeContactOptional(contact);
    // A disabled control is left out of validation, so the hidden field's "required" rule can't
    // block the form.
    if (!asksForAgentCode) agentCode.disable();
    const currentSale = this.currentSale();
    const initialEntries = getStartFormEntries(currentSale.value());
    // The recorded address is passed along, so that a quote that already has a staff address can
    // still be submitted.
    if (!acceptsStaffEmail) refuseStaffEmailUnlessRecorded(contact, initialEntries.contact.emailId);
    // `setValue` needs a value for every control, including the disabled agent code, so the
    // entries must always be complete.
    this.form.setValue(currentSale.restoreAndTrackDraft(initialEntries, this.form));
  }

  protected submitStartForm(): void {
    const currentSale = this.currentSale();
    const { extraCovers, newRecord, root } = currentSale.product;
    const { localState } = currentSale;
    // Read before submitting, because `applyEntries` then changes the sections. `next` stores this
    // earlier state as `parts`.
    const lastEnteredSections = getLastEnteredSections(currentSale.value(), localState);
    // The product of a new record is passed as well, for a part that the customer chooses for the
    // first time.
    const availableSections = getLastEnteredOrNewSections(
      lastEnteredSections,
      newRecord().homeProduct,
    );
    currentSale.submit(
      {
        ...this.formSettings(),
        formCovers: extraCovers,
        // Works on the copy it is given. The cast is needed because the step's type for entries is
        // generic, while this form's entries have a fixed shape.
        applyEntries: (copy, entries) =>
          applyStartFormEntries(copy, entries as StartFormEntries, availableSections),
        // Receives the record with the new choice. If a complete quote for contents changes to
        // "Both", `homeShield` is set but has no earlier entry, so `isComplete` becomes falsy. If
        // the quote has no building, it keeps its earlier state.
        next: ({ homeProduct: { homeShield, typeOfPolicy } }) => {
          currentSale.updateLocalState({
            parts: lastEnteredSections,
            isUnsaved: true, // looking up an agent's code saves nothing
            // A building that was just added isn't complete, because later screens ask about its loan and its owner.
            isComplete:
              localState.isComplete &&
              (!homeShield || lastEnteredSections['homeShield']?.isComplete),
          });
          // "Both" starts with the building's page, like "Home Building". Only contents alone skip
          // it.
          return `${root}/${typeOfPolicy === 'Home Content' ? 'contentsGetQuote' : 'buildingGetQuote'}`;
        },
      },
      this.form,
    );
  }
}
