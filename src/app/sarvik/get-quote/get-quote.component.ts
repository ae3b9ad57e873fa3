import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { formSignal } from '../../common/fields/control-state';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { SectionComponent } from '../../common/look/section.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { CityComponent } from '../../common/people/city.component';
import { cityForm } from '../../common/people/city.form';
import {
  ContactComponent,
  contactForm,
  refuseStaffEmail,
} from '../../common/people/contact.component';
import { MembersComponent } from '../../common/people/members.component';
import { MembersForm } from '../../common/people/members.form';
import { PeopleDrafts, previousIndexes } from '../../common/people/people-drafts';
import { FirstFormPageComponent } from '../../common/quote/first-form-page.component';
import { openFirstForm } from '../../common/record/open-first-form';
import { Step } from '../../common/record/step';
import { SellerService } from '../../common/session/seller.service';
import { BrevolaPrice } from '../brevola-replies';
import { DevazuBrevola, insuredPeople, newBrevolaInsured } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterFamily, FamilyEntries, familyEntries, setSeller, takePrice } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';
import { ageLimits, FamilyRules } from '../family';

@Component({
  selector: 'app-get-quote',
  imports: [
    CityComponent,
    ContactComponent,
    BenefitsButtonComponent,
    FirstFormPageComponent,
    MatButton,
    MembersComponent,
    PolicyTermsComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-first-form-page
      asksCity
      lockedInfo="Plan and term can no longer be changed"
      [record]="record"
      [family]="family()"
      (next)="record.submit(step, form)"
    >
      <ui-section heading="Family" [hint]="familyRules.hint">
        <ui-members
          [form]="members"
          [relations]="relations"
          [countedRelations]="familyRules.countedRelations"
          [maxChildren]="familyRules.maxChildren"
          [maxPeople]="familyRules.maxPeople"
          [previousMembers]="typedPeople.members"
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
        <ui-benefits-button [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </ui-first-form-page>
  `,
})
export default class GetQuoteComponent {
  private readonly brevola = inject(BrevolaService);
  private readonly seller = inject(SellerService);
  private readonly route = inject(ActivatedRoute).snapshot;

  protected readonly familyRules = this.route.data['family'] as FamilyRules;
  protected readonly record = openFirstForm(BREVOLA);
  /** The form refers to them, also after a refusal. */
  protected readonly peopleBefore = this.record.wasStored
    ? this.record.value().insuredDetails
    : this.familyRules.alwaysInsured.map(newBrevolaInsured);
  /** Whoever is always there can still join a quote that was made without them. */
  protected readonly relations = [
    ...this.familyRules.alwaysInsured.filter((relation) =>
      this.peopleBefore.every((one) => one.insuredRelationshipWithProposer !== relation),
    ),
    ...this.familyRules.relations,
  ];
  protected readonly members = new MembersForm(ageLimits, () => ({
    known: new FormControl(-1, { nonNullable: true }),
  }));
  protected readonly form = new FormGroup({
    members: this.members,
    staying: new FormControl<string[]>([], { nonNullable: true }),
    place: cityForm(),
    contact: contactForm(),
  });
  protected readonly family = formSignal(this.form, () => this.members.family);
  protected readonly typedPeople = new PeopleDrafts(this.record, insuredPeople);
  protected readonly step: Step<DevazuBrevola, BrevolaPrice> = {
    waiting: 'Getting the price',
    enter: (record, entries: FamilyEntries) => enterFamily(record, entries, this.peopleBefore),
    prepare: (record) => {
      setSeller(record, this.seller);
      return [];
    },
    send: (record) => this.brevola.calculatePremium(record),
    accept: (record, price) => {
      takePrice(record, price);
      this.typedPeople.updateIds(record, previousIndexes(this.members));
    },
    next: () => `${BREVOLA.root}/calculatepremium`,
  };

  constructor() {
    const { peopleBefore, form, record } = this;
    const entries = familyEntries(record.value(), peopleBefore);
    if (!this.familyRules.acceptsStaffEmail)
      refuseStaffEmail(form.controls.contact, entries.contact.emailId);
    form.setValue(entries); // whoever has left in a draft can come back
    form.setValue(record.withDraft(entries, form));
  }
}
