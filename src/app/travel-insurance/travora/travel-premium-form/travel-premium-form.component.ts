/*
 * Collects the plan, dates, travellers and proposer of a trip and asks for its price. The form
 * starts with the details in the record or a draft, and signals derived from its entries drive the
 * parts of the page that depend on the plan. On submission the entries go into the record, the
 * record goes to the service, and the price from the reply is stored before the next screen opens.
 * The chosen plan decides whether a distance is needed and how the end of the trip is determined,
 * so the plan control is shared by several validators and signals.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { createControlState, createFormSignal } from '../../../common/fields/control-state';
import { SelectComponent } from '../../../common/fields/select.component';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { CityComponent } from '../../../common/people/city.component';
import { createCityForm } from '../../../common/people/city.form';
import {
  ContactComponent,
  createContactForm,
  makeEmailOptional,
} from '../../../common/people/contact.component';
import { normalizeIdentity } from '../../../common/people/identity';
import { IdentityComponent } from '../../../common/people/identity.component';
import { createNameAndBirthDateControls } from '../../../common/people/identity.form';
import { PeopleDrafts } from '../../../common/people/people-drafts';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { joinTexts } from '../../../common/summary/facts';
import { withTravellerNumbersAsRelations } from '../../shared/travellers';
import {
  getInitialTripDates,
  getLastTripDay,
  getStartLimitsForOneMonth,
} from '../../shared/trip-dates';
import { createTripDatesForm, TripDatesComponent } from '../../shared/trip-dates.component';
import { findPlan, formatTripPeriod, PLAN_OPTIONS, PLANS } from '../plans';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { applyPrice, applyTripFormEntries, getTravellers, TripFormEntries } from '../travora.rules';
import { TravoraService } from '../travora.service';
import { FellowTravellersComponent } from './fellow-travellers.component';

@Component({
  selector: 'app-travel-premium-form',
  imports: [
    CityComponent,
    ContactComponent,
    FellowTravellersComponent,
    IdentityComponent,
    MatButton,
    PageComponent,
    ChoiceListComponent,
    PolicyTermsComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    SelectComponent,
    TextComponent,
    TripDatesComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form.controls;
    <ui-page title="Which trip should be covered?" [currentSale]="currentSale">
      <ui-section hasSingleOptionGroup heading="Plan" hint="For trips within India">
        <ui-choice-list label="Plan" [options]="planOptions" [control]="planControl" />
      </ui-section>

      @if (chosenPlan()?.distanceRule) {
        <ui-section heading="Distance">
          <div class="fields">
            <!-- The hint keeps space for an error message, so that the fields below don't move. -->
            <ui-text
              label="Distance in km"
              hint="In whole kilometres"
              format="digits"
              [maxLength]="5"
              [control]="fields.distance"
            />
            <ui-select label="Mode of travel" [options]="travelModes" [control]="fields.mode" />
          </div>
          @if (suggestedPlan(); as other) {
            <button matButton="outlined" type="button" (click)="planControl.setValue(other)">
              Choose plan {{ other }}
            </button>
          }
        </ui-section>
      }

      <ui-section heading="Dates">
        <app-trip-dates
          [form]="fields.trip"
          [startDateLimits]="startDateLimits"
          [endRule]="tripEndRule()"
        />
      </ui-section>

      <ui-section
        heading="Travellers"
        hint="The proposer travels alone or with up to 9 other people"
      >
        <app-fellows
          [initialTravellers]="travellerDrafts.membersWithDraftNames"
          [fellowTravellerIndexes]="formEntries().fellows"
          (fellowTravellerIndexesChange)="fields.fellows.setValue($event)"
        />
      </ui-section>

      <ui-section heading="Proposer">
        <ui-identity isProposer [form]="fields.person" />
        <ui-contact [form]="fields.contact" />
        <div class="fields"><ui-city requiresKnownState [form]="fields.place" /></div>
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/search-pending-quotes'"
          >Find a quote</a
        >
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
      <ui-quote-bar
        buttonLabel="See the price"
        linksShownOnPage="terms"
        [currentSale]="currentSale.hasFormChanges() ? undefined : currentSale"
        [priceNote]="tripSummaryText()"
        (buttonClicked)="currentSale.submit(tripSubmission, form)"
      />
    </ui-page>
  `,
})
export default class TravelPremiumFormComponent {
  private readonly travoraService = inject(TravoraService);

  protected readonly planOptions = PLAN_OPTIONS;
  protected readonly travelModes = inject(Globals).TRV_ModesOfTravel;
  protected readonly startDateLimits = getStartLimitsForOneMonth();
  protected readonly currentSale = openSaleForFirstForm(TRAVORA);
  /** The travellers when the form opened. The form's field `fellows` has indexes in this list. */
  private readonly initialTravellers = this.currentSale.value().TravellerDetails;
  /**
   * Reads the travellers from the record that it is given, whereas `initialTravellers` stays the
   * list from the opening of the form.
   */
  protected readonly travellerDrafts = new PeopleDrafts(this.currentSale, (tripRecord) =>
    withTravellerNumbersAsRelations(getTravellers(tripRecord)),
  );

  /**
   * Must be initialised before `form`, because the distance validator reads this control and
   * validators already run when a control is created.
   */
  protected readonly planControl = textControl(required('Choose a plan'));
  /**
   * The keys must match those returned by `getTripFormEntries`, because `setValue` on a group
   * throws an error if a control is missing or unknown.
   */
  protected readonly form = new FormGroup({
    plan: this.planControl,
    trip: createTripDatesForm(
      this.startDateLimits,
      () => findPlan(this.planControl.value)?.endRule ?? PLANS.A.endRule,
    ),
    distance: textControl(required('Enter the distance'), ({ value }: AbstractControl<string>) => {
      // The limits come from the plan, which is another control. Angular doesn't rerun this
      // validator when the plan changes, so the constructor does that.
      const distance = findPlan(this.planControl.value)?.distanceRule;
      // Without a plan, or with one that has no distance rule, any distance passes. An empty text
      // counts as 0 here.
      return distance && !distance.isAllowed(Number(value))
        ? { distance: distance.errorText }
        : null;
    }),
    mode: textControl(required('Choose the mode of travel')),
    fellows: new FormControl<readonly number[]>([], { nonNullable: true }),
    person: new FormGroup(createNameAndBirthDateControls()),
    contact: createContactForm(),
    place: createCityForm(),
  });
  /**
   * Uses `getRawValue` because `value` leaves out disabled controls, and distance and mode can be
   * disabled.
   */
  protected readonly formEntries = createFormSignal(this.form, (form) => form.getRawValue());
  protected readonly chosenPlan = computed(() => findPlan(this.formEntries().plan));
  /**
   * Until a plan is chosen, the rule of plan A applies. The form's date validator has the same
   * fallback, so that the date fields and their validation agree.
   */
  protected readonly tripEndRule = computed(() => this.chosenPlan()?.endRule ?? PLANS.A.endRule);
  /**
   * The control itself is never replaced; the signal around it is only there because
   * `createControlState` is given a signal.
   */
  private readonly distanceState = createControlState(signal(this.form.controls.distance));
  /**
   * Another plan is suggested only if a distance was entered and is wrong for the chosen plan. An
   * empty field can have an error too, but it says nothing about which plan would fit.
   */
  protected readonly suggestedPlan = computed(() =>
    this.distanceState.error() && this.distanceState.value()
      ? this.chosenPlan()?.distanceRule?.suggestedPlan
      : undefined,
  );
  /**
   * Recomputed after each change in the form, so the note in the quote bar follows the entries
   * before they are submitted.
   */
  protected readonly tripSummaryText = computed(() => {
    const { fellows, plan, trip } = this.formEntries();
    const tripPeriodText = formatTripPeriod(
      plan,
      trip.start,
      getLastTripDay(trip, this.tripEndRule()),
    );
    // Adds 1 for the proposer, who isn't in `fellows`. With the indexes 1 and 3 the text says 3
    // travellers.
    return joinTexts([`Travellers: ${fellows.length + 1}`, tripPeriodText]);
  });

  /**
   * The entries must be in the record before `send` runs, because the request is made from the
   * record alone.
   */
  protected readonly tripSubmission: Step<TravoraModel, TravoraPrice> = {
    busyText: 'Getting the price',
    // The indexes in `fellows` refer to the list from the opening of the form, so that list is
    // passed along. Looking them up in a list that has since become shorter would pick the wrong
    // people.
    applyEntries: (record, entries: TripFormEntries) =>
      applyTripFormEntries(record, entries, this.initialTravellers),
    send: (record) => this.travoraService.calculatePremium(record),
    // The drafts are updated with the same indexes as the form, preceded by 0 for the proposer.
    // Fellow travellers 1 and 3 give 0, 1 and 3.
    applyReply: (record, price) => {
      applyPrice(record, price);
      this.travellerDrafts.updateDraftPersonIds(record, [0, ...this.form.getRawValue().fellows]);
    },
    next: () => `${TRAVORA.root}/travel-premium`,
  };

  /**
   * The subscription must come before `setValue`, so that the plan from the record or draft also
   * decides whether distance and mode are enabled.
   */
  constructor() {
    const { form, planControl, currentSale } = this;
    const { distance, mode, contact } = form.controls;
    makeEmailOptional(contact);
    planControl.valueChanges.subscribe(() => {
      // Reads the control and not the form's value, because a control announces its change before
      // its parent group is updated.
      const asksDistance = !!findPlan(this.planControl.value)?.distanceRule;
      // Disabled controls don't count for the validity of the form. Without this, the required
      // distance and mode would block plans that don't ask for them.
      setEnabled(distance, asksDistance);
      setEnabled(mode, asksDistance);
      // If the old and the new plan both have a distance rule, the entered distance stays the same
      // but its limits may not, so it is validated again.
      distance.updateValueAndValidity();
      mode.updateValueAndValidity();
    });
    // A draft can replace the entries from the record, and later changes in the form are tracked
    // as a draft.
    form.setValue(currentSale.restoreAndTrackDraft(getTripFormEntries(currentSale.value()), form));
  }
}

/**
 * Turns a record into a value for the whole form. Missing details become empty texts, because the
 * controls hold texts.
 */
function getTripFormEntries({ product, proposerDetails, TravellerDetails }: TravoraModel) {
  const { firstName, lastName, dateOfBirth } = normalizeIdentity(proposerDetails);
  const { planType: plan = '', travelenddate: end, travelstartdate: start } = product;
  // The distance is left empty if the plan has no distance rule, even if the record still has one
  // from another plan. For three travellers, `fellows` is 1 and 2, since index 0 is the proposer.
  return {
    plan,
    trip: getInitialTripDates({ start, end }, findPlan(plan)?.endRule),
    distance: PLANS[product.planType ?? 'E'].distanceRule ? String(product.distance ?? '') : '',
    mode: product.modeloftravel ?? '',
    fellows: [...TravellerDetails.keys()].slice(1),
    person: { firstName, lastName, dateOfBirth },
    contact: {
      mobileNumber: proposerDetails.mobileNumber ?? '',
      emailId: proposerDetails.emailId ?? '',
    },
    place: { city: proposerDetails.city ?? '', state: proposerDetails.state ?? '' },
  };
}
