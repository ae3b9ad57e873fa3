import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import * as INSURER from '../../../../environments/insurer/travel';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { DateComponent } from '../../../common/fields/date.component';
import { enable } from '../../../common/fields/enable';
import { PickComponent } from '../../../common/fields/pick.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { OF_STEP } from '../../../common/fields/unanswered';
import { filled, personalName, realDate, rule } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { ageWithin, ANY_AGE, birthDates, OF_AGE } from '../../../common/people/ages';
import { CityComponent } from '../../../common/people/city.component';
import { placeForm } from '../../../common/people/city.form';
import {
  ContactComponent,
  contactForm,
  makeOptional,
} from '../../../common/people/contact.component';
import { identityOf } from '../../../common/people/identity';
import { MembersComponent } from '../../../common/people/members.component';
import { placesIn, TypedPeople } from '../../../common/people/typed-people';
import { draftsBeside } from '../../../common/record/drafts';
import { openFirst } from '../../../common/record/open-first';
import { Step } from '../../../common/record/step';
import { isSelf } from '../../../common/record/who';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { joined } from '../../../common/summary/facts';
import { asInsured, fitsBirth, leaversIn } from '../../shared/travellers';
import { anyStart, knownTrip } from '../../shared/trip-dates';
import { TripDatesComponent, tripForm } from '../../shared/trip-dates.component';
import { DevududPrice } from '../devudud-replies';
import { DevududModel, sumInWords } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import {
  enterTrip,
  FirstEntries,
  needsSum,
  selfIn,
  takePrice,
  travellerProblems,
  travellersIn,
} from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { birthOfBuyer, devududPeople } from '../people';
import { firstSumsOf, PURPOSES, TripName, tripOf, TRIPS } from '../trips';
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
    PickComponent,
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
    <ui-page title="Which trip should be covered?" [lead]="lead" [record]="record">
      <ui-section choice heading="Trip">
        <ui-pick label="Trip" [options]="trips" [control]="trip" />
        @if (leavesLink()) {
          <ui-message kind="warn">
            The customer’s link still shows the previous trip. Send a new link for this trip
          </ui-message>
        }
        <div class="fields">
          @if (chosen() !== 'Asia') {
            <ui-select
              class="wide"
              label="What is the destination?"
              [options]="countries"
              [control]="fields.countries"
            />
          }
          @if (chosen() === 'Multi Trip') {
            <ui-select
              label="Longest single trip"
              [options]="durations"
              [control]="fields.longest"
            />
          }
          @if (chosen() !== 'Student') {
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
          <ui-pick label="Plan" [options]="plans()" [control]="fields.plan" />
        </ui-section>
      }

      <ui-section heading="Dates">
        <app-trip-dates [form]="fields.dates" [starts]="starts" [ends]="ends()" />
      </ui-section>

      <ui-section
        heading="Travellers"
        [hint]="most() === 1 ? 'A student travels alone' : 'Up to 10'"
      >
        <ui-members
          label="Travellers"
          [form]="people"
          [relations]="travellers"
          [counted]="travellers"
          [maxPeople]="most()"
          [before]="typed.before"
          [staying]="undefined"
        />
        @if (leaving(); as names) {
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
        @if (staysAtHome()) {
          @let buyer = fields.buyer.controls;
          <div class="fields">
            <ui-text label="First name (optional)" [control]="buyer.firstName" />
            <ui-text label="Last name (optional)" [control]="buyer.lastName" />
            <ui-date
              birth
              label="Date of birth (optional)"
              [max]="births.last"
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
        [note]="inWords()"
        (next)="record.take(step, form)"
      />
    </ui-page>
  `,
})
export default class WfTravelPremiumFormComponent {
  private readonly devudud = inject(DevududService);
  private readonly seller = inject(SellerService);
  private readonly globals = inject(Globals);

  protected readonly lead = INSURER.TRAVELLERS;
  protected readonly trips = Object.entries(TRIPS).map(([value, { ages }]) => ({
    value,
    label: value,
    note: joined([INSURER.TRIPS[value as TripName], ages.hint && `Age: ${ages.hint}`], '\n'),
  }));
  protected readonly purposes = PURPOSES;
  protected readonly travellers = [TRAVELLER];
  protected readonly countries = Object.entries(this.globals.devudud_CountryGroups).map(
    ([value, label]) => ({ value, label }),
  );
  protected readonly durations = this.globals.devudud_TripDurations.map((days) => ({
    value: String(days),
    label: `${days} days`,
  }));
  protected readonly births = birthDates(OF_AGE, new Date());
  protected readonly starts = anyStart();
  protected readonly record = openFirst(DEVUDUD);
  /** The form refers to its people, also after a refusal. */
  private readonly before = this.record.value();
  protected readonly typed = new TypedPeople(this.record, (trip) => asInsured(travellersIn(trip)));

  protected readonly trip = textControl(filled('Choose a trip'));
  protected readonly people = new TravellersForm(() => tripOf(this.trip.value)?.ages ?? ANY_AGE);
  protected readonly form = new FormGroup({
    trip: this.trip,
    plan: textControl(filled('Choose a plan')),
    countries: textControl(filled('Choose the destination')),
    longest: textControl(filled('Choose the longest single trip')),
    dates: tripForm(this.starts, () => tripOf(this.trip.value)?.ends ?? TRIPS.Asia.ends),
    purpose: textControl(filled('Choose the purpose')),
    people: this.people,
    proposerTravels: textControl(filled('Choose an answer')),
    buyer: new FormGroup({
      firstName: textControl(personalName),
      lastName: textControl(personalName),
      dateOfBirth: textControl(
        realDate,
        ageWithin(() => OF_AGE),
      ),
    }),
    contact: contactForm(),
    place: placeForm(),
  });
  protected readonly staysAtHome = follow(
    this.form.controls.proposerTravels,
    ({ value }) => value === 'No',
  );
  protected readonly chosen = follow(this.trip, ({ value }) => value);
  /** With their sums: the names alone tell nothing. */
  protected readonly plans = computed(() =>
    Object.keys(tripOf(this.chosen())?.plans ?? {})
      .filter((plan) => plan)
      .map((plan) => ({
        value: plan,
        label: plan,
        note: this.sumsOf(this.chosen(), plan).map(sumInWords).join(' or '),
      })),
  );
  /** Another trip is a quote of its own. */
  private readonly isLinked = this.record.isShared();
  protected readonly leavesLink = computed(
    () => this.isLinked && this.chosen() !== this.before.product.planName,
  );
  protected readonly most = computed(() => tripOf(this.chosen())?.most ?? 10);
  protected readonly ends = computed(() => (tripOf(this.chosen()) ?? TRIPS.Asia).ends);
  protected readonly inWords = follow(this.people, ({ length }) => `Travellers: ${length}`);
  protected readonly leaving = follow(this.people, (people) =>
    leaversIn(this.typed.before, placesIn(people)),
  );

  protected readonly step: Step<DevududModel, DevududPrice> = {
    waiting: 'Getting the price',
    enter: (record, entries: FirstEntries) =>
      enterTrip(record, entries, this.before, this.sumsOf(entries.trip, entries.plan)),
    prepare: (record) => {
      const { proposerTravels } = this.form.controls;
      const [problem] = travellerProblems(record, proposerTravels.value);
      if (problem) proposerTravels.setErrors({ [OF_STEP]: problem });
      return [];
    },
    send: (record) => this.devudud.getQuote(record),
    accept: (record, price) => {
      takePrice(record, price);
      const places = placesIn(this.people);
      this.typed.keep(record, places);
      // A nominee follows whoever stays, and nobody who has come in that one's place.
      const known = devududPeople(this.before);
      const stayed = places.map((place) => known[place] ?? {});
      this.record.note({
        people: [...stayed, ...known.slice(this.before.travellerDetails.length)],
      });
      const { proposer, travellerDetails: before } = this.before;
      // Somebody buys no longer, or buys now: what others are was typed for the proposer before.
      const isOther = record.travellerDetails.some((one, at) => {
        const known = before[places[at]];
        if (known) return isSelf(known) !== isSelf(one);
        return isSelf(one) && !fitsBirth(proposer.dateofBirth, one.dateofBirth);
      });
      if (isOther) this.typed.forget('relation');
      const studies = `${DEVUDUD.root}/wf-student-details`;
      // What was typed there is about whoever came first.
      if (places[0]) this.record.note({ drafts: draftsBeside(this.record.notes, studies) });
      const { planName, planType } = record.product;
      const asksSum = needsSum(record, this.before, this.sumsOf(planName, planType));
      if (asksSum) this.record.note({ isComplete: false }); // the screen with the sums has to open
    },
    next: () => `${DEVUDUD.root}/wf-travel-premium`,
  };

  constructor() {
    const { form, people, record, trip } = this;
    if (this.seller.flags().isothervisible) makeOptional(form.controls.contact);
    people.addValidators(
      rule<unknown[]>(
        ({ length }) => length <= (tripOf(trip.value)?.most ?? 10),
        'A student travels alone. Remove the other travellers',
      ),
    );
    const { buyer, proposerTravels } = form.controls;
    proposerTravels.valueChanges.subscribe((answer) => enable(buyer, answer === 'No'));
    trip.valueChanges.subscribe((name) => {
      form.controls.purpose.setValue('');
      this.askAnew(name);
    });
    const entries = entriesOf(record.value());
    form.setValue(record.draft(entries, form));
    people.remember(entries.people);
    this.askAnew(trip.value);
  }

  private sumsOf(planName: string, planType: string): readonly number[] {
    return firstSumsOf({ planName, planType }, this.seller.auth()?.agentId);
  }

  /** What depends on the trip is asked anew; people and dates stay. */
  private askAnew(name: string): void {
    const { countries, longest, plan, purpose } = this.form.controls;
    const plans = Object.keys(tripOf(name)?.plans ?? {});
    if (!plans.includes(plan.value)) plan.setValue('');
    enable(plan, !plans.includes(''));
    enable(countries, name !== 'Asia');
    enable(longest, name === 'Multi Trip');
    enable(purpose, name !== 'Student');
    if (name !== 'Multi Trip') longest.setValue('');
    this.people.judgeAges();
    this.people.updateValueAndValidity();
  }
}

function entriesOf(record: DevududModel) {
  const { product, proposer, travellerDetails } = record;
  const { planName: trip, travelEndDate: end, travelStartDate: start } = product;
  const people = travellerDetails.length ? travellerDetails : [undefined];
  const { dateOfBirth, firstName, lastName } = identityOf({
    ...proposer,
    dateOfBirth: birthOfBuyer(record),
  });
  return {
    trip,
    plan: product.planType,
    countries: product.countryGroup === 'Asia' ? '' : product.countryGroup,
    longest: String(product.maximumDurationPerTrip || ''),
    purpose: PURPOSES.includes(product.travelPurpose) ? product.travelPurpose : '',
    dates: knownTrip({ start, end }, tripOf(trip)?.ends),
    people: people.map((one, at) => ({
      known: one ? at : -1,
      relation: TRAVELLER,
      dateOfBirth: one?.dateofBirth ?? '',
    })),
    proposerTravels: !travellerDetails.length || selfIn(record) ? 'Yes' : 'No',
    buyer: { firstName, lastName, dateOfBirth },
    contact: { mobileNumber: proposer.mobileNumber ?? '', emailId: proposer.email ?? '' },
    place: { city: proposer.city ?? '', state: proposer.state ?? '' },
  };
}
