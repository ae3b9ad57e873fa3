/*
 * The first form of the sale, which asks for the trip, the plan, the dates, the travellers and the
 * proposer, and then gets a price. The chosen trip controls the rest: it decides which fields are
 * enabled, which plans are offered, how many people may travel and which ages and end dates are
 * valid. Form values reach the template as signals, while validators read the controls directly.
 * On submission, the entries are applied to the record, the price is requested, and drafts of
 * later forms that no longer fit the travellers are removed. These comparisons use the record as
 * it was when the form opened.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import * as INSURER_TEXTS from '../../../../environments/insurer/travel';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { createFormSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { STEP_ERROR } from '../../../common/fields/repeat-checks';
import { SelectComponent } from '../../../common/fields/select.component';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import {
  createValidator,
  dateValidator,
  nameValidator,
  required,
} from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import {
  ANY_AGE,
  createAgeValidator,
  getBirthDateRange,
  LEGAL_AGE,
} from '../../../common/people/ages';
import { CityComponent } from '../../../common/people/city.component';
import { createCityForm } from '../../../common/people/city.form';
import {
  ContactComponent,
  createContactForm,
  makeContactOptional,
} from '../../../common/people/contact.component';
import { normalizeIdentity } from '../../../common/people/identity';
import { MembersComponent } from '../../../common/people/members.component';
import { getPreviousIndexes, PeopleDrafts } from '../../../common/people/people-drafts';
import { isProposer } from '../../../common/record-people/people';
import { omitDraftsAt } from '../../../common/record/drafts';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { joinTexts } from '../../../common/summary/facts';
import {
  getRemovedTravellerNames,
  matchesProposerBirthDate,
  withTravellerNumbersAsRelations,
} from '../../shared/travellers';
import { getInitialTripDates, getStartLimitsFromYesterday } from '../../shared/trip-dates';
import { createTripDatesForm, TripDatesComponent } from '../../shared/trip-dates.component';
import { DevududPrice } from '../devudud-replies';
import { DevududModel, formatSumInsured } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import {
  applyPrice,
  applyTripFormEntries,
  findSelfTraveller,
  getTravellerErrors,
  getTravellers,
  mustChooseSumAgain,
  TripFormEntries,
} from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { getProposerBirthDateUnlessCopied, getTravellersAndProposer } from '../people';
import { findTrip, listOfferedSumsInsured, TRIP_PURPOSES, TripName, TRIPS } from '../trips';
import { TravellersForm } from './travellers.form';

/**
 * Every row has the same relation, because this form only counts travellers. Who they are is
 * worked out from their index in the record and their birth date.
 */
const TRAVELLER = 'Traveller';

