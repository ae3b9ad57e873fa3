import { ChangeDetectionStrategy, Component, computed, input, OnInit } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { DateComponent } from '../fields/date.component';
import { bornYearsAgo } from '../fields/dates';
import { rupeesInWords } from '../fields/money';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { ageFrom, filled, realDate, rule } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { CityComponent, placeForm } from '../people/city.component';
import { ContactComponent, contactForm } from '../people/contact.component';
import { peopleInWords } from '../record/describe';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { FamilyComponent } from './family.component';
import { childrenIn, Family } from './family.rules';

export interface PremiumFormEntries {
  family: Family;
  /** Of the eldest member */
  birthDate: string;
  place: { city: string; state: string };
  plan: string;
  sumInsured: string;
  contact: { mobileNumber: string; emailId: string };
}

export interface PremiumFormSettings<R, T> extends Step<R, T> {
  /** All who can be insured, as the back end calls them. */
  relations: readonly string[];
  maxChildren: number;
  plans: readonly string[];
  sumsInsured: readonly number[];
  entries(record: R): PremiumFormEntries;
  enter(record: R, entries: PremiumFormEntries): void;
}

/** What a first price depends on, and nothing else. */
@Component({
  selector: 'ui-premium-form',
  imports: [
    ChoiceComponent,
    CityComponent,
    ContactComponent,
    DateComponent,
    FamilyComponent,
    MessageComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let set = settings();
    @let fields = form.controls;
    <ui-page title="Who should be covered?" [record]="record()">
      @if (locked()) {
        <ui-message top>The customer has the link. Family and plan stay as they are</ui-message>
      }

      <ui-section heading="Family" [hint]="'Up to ' + set.maxChildren + ' children'">
        <ui-family
          [control]="fields.family"
          [relations]="set.relations"
          [maxChildren]="set.maxChildren"
        />
      </ui-section>

      <ui-section heading="Age and place">
        <div class="fields">
          <ui-date
            birth
            label="Eldest member's date of birth"
            hint="Day, month, year. At least 18 years old"
            [max]="youngest"
            [control]="fields.birthDate"
          />
          <ui-city [form]="fields.place" />
        </div>
      </ui-section>

      <ui-section heading="Cover to start with" hint="You can change it with the prices in view">
        <ui-choice
          label="Plan"
          [options]="set.plans"
          [control]="fields.plan"
          (valueChange)="fields.sumInsured.reset()"
        />
        <ui-select label="Sum insured" [options]="sums()" [control]="fields.sumInsured" />
      </ui-section>

      <ui-section heading="Customer's contact" hint="The quote and the consent code go here">
        <ui-contact [form]="fields.contact" />
      </ui-section>

      <ui-quote-bar
        action="See prices"
        [record]="record().edited() ? undefined : record()"
        [note]="people()"
        (next)="record().take(set, form)"
      />
    </ui-page>
  `,
})
export class PremiumFormComponent<R extends QuoteFlags, T> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<PremiumFormSettings<R, T>>();

  protected readonly form = new FormGroup({
    family: new FormControl<Family>([], {
      nonNullable: true,
      validators: rule<Family>((family) => family.length > 0, 'Choose who should be covered'),
    }),
    birthDate: textControl(
      Validators.required,
      realDate,
      ageFrom(18, 'The eldest member must be at least 18 years old'),
    ),
    place: placeForm(),
    plan: textControl(filled('Choose a plan')),
    sumInsured: textControl(filled('Choose the sum insured')),
    contact: contactForm(),
  });
  protected readonly youngest = bornYearsAgo(18, new Date());

  private readonly typed = toSignal(this.form.valueChanges);
  protected readonly people = computed(() => {
    this.typed(); // the form itself is no signal
    const family = this.form.controls.family.value;
    const children = childrenIn(family);
    return peopleInWords(family.length - children, children) || 'Nobody chosen yet';
  });
  /** A customer who has the link must find the plan that was shown. */
  protected readonly locked = computed(() => this.record().value().sendLinkToCustomer === 'Yes');
  protected readonly sums = computed(() =>
    this.settings().sumsInsured.map((sum) => ({ value: String(sum), label: rupeesInWords(sum) })),
  );

  ngOnInit(): void {
    const record = this.record();
    this.form.setValue(record.draft(this.settings().entries(record.value()), this.form));
    if (this.locked()) {
      this.form.controls.family.disable();
      this.form.controls.plan.disable();
    }
  }
}
