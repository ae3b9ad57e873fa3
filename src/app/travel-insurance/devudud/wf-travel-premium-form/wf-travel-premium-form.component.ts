import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import * as INSURER from '../../../../environments/insurer/travel';
import { ChoiceListComponent } from '../../../common/fields/choice-list.component';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { formSignal } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { STEP_ERROR } from '../../../common/fields/repeat-checks';
import { SelectComponent } from '../../../common/fields/select.component';
import { setEnabled } from '../../../common/fields/set-enabled';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import {
  dateValidator,
  nameValidator,
  required,
  validator,
} from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { ageValidator, ANY_AGE, birthDateRange, LEGAL_AGE } from '../../../common/people/ages';
import { CityComponent } from '../../../common/people/city.component';
import { cityForm } from '../../../common/people/city.form';
import {
  ContactComponent,
  contactForm,
  makeContactOptional,
} from '../../../common/people/contact.component';
import { identityOf } from '../../../common/people/identity';
import { MembersComponent } from '../../../common/people/members.component';
import { PeopleDrafts, previousIndexes } from '../../../common/people/people-drafts';
import { isSelf } from '../../../common/record-people/people';
import { draftsExcept } from '../../../common/record/drafts';
import { openFirstForm } from '../../../common/record/open-first-form';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { joinTexts } from '../../../common/summary/facts';
import { couldBeProposer, removedNames, withTravellerNumbers } from '../../shared/travellers';
import { initialTripDates, startFromYesterday } from '../../shared/trip-dates';
import { TripDatesComponent, tripForm } from '../../shared/trip-dates.component';
import { DevududPrice } from '../devudud-replies';
import { DevududModel, sumInWords } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import {
  enterTrip,
  findSelf,
  needsSumChoice,
  takePrice,
  travellerProblems,
  travellersIn,
  TripFormEntries,
} from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { devududPeople, proposerBirthDate } from '../people';
import { findTrip, offeredSums, PURPOSES, TripName, TRIPS } from '../trips';
import { TravellersForm } from './travellers.form';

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
    @let fields = form.controls;
    <ui-page title="Which trip should be covered?" [intro]="intro" [record]="record">
      <ui-section choice heading="Trip">
        <ui-choice-list label="Trip" [options]="trips" [control]="trip" />
        @if (hasOutdatedLink()) {
          <ui-message kind="warn">
            The customer’s link still shows the previous trip. Send a new link for this trip
          </ui-message>
        }
        <div class="fields">
          @if (chosenTrip() !== 'Asia') {
            <ui-select
              class="wide"
              label="What is the destination?"
              [options]="countries"
              [control]="fields.countries"
            />
          }
          @if (chosenTrip() === 'Multi Trip') {
            <ui-select
              label="Longest single trip"
              [options]="durations"
              [control]="fields.longest"
            />
          }
          @if (chosenTrip() !== 'Student') {
            <ui-select
              label="What is the purpose of the trip?"
              [options]="purposes"
              [control]="fields.purpose"
            />
          }
        </div>
      </ui-section>

      @if (plans().length) {
        <ui-section choice heading="Plan" hint="Each plan has its own sums insured">
          <ui-choice-list label="Plan" [options]="plans()" [control]="fields.plan" />
        </ui-section>
      }

      <ui-section heading="Dates">
        <app-trip-dates [form]="fields.dates" [startLimits]="startLimits" [endRule]="endRule()" />
      </ui-section>

      <ui-section
        heading="Travellers"
        [hint]="maxTravellers() === 1 ? 'A student travels alone' : 'Up to 10'"
      >
        <ui-members
          label="Travellers"
          [form]="people"
          [relations]="relations"
          [countedRelations]="relations"
          [maxPeople]="maxTravellers()"
          [previousMembers]="typedPeople.members"
          [staying]="undefined"
        />
        @if (removedNames(); as names) {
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
              birth
              label="Date of birth (optional)"
              [max]="birthDateLimits.last"
              [control]="buyer.dateOfBirth"
            />
          </div>
        }
        <ui-contact [form]="fields.contact" />
        <div class="fields"><ui-city optional needsState [form]="fields.place" /></div>
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="record.product.root + '/wf-search-pending-quotes'">
          Find a quote
        </a>
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
      <ui-quote-bar
        action="See the price"
        pageLinks="terms"
        [record]="record.edited() ? undefined : record"
        [note]="travellersInWords()"
        (next)="record.submit(step, form)"
      />
    </ui-page>
  `,
})
export default class WfTravelPremiumFormComponent {
  private readonly devudud = inject(DevududService);
  private readonly seller = inject(SellerService);
  private readonly globals = inject(Globals);

  protected readonly intro = INSURER.TRAVELLERS;
  protected readonly trips = Object.entries(TRIPS).map(([value, { ages }]) => ({
    value,
    label: value,
    note: joinTexts([INSURER.TRIPS[value as TripName], ages.hint && `Age: ${ages.hint}`], '\n'),
  }));
  protected readonly purposes = PURPOSES;
  protected readonly relations = [TRAVELLER];
  protected readonly countries = Object.entries(this.globals.devudud_CountryGroups).map(
    ([value, label]) => ({ value, label }),
  );
  protected readonly durations = this.globals.devudud_TripDurations.map((days) => ({
    value: String(days),
    label: `${days} days`,
  }));
  protected readonly birthDateLimits = birthDateRange(LEGAL_AGE, new Date());
  protected readonly startLimits = startFromYesterday();
  protected readonly record = openFirstForm(DEVUDUD);
  /** The form refers to its people, also after a refusal. */
  private readonly initialRecord = this.record.value();
  protected readonly typedPeople = new PeopleDrafts(this.record, (trip) =>
    withTravellerNumbers(travellersIn(trip)),
  );

  protected readonly trip = textControl(required('Choose a trip'));
  protected readonly people = new TravellersForm(() => findTrip(this.trip.value)?.ages ?? ANY_AGE);
  protected readonly form = new FormGroup({
    trip: this.trip,
    plan: textControl(required('Choose a plan')),
    countries: textControl(required('Choose the destination')),
    longest: textControl(required('Choose the longest single trip')),
    dates: tripForm(
      this.startLimits,
      () => findTrip(this.trip.value)?.endRule ?? TRIPS.Asia.endRule,
    ),
    purpose: textControl(required('Choose the purpose')),
    people: this.people,
    proposerTravels: textControl(required('Choose an answer')),
    buyer: new FormGroup({
      firstName: textControl(nameValidator),
      lastName: textControl(nameValidator),
      dateOfBirth: textControl(
        dateValidator,
        ageValidator(() => LEGAL_AGE),
      ),
    }),
    contact: contactForm(),
    place: cityForm(),
  });
  protected readonly proposerStaysAtHome = formSignal(
    this.form.controls.proposerTravels,
    ({ value }) => value === 'No',
  );
  protected readonly chosenTrip = formSignal(this.trip, ({ value }) => value);
  /** With their sums: the names alone tell nothing. */
  protected readonly plans = computed(() =>
    Object.keys(findTrip(this.chosenTrip())?.plans ?? {})
      .filter((plan) => plan)
      .map((plan) => ({
        value: plan,
        label: plan,
        note: this.offeredSums(this.chosenTrip(), plan).map(sumInWords).join(' or '),
      })),
  );
  /** Another trip is a quote of its own. */
  private readonly isShared = this.record.isShared();
  protected readonly hasOutdatedLink = computed(
    () => this.isShared && this.chosenTrip() !== this.initialRecord.product.planName,
  );
  protected readonly maxTravellers = computed(
    () => findTrip(this.chosenTrip())?.maxTravellers ?? 10,
  );
  protected readonly endRule = computed(() => (findTrip(this.chosenTrip()) ?? TRIPS.Asia).endRule);
  protected readonly travellersInWords = formSignal(
    this.people,
    ({ length }) => `Travellers: ${length}`,
  );
  protected readonly removedNames = formSignal(this.people, (people) =>
    removedNames(this.typedPeople.members, previousIndexes(people)),
  );

  protected readonly step: Step<DevududModel, DevududPrice> = {
    waiting: 'Getting the price',
    enter: (record, entries: TripFormEntries) =>
      enterTrip(record, entries, this.initialRecord, this.offeredSums(entries.trip, entries.plan)),
    prepare: (record) => {
      const { proposerTravels } = this.form.controls;
      const [problem] = travellerProblems(record, proposerTravels.value);
      if (problem) proposerTravels.setErrors({ [STEP_ERROR]: problem });
      return [];
    },
    send: (record) => this.devudud.getQuote(record),
    accept: (record, price) => {
      takePrice(record, price);
      const places = previousIndexes(this.people);
      this.typedPeople.updateIds(record, places);
      // A nominee follows whoever stays, and nobody who has come in that one's place.
      const peopleBefore = devududPeople(this.initialRecord);
      const stayed = places.map((place) => peopleBefore[place] ?? {});
      this.record.note({
        people: [...stayed, ...peopleBefore.slice(this.initialRecord.travellerDetails.length)],
      });
      const { proposer, travellerDetails: travellersBefore } = this.initialRecord;
      // Somebody buys no longer, or buys now: what others are was typed for the proposer before.
      const isOtherProposer = record.travellerDetails.some((one, at) => {
        const travellerBefore = travellersBefore[places[at]];
        if (travellerBefore) return isSelf(travellerBefore) !== isSelf(one);
        return isSelf(one) && !couldBeProposer(proposer.dateofBirth, one.dateofBirth);
      });
      if (isOtherProposer) this.typedPeople.dropField('relation');
      const studies = `${DEVUDUD.root}/wf-student-details`;
      // What was typed there is about whoever came first.
      if (places[0]) this.record.note({ drafts: draftsExcept(this.record.notes, studies) });
      const { planName, planType } = record.product;
      const asksSum = needsSumChoice(
        record,
        this.initialRecord,
        this.offeredSums(planName, planType),
      );
      if (asksSum) this.record.note({ isComplete: false }); // the screen with the sums has to open
    },
    next: () => `${DEVUDUD.root}/wf-travel-premium`,
  };

  constructor() {
    const { form, people, record, trip } = this;
    if (this.seller.flags().isothervisible) makeContactOptional(form.controls.contact);
    people.addValidators(
      validator<unknown[]>(
        ({ length }) => length <= (findTrip(trip.value)?.maxTravellers ?? 10),
        'A student travels alone. Remove the other travellers',
      ),
    );
    const { buyer, proposerTravels } = form.controls;
    proposerTravels.valueChanges.subscribe((answer) => setEnabled(buyer, answer === 'No'));
    trip.valueChanges.subscribe((name) => {
      form.controls.purpose.setValue('');
      this.resetTripFields(name);
    });
    const entries = tripEntries(record.value());
    form.setValue(record.withDraft(entries, form));
    people.setInitialTravellers(entries.people);
    this.resetTripFields(trip.value);
  }

  private offeredSums(planName: string, planType: string): readonly number[] {
    return offeredSums({ planName, planType }, this.seller.auth()?.agentId);
  }

  /** What depends on the trip is asked anew; people and dates stay. */
  private resetTripFields(name: string): void {
    const { countries, longest, plan, purpose } = this.form.controls;
    const plans = Object.keys(findTrip(name)?.plans ?? {});
    if (!plans.includes(plan.value)) plan.setValue('');
    setEnabled(plan, !plans.includes(''));
    setEnabled(countries, name !== 'Asia');
    setEnabled(longest, name === 'Multi Trip');
    setEnabled(purpose, name !== 'Student');
    if (name !== 'Multi Trip') longest.setValue('');
    this.people.revalidateAges();
    this.people.updateValueAndValidity();
  }
}

function tripEntries(record: DevududModel) {
  const { product, proposer, travellerDetails } = record;
  const { planName: trip, travelEndDate: end, travelStartDate: start } = product;
  const people = travellerDetails.length ? travellerDetails : [undefined];
  const { dateOfBirth, firstName, lastName } = identityOf({
    ...proposer,
    dateOfBirth: proposerBirthDate(record),
  });
  return {
    trip,
    plan: product.planType,
    countries: product.countryGroup === 'Asia' ? '' : product.countryGroup,
    longest: String(product.maximumDurationPerTrip || ''),
    purpose: PURPOSES.includes(product.travelPurpose) ? product.travelPurpose : '',
    dates: initialTripDates({ start, end }, findTrip(trip)?.endRule),
    people: people.map((one, at) => ({
      known: one ? at : -1,
      relation: TRAVELLER,
      dateOfBirth: one?.dateofBirth ?? '',
    })),
    proposerTravels: !travellerDetails.length || findSelf(record) ? 'Yes' : 'No',
    buyer: { firstName, lastName, dateOfBirth },
    contact: { mobileNumber: proposer.mobileNumber ?? '', emailId: proposer.email ?? '' },
    place: { city: proposer.city ?? '', state: proposer.state ?? '' },
  };
}
