import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { controlState, follow } from '../../../common/fields/control-state';
import { enable } from '../../../common/fields/enable';
import { PickComponent } from '../../../common/fields/pick.component';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { CityComponent } from '../../../common/people/city.component';
import { placeForm } from '../../../common/people/city.form';
import {
  ContactComponent,
  contactForm,
  makeEmailOptional,
} from '../../../common/people/contact.component';
import { identityOf } from '../../../common/people/identity';
import { IdentityComponent } from '../../../common/people/identity.component';
import { personFields } from '../../../common/people/identity.form';
import { TypedPeople } from '../../../common/people/typed-people';
import { openFirst } from '../../../common/record/open-first';
import { Step } from '../../../common/record/step';
import { Globals } from '../../../common/session/globals';
import { joined } from '../../../common/summary/facts';
import { asInsured } from '../../shared/travellers';
import { endOf, knownTrip, startWithinMonth } from '../../shared/trip-dates';
import { TripDatesComponent, tripForm } from '../../shared/trip-dates.component';
import { PLAN_OPTIONS, planOf, PLANS, tripInWords } from '../plans';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { enterTrip, FirstEntries, takePrice, travellersIn } from '../travora.rules';
import { TravoraService } from '../travora.service';
import { FellowsComponent } from './fellows.component';

@Component({
  selector: 'app-travel-premium-form',
  imports: [
    CityComponent,
    ContactComponent,
    FellowsComponent,
    IdentityComponent,
    MatButton,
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
    <ui-page title="Which trip should be covered?" [record]="record">
      <ui-section choice heading="Plan" hint="For trips within India">
        <ui-pick label="Plan" [options]="plans" [control]="plan" />
      </ui-section>

      @if (chosen()?.distance) {
        <ui-section heading="Distance">
          <div class="fields">
            <!-- With a hint there, a refusal moves nothing under the next tap. -->
            <ui-text
              label="Distance in km"
              hint="In whole kilometres"
              only="digits"
              [max]="5"
              [control]="fields.distance"
            />
            <ui-select label="Mode of travel" [options]="modes" [control]="fields.mode" />
          </div>
          @if (otherPlan(); as other) {
            <button matButton="outlined" type="button" (click)="plan.setValue(other)">
              Choose plan {{ other }}
            </button>
          }
        </ui-section>
      }

      <ui-section heading="Dates">
        <app-trip-dates [form]="fields.trip" [starts]="starts" [ends]="ends()" />
      </ui-section>

      <ui-section
        heading="Travellers"
        hint="The proposer travels alone or with up to 9 other people"
      >
        <app-fellows
          [before]="typed.before"
          [places]="entries().fellows"
          (placesChange)="fields.fellows.setValue($event)"
        />
      </ui-section>

      <ui-section heading="Proposer">
        <ui-identity own [form]="fields.person" />
        <ui-contact [form]="fields.contact" />
        <div class="fields"><ui-city needsState [form]="fields.place" /></div>
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="record.product.root + '/search-pending-quotes'">Find a quote</a>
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
export default class TravelPremiumFormComponent {
  private readonly travora = inject(TravoraService);

  protected readonly plans = PLAN_OPTIONS;
  protected readonly modes = inject(Globals).TRV_ModesOfTravel;
  protected readonly starts = startWithinMonth();
  protected readonly record = openFirst(TRAVORA);
  /** The form refers to them, also after a refusal. */
  private readonly before = this.record.value().TravellerDetails;
  protected readonly typed = new TypedPeople(this.record, (trip) => asInsured(travellersIn(trip)));

  protected readonly plan = textControl(filled('Choose a plan'));
  protected readonly form = new FormGroup({
    plan: this.plan,
    trip: tripForm(this.starts, () => planOf(this.plan.value)?.ends ?? PLANS.A.ends),
    distance: textControl(filled('Enter the distance'), ({ value }: AbstractControl<string>) => {
      const distance = planOf(this.plan.value)?.distance;
      return distance && !distance.fits(Number(value)) ? { distance: distance.problem } : null;
    }),
    mode: textControl(filled('Choose the mode of travel')),
    fellows: new FormControl<readonly number[]>([], { nonNullable: true }),
    person: new FormGroup(personFields()),
    contact: contactForm(),
    place: placeForm(),
  });
  protected readonly entries = follow(this.form, (form) => form.getRawValue());
  protected readonly chosen = computed(() => planOf(this.entries().plan));
  protected readonly ends = computed(() => this.chosen()?.ends ?? PLANS.A.ends);
  private readonly distance = controlState(signal(this.form.controls.distance));
  /** For a distance that the chosen plan doesn't cover. */
  protected readonly otherPlan = computed(() =>
    this.distance.error() && this.distance.value() ? this.chosen()?.distance?.other : undefined,
  );
  protected readonly inWords = computed(() => {
    const { fellows, plan, trip } = this.entries();
    const days = tripInWords(plan, trip.start, endOf(trip, this.ends()));
    return joined([`Travellers: ${fellows.length + 1}`, days]);
  });

  protected readonly step: Step<TravoraModel, TravoraPrice> = {
    waiting: 'Getting the price',
    enter: (record, entries: FirstEntries) => enterTrip(record, entries, this.before),
    send: (record) => this.travora.calculatePremium(record),
    accept: (record, price) => {
      takePrice(record, price);
      this.typed.keep(record, [0, ...this.form.getRawValue().fellows]);
    },
    next: () => `${TRAVORA.root}/travel-premium`,
  };

  constructor() {
    const { form, plan, record } = this;
    const { distance, mode, contact } = form.controls;
    makeEmailOptional(contact);
    plan.valueChanges.subscribe(() => {
      const asksDistance = !!planOf(this.plan.value)?.distance;
      enable(distance, asksDistance);
      enable(mode, asksDistance);
      distance.updateValueAndValidity();
      mode.updateValueAndValidity();
    });
    form.setValue(record.draft(entriesOf(record.value()), form));
  }
}

function entriesOf({ product, proposerDetails, TravellerDetails }: TravoraModel) {
  const { firstName, lastName, dateOfBirth } = identityOf(proposerDetails);
  const { planType: plan = '', travelenddate: end, travelstartdate: start } = product;
  return {
    plan,
    trip: knownTrip({ start, end }, planOf(plan)?.ends),
    distance: PLANS[product.planType ?? 'E'].distance ? String(product.distance ?? '') : '',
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
