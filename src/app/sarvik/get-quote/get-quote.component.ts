import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { follow } from '../../common/fields/control-state';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { CityComponent } from '../../common/people/city.component';
import { placeForm } from '../../common/people/city.form';
import { ContactComponent, contactForm, refuseStaff } from '../../common/people/contact.component';
import { MembersComponent } from '../../common/people/members.component';
import { MembersForm } from '../../common/people/members.form';
import { placesIn, TypedPeople } from '../../common/people/typed-people';
import { FirstPricePageComponent } from '../../common/quote/first-price-page.component';
import { openFirst } from '../../common/record/open-first';
import { Step } from '../../common/record/step';
import { SellerService } from '../../common/session/seller.service';
import { BrevolaPrice } from '../brevola-replies';
import { DevazuBrevola, insuredIn, newBrevolaInsured } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import {
  enterFamily,
  FamilyEntries,
  familyEntries,
  stampSeller,
  takePrice,
} from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ageLimits, FamilyRules } from '../family';

@Component({
  selector: 'app-get-quote',
  imports: [
    CityComponent,
    ContactComponent,
    CoveredComponent,
    FirstPricePageComponent,
    MatButton,
    MembersComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-price-page
      asksCity
      fixed="Plan and term can no longer be changed"
      [record]="record"
      [family]="family()"
      (next)="record.take(step, form)"
    >
      <ui-section heading="Family" [hint]="rules.hint">
        <ui-members
          [form]="members"
          [relations]="relations"
          [counted]="rules.counted"
          [maxChildren]="rules.maxChildren"
          [maxPeople]="rules.maxPeople"
          [before]="typed.before"
          [staying]="form.controls.staying"
        />
      </ui-section>

      <ui-section heading="Where does the proposer live?">
        <div class="fields"><ui-city [form]="form.controls.place" /></div>
      </ui-section>

      <ui-section
        heading="Customer's contact details"
        hint="We will send the quote and the consent code here"
      >
        <ui-contact [form]="form.controls.contact" />
      </ui-section>

      <div class="stack">
        <a matButton [routerLink]="record.product.root + '/search-pending-quotes'">Find a quote</a>
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </ui-first-price-page>
  `,
})
export default class GetQuoteComponent {
  private readonly brevola = inject(BrevolaService);
  private readonly seller = inject(SellerService);
  private readonly route = inject(ActivatedRoute).snapshot;

  protected readonly rules = this.route.data['family'] as FamilyRules;
  protected readonly record = openFirst(BREVOLA);
  /** The form refers to them, also after a refusal. */
  protected readonly before = this.record.wasStored
    ? this.record.value().insuredDetails
    : this.rules.always.map(newBrevolaInsured);
  /** Whoever is always there can still join a quote that was made without them. */
  protected readonly relations = [
    ...this.rules.always.filter((relation) =>
      this.before.every((one) => one.insuredRelationshipWithProposer !== relation),
    ),
    ...this.rules.relations,
  ];
  protected readonly members = new MembersForm(ageLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
  }));
  protected readonly form = new FormGroup({
    members: this.members,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    place: placeForm(),
    contact: contactForm(),
  });
  protected readonly family = follow(this.form, () => this.members.family);
  protected readonly typed = new TypedPeople(this.record, insuredIn);
  protected readonly step: Step<DevazuBrevola, BrevolaPrice> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => enterFamily(record, entries, this.before),
    prepare: (record) => {
      stampSeller(record, this.seller);
      return [];
    },
    send: (record) => this.brevola.calculatePremium(record),
    accept: (record, price) => {
      takePrice(record, price);
      this.typed.keep(record, placesIn(this.members));
    },
    next: () => `${BREVOLA.root}/calculatepremium`,
  };

  constructor() {
    const { before, form, record } = this;
    const known = familyEntries(record.value(), before);
    if (!this.rules.takesStaff) refuseStaff(form.controls.contact, known.contact.emailId);
    form.setValue(known); // whoever has left in a draft can come back
    form.setValue(record.draft(known, form));
  }
}