@Component({
  selector: 'app-wf-travel-premium-form',
  imports: [
    ChoiceComponent,
    CityComponent,
    ContactComponent,
    DateComponent,
    MatButton,
    MembersComponent,
    MessageComponent,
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
    @let fields = tripForm.controls;
    <ui-page title="Which trip should be covered?" [intro]="introText" [currentSale]="currentSale">
      <ui-section hasSingleOptionGroup heading="Trip">
        <ui-choice-list label="Trip" [options]="tripOptions" [control]="tripNameControl" />
        @if (isSharedLinkOutdated()) {
          <ui-message kind="warn">
            The customer’s link still shows the previous trip. Send a new link for this trip
          </ui-message>
        }
        <div class="fields">
          @if (chosenTripName() !== 'Asia') {
            <ui-select
              class="wide"
              label="What is the destination?"
              [options]="countryGroupOptions"
              [control]="fields.countries"
            />
          }
          @if (chosenTripName() === 'Multi Trip') {
            <ui-select
              label="Longest single trip"
              [options]="tripDurationOptions"
              [control]="fields.longest"
            />
          }
          @if (chosenTripName() !== 'Student') {
            <ui-select
              label="What is the purpose of the trip?"
              [options]="tripPurposes"
              [control]="fields.purpose"
            />
          }
        </div>
      </ui-section>

      @if (planOptions().length) {
        <ui-section hasSingleOptionGroup heading="Plan" hint="Each plan has its own sums insured">
          <ui-choice-list label="Plan" [options]="planOptions()" [control]="fields.plan" />
        </ui-section>
      }

      <ui-section heading="Dates">
        <app-trip-dates
          [form]="fields.dates"
          [startDateLimits]="startDateLimits"
          [endRule]="tripEndRule()"
        />
      </ui-section>

      <ui-section
        heading="Travellers"
        [hint]="maxTravellers() === 1 ? 'A student travels alone' : 'Up to 10'"
      >
        <ui-members
          label="Travellers"
          [form]="travellersForm"
          [selectableRelations]="travellerRelationOptions"
          [relationsWithCounter]="travellerRelationOptions"
          [maxPeople]="maxTravellers()"
          [previousMembers]="travellerDrafts.membersWithDraftNames"
          [stayingMembersControl]="undefined"
        />
        @if (removedTravellerNames(); as names) {
          <p role="status">No longer travelling: {{ names }}</p>
        }
        <ui-choice
          class="line"
          label="Is the proposer travelling too?"
          hint="The proposer buys the policy, and must be at least 18"
          [control]="fields.proposerTravels"
        />
      </ui-section>

      <ui-section heading="Proposer" hint="We will ask for any missing details later">
        @if (proposerStaysAtHome()) {
          @let buyer = fields.buyer.controls;
          <div class="fields">
            <ui-text label="First name (optional)" [control]="buyer.firstName" />
            <ui-text label="Last name (optional)" [control]="buyer.lastName" />
            <ui-date
              isBirthDate
              label="Date of birth (optional)"
              [max]="proposerBirthDateLimits.last"
              [control]="buyer.dateOfBirth"
            />
          </div>
        }
        <ui-contact [form]="fields.contact" />
        <div class="fields">
          <ui-city isCityOptional requiresKnownState [form]="fields.place" />
        </div>
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/wf-search-pending-quotes'">
          Find a quote
        </a>
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
      <ui-quote-bar
        buttonLabel="See the price"
        linksShownOnPage="terms"
        [currentSale]="currentSale.hasFormChanges() ? undefined : currentSale"
        [priceNote]="travellerCountText()"
        (buttonClicked)="currentSale.submit(firstPriceStep, tripForm)"
      />
    </ui-page>
  `,
})
export default class WfTravelPremiumFormComponent {
  private readonly devududService = inject(DevududService);
  private readonly sellerService = inject(SellerService);
  private readonly globals = inject(Globals);

  protected readonly introText = INSURER_TEXTS.TRAVELLERS;
  protected readonly tripOptions = Object.entries(TRIPS).map(([value, { ages }]) => ({
    value,
    label: value,
    note: joinTexts(
      [INSURER_TEXTS.TRIPS[value as TripName], ages.hint && `Age: ${ages.hint}`],
      '\n',
    ),
  }));
  protected readonly tripPurposes = TRIP_PURPOSES;
  protected readonly travellerRelationOptions = [TRAVELLER];
  /**
   * The value is the key that the record stores as its country group, and the label is what the
   * user sees.
   */
  protected readonly countryGroupOptions = Object.entries(this.globals.devudud_CountryGroups).map(
    ([value, label]) => ({ value, label }),
  );
  /**
   * The control holds texts, so the days are converted. A stored duration of 45 is turned into
   * "45" when the form is filled, which selects the matching option.
   */
  protected readonly tripDurationOptions = this.globals.devudud_TripDurations.map((days) => ({
    value: String(days),
    label: `${days} days`,
  }));
  /**
   * The latest birth date with which the proposer is of legal age today. It is calculated once,
   * when the form opens.
   */
  protected readonly proposerBirthDateLimits = getBirthDateRange(LEGAL_AGE, new Date());
  protected readonly startDateLimits = getStartLimitsFromYesterday();
  protected readonly currentSale = openSaleForFirstForm(DEVUDUD);
  /** The record when the form opened. It is never updated, because the form refers to its travellers by index. */
  private readonly initialRecord = this.currentSale.value();
  protected readonly travellerDrafts = new PeopleDrafts(this.currentSale, (tripRecord) =>
    withTravellerNumbersAsRelations(getTravellers(tripRecord)),
  );

  /**
   * Kept outside the form group because the list of travellers and the signals below refer to it,
   * too. The group contains this same control, so both always have the same value.
   */
  protected readonly tripNameControl = textControl(required('Choose a trip'));
  /**
   * The age limits are given as a function, so each validation uses the trip chosen at that time.
   * Until a trip is chosen, any age is accepted.
   */
  protected readonly travellersForm = new TravellersForm(
    () => findTrip(this.tripNameControl.value)?.ages ?? ANY_AGE,
  );
  /**
   * The rule for the end date is also read at validation time. Its fallback to the rule for Asia
   * must match the one in tripEndRule, or the date fields and their validator would disagree
   * before a trip is chosen.
   */
  protected readonly tripForm = new FormGroup({
    trip: this.tripNameControl,
    plan: textControl(required('Choose a plan')),
    countries: textControl(required('Choose the destination')),
    longest: textControl(required('Choose the longest single trip')),
    dates: createTripDatesForm(
      this.startDateLimits,
      () => findTrip(this.tripNameControl.value)?.endRule ?? TRIPS.Asia.endRule,
    ),
    purpose: textControl(required('Choose the purpose')),
    people: this.travellersForm,
    proposerTravels: textControl(required('Choose an answer')),
    buyer: new FormGroup({
      firstName: textControl(nameValidator),
      lastName: textControl(nameValidator),
      dateOfBirth: textControl(
        dateValidator,
        createAgeValidator(() => LEGAL_AGE),
      ),
    }),
    contact: createContactForm(),
    place: createCityForm(),
  });
  /**
   * Signals made from controls let the template and the computed values below react to the form,
   * which matters because the component uses OnPush change detection.
   */
  protected readonly proposerStaysAtHome = createFormSignal(
    this.tripForm.controls.proposerTravels,
    ({ value }) => value === 'No',
  );
  protected readonly chosenTripName = createFormSignal(this.tripNameControl, ({ value }) => value);
  /**
   * An unknown trip has no plans, so the section is hidden. The same goes for a trip whose only
   * plan has an empty name, because there is nothing to choose. The note joins the sums that this
   * seller may offer, so a plan with two sums shows both with "or" between them.
   */
  protected readonly planOptions = computed(() =>
    Object.keys(findTrip(this.chosenTripName())?.plans ?? {})
      .filter((plan) => plan)
      .map((plan) => ({
        value: plan,
        label: plan,
        note: this.listSumsOfferedBySeller(this.chosenTripName(), plan)
          .map(formatSumInsured)
          .join(' or '),
      })),
  );
  /**
   * Whether the customer may have a link to this quote. If the user changes the trip, a new quote is created, but the
   * link still shows the old one.
   */
  private readonly isLinkPerhapsSent = this.currentSale.canOthersChangeQuote();
  /**
   * The record keeps the trip's name in planName. Choosing the original trip again makes the
   * warning disappear.
   */
  protected readonly isSharedLinkOutdated = computed(
    () => this.isLinkPerhapsSent && this.chosenTripName() !== this.initialRecord.product.planName,
  );
  /**
   * The validator in the constructor uses the same limit, including the 10 that applies while no
   * trip is chosen.
   */
  protected readonly maxTravellers = computed(
    () => findTrip(this.chosenTripName())?.maxTravellers ?? 10,
  );
  protected readonly tripEndRule = computed(
    () => (findTrip(this.chosenTripName()) ?? TRIPS.Asia).endRule,
  );
  protected readonly travellerCountText = createFormSignal(
    this.travellersForm,
    ({ length }) => `Travellers: ${length}`,
  );
  /**
   * Compares the travellers known when the form opened with the indexes that are still in the
   * list. The template shows the message only if the result isn't empty.
   */
  protected readonly removedTravellerNames = createFormSignal(this.travellersForm, (people) =>
    getRemovedTravellerNames(
      this.travellerDrafts.membersWithDraftNames,
      getPreviousIndexes(people),
    ),
  );

  protected readonly firstPriceStep: Step<DevududModel, DevududPrice> = {
    busyText: 'Getting the price',
    // The offered sums are looked up for the trip and plan that were just entered, not for those
    // in the record. The initial record is passed along because the entries refer to its
    // travellers by index.
    applyEntries: (record, entries: TripFormEntries) =>
      applyTripFormEntries(
        record,
        entries,
        this.initialRecord,
        this.listSumsOfferedBySeller(entries.trip, entries.plan),
      ),
    // Puts the first problem with the travellers on the question whether the proposer travels,
    // where the user can see it. The returned list stays empty, because the problem is already
    // reported by the control.
    prepareAndValidate: (record) => {
      const { proposerTravels } = this.tripForm.controls;
      const [travellerProblem] = getTravellerErrors(record, proposerTravels.value);
      if (travellerProblem) proposerTravels.setErrors({ [STEP_ERROR]: travellerProblem });
      return [];
    },
    send: (record) => this.devududService.getQuote(record),
    // Runs once the price is there. It stores the price first, and then brings the local state in
    // line with the new travellers by comparing the record with initialRecord.
    applyReply: (record, price) => {
      applyPrice(record, price);
      // One entry for each row, in the order of the rows: the traveller's index in the initial
      // record, or -1 for a new person.
      const previousIndexes = getPreviousIndexes(this.travellersForm);
      this.travellerDrafts.updateDraftPersonIds(record, previousIndexes);
      // Stores the travellers' previous details. If a traveller's name was corrected and the same person is also a
      // nominee, the nominee's name is then corrected, too.
      const peopleBefore = getTravellersAndProposer(this.initialRecord);
      // A new person has no previous details, and peopleBefore[-1] is undefined, so an empty
      // object keeps the position. With the earlier people A, B, C and the proposer P, the indexes
      // 0, 2, -1 give A, C and an empty object.
      const stayingPeople = previousIndexes.map(
        (previousIndex) => peopleBefore[previousIndex] ?? {},
      );
      // The slice adds whoever follows the travellers in the earlier list. In the example above,
      // it adds P, so the result is A, C, an empty object and P. This relies on the travellers
      // being listed first.
      this.currentSale.updateLocalState({
        people: [
          ...stayingPeople,
          ...peopleBefore.slice(this.initialRecord.travellerDetails.length),
        ],
      });
      const { proposer, travellerDetails: travellersBefore } = this.initialRecord;
      // If the proposer has changed, drafts of the travellers' relations are outdated.
      const hasProposerChanged = record.travellerDetails.some((traveller, index) => {
        // For a new person the index is -1, so there is no earlier traveller.
        const travellerBefore = travellersBefore[previousIndexes[index]];
        // For a traveller who stayed, only a switch counts: they were the proposer and no longer
        // are, or the other way round.
        if (travellerBefore) return isProposer(travellerBefore) !== isProposer(traveller);
        // A new traveller counts only if they are the proposer and their birth date doesn't match
        // the earlier proposer's. If it matches, the same proposer has simply joined the trip, and
        // the drafts remain valid.
        return (
          isProposer(traveller) &&
          !matchesProposerBirthDate(proposer.dateofBirth, traveller.dateofBirth)
        );
      });
      if (hasProposerChanged) this.travellerDrafts.removeFieldFromNamesDraft('relation');
      // An index of 0 in the first place means that the student is still the same person, so the
      // draft is kept. Any other index, including -1, is truthy and removes it.
      const studentScreen = `${DEVUDUD.root}/wf-student-details`;
      // If the student, who is the first traveller, was replaced, the draft of the form about the studies is outdated.
      if (previousIndexes[0])
        this.currentSale.updateLocalState({
          drafts: omitDraftsAt(this.currentSale.localState, studentScreen),
        });
      // Read after the entries were applied, so these are the new trip and plan. The record calls
      // the trip planName and the plan planType.
      const { planName, planType } = record.product;
      const mustAskForSum = mustChooseSumAgain(
        record,
        this.initialRecord,
        this.listSumsOfferedBySeller(planName, planType),
      );
      if (mustAskForSum) this.currentSale.updateLocalState({ isComplete: false }); // so that the screen with the sums opens
    },
    next: () => `${DEVUDUD.root}/wf-travel-premium`,
  };

  /**
   * The subscriptions must exist before the form is filled, because filling it enables or disables
   * the fields that depend on the trip and on the proposer's answer.
   */
  constructor() {
    const { tripForm, travellersForm, currentSale, tripNameControl } = this;
    if (this.sellerService.getSellerFlags().isothervisible)
      makeContactOptional(tripForm.controls.contact);
    // The validator depends on a control outside the list, and Angular doesn't run it again when
    // that control changes. This is why updateFieldsForTrip validates the list explicitly.
    travellersForm.addValidators(
      createValidator<unknown[]>(
        ({ length }) => length <= (findTrip(tripNameControl.value)?.maxTravellers ?? 10),
        'A student travels alone. Remove the other travellers',
      ),
    );
    const { buyer, proposerTravels } = tripForm.controls;
    // A disabled group isn't validated, so an invalid name or birth date left in the hidden fields
    // can't block the form when the proposer travels.
    proposerTravels.valueChanges.subscribe((answer) => setEnabled(buyer, answer === 'No'));
    tripNameControl.valueChanges.subscribe((name) => {
      // Runs only when the trip is set, so it isn't part of updateFieldsForTrip: the final call in
      // the constructor would otherwise delete the restored purpose.
      tripForm.controls.purpose.setValue('');
      this.updateFieldsForTrip(name);
    });
    // These entries come from the record alone. The form may get a draft instead, and
    // setInitialTravellers then finds the removed travellers by comparing the two.
    const entries = getInitialTripEntries(currentSale.value());
    tripForm.setValue(currentSale.restoreAndTrackDraft(entries, tripForm));
    travellersForm.setInitialTravellers(entries.people);
    // The subscription has already run while the form was being filled, but before the plan and
    // the travellers had their values. This call checks the final values, and so removes a
    // restored plan that the trip doesn't have.
    this.updateFieldsForTrip(tripNameControl.value);
  }

  /**
   * The offered sums can depend on the seller. Without login data, the ID is undefined.
   */
  private listSumsOfferedBySeller(planName: string, planType: string): readonly number[] {
    return listOfferedSumsInsured(
      { planName, planType },
      this.sellerService.getAuthData()?.agentId,
    );
  }

  /**
   * Adapts the other fields to the trip. Disabled controls are left out of the validation, so a
   * required field that the template hides doesn't block the form.
   */
  private updateFieldsForTrip(tripName: string): void {
    const { countries, longest: maxTripDays, plan, purpose } = this.tripForm.controls;
    const planNames = Object.keys(findTrip(tripName)?.plans ?? {});
    // Must come before the plan is enabled or disabled. For a trip with an unnamed plan, it sets
    // the empty name, which is then the valid plan.
    if (!planNames.includes(plan.value)) plan.setValue('');
    // An empty plan name means that the trip has no plans to choose from. If the trip is unknown,
    // the list is empty and the control stays enabled, so the user still has to choose a plan.
    setEnabled(plan, !planNames.includes(''));
    setEnabled(countries, tripName !== 'Asia');
    setEnabled(maxTripDays, tripName === 'Multi Trip');
    setEnabled(purpose, tripName !== 'Student');
    // Otherwise a duration chosen earlier would reappear when the user returns to "Multi Trip".
    if (tripName !== 'Multi Trip') maxTripDays.setValue('');
    // The age limits depend on the trip, so birth dates that were valid for the previous trip may
    // not be valid now.
    this.travellersForm.revalidateAges();
    this.travellersForm.updateValueAndValidity();
  }
}

/**
 * Converts the record into values for every control of the form, as setValue requires. Details
 * that are missing become empty texts.
 */
function getInitialTripEntries(record: DevududModel) {
  const { product, proposer, travellerDetails } = record;
  const { planName: tripName, travelEndDate: end, travelStartDate: start } = product;
  // A new quote starts with one empty row. Its index is -1, so it isn't mistaken for a traveller
  // in the record.
  const travellersToShow = travellerDetails.length ? travellerDetails : [undefined];
  const { dateOfBirth, firstName, lastName } = normalizeIdentity({
    ...proposer,
    dateOfBirth: getProposerBirthDateUnlessCopied(record),
  });
  // The trip must stay ahead of the other fields. Angular sets the controls in the order of these
  // keys, and setting the trip clears the purpose, so a purpose that was set earlier would be
  // lost. A purpose or destination that can't be chosen in the form becomes empty, such as the
  // country group "Asia", which belongs to a trip without that field. Without travellers, the
  // proposer is assumed to travel.
  return {
    trip: tripName,
    plan: product.planType,
    countries: product.countryGroup === 'Asia' ? '' : product.countryGroup,
    longest: String(product.maximumDurationPerTrip || ''),
    purpose: TRIP_PURPOSES.includes(product.travelPurpose) ? product.travelPurpose : '',
    dates: getInitialTripDates({ start, end }, findTrip(tripName)?.endRule),
    people: travellersToShow.map((traveller, index) => ({
      known: traveller ? index : -1,
      relation: TRAVELLER,
      dateOfBirth: traveller?.dateofBirth ?? '',
    })),
    proposerTravels: !travellerDetails.length || findSelfTraveller(record) ? 'Yes' : 'No',
    buyer: { firstName, lastName, dateOfBirth },
    contact: { mobileNumber: proposer.mobileNumber ?? '', emailId: proposer.email ?? '' },
    place: { city: proposer.city ?? '', state: proposer.state ?? '' },
  };
}
