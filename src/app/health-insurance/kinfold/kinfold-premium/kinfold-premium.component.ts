import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { SectionComponent } from '../../../common/look/section.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import { PreviousInsurerComponent } from '../../../common/quote/previous-insurer.component';
import {
  existingInsurerData,
  PreviousInsurer,
  previousInsurerFields,
  previousInsurerIn,
} from '../../../common/quote/previous-insurer.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { COVERS, spellCovers } from '../covers';
import { KINFOLD } from '../kinfold.product';
import { enterContact } from '../kinfold.rules';
import { KinfoldService } from '../kinfold.service';
import { PAYMENTS, sumChoice, takePrice, TERM } from '../price.rules';

interface Entries {
  isMoving: string;
  previous: PreviousInsurer;
}

@Component({
  selector: 'app-kinfold-premium',
  imports: [
    ChoiceComponent,
    CoversComponent,
    PreviousInsurerComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" [desk]="desk">
      <ui-priced-sum
        hint="The most that is paid out in a year, for the whole family"
        [desk]="desk"
        [choice]="sum"
        [disabled]="desk.locked()"
      />
      <ui-terms [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" [disabled]="desk.locked()" />
      <ui-priced-choice
        heading="Payments a year"
        [desk]="desk"
        [choice]="payments"
        [disabled]="desk.locked()"
      />

      <ui-section heading="Previous insurer">
        <ui-choice
          class="line"
          label="Is the family moving here from another insurer?"
          [control]="form.controls.isMoving"
        />
        @if (isMoving() === 'Yes') {
          <ui-previous-insurer [form]="form.controls.previous" />
        }
      </ui-section>
    </ui-price-page>
  `,
})
export default class KinfoldPremiumComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly sum = sumChoice(inject(Globals).Kinfold_SumsInsured);
  protected readonly covers = COVERS;
  protected readonly payments = PAYMENTS;
  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly form = new FormGroup({
    isMoving: new FormControl('No', { nonNullable: true }),
    previous: new FormGroup(previousInsurerFields()),
  });
  protected readonly isMoving = follow(this.form, ({ controls }) => controls.isMoving.value);

  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter: (record, { isMoving, previous }: Entries) => {
        record.existingInsurerData = isMoving === 'Yes' ? existingInsurerData(previous) : [];
      },
      prepare: (record) => {
        spellCovers(record);
        return [];
      },
      send: (record) => this.kinfold.proceedPremium(record),
      accept: takePrice,
    },
    term: TERM,
    form: this.form,
    sharing: {
      address: (record, { mobile, email }) => enterContact(record, mobile, email),
      document: { productName: 'kinfold', ways: ['email', 'download'] },
      link: {
        backEnd: this.kinfold,
        price: (record) => this.kinfold.proceedPremium({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ isOfflinePaymentDone, quoteStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: quoteStatus,
        }),
      },
    },
    next: `${KINFOLD.root}/insured-details`,
  });

  constructor() {
    const { form, record } = this;
    const { existingInsurerData: existing, premiumQuoteDetails } = record.value();
    askAfterYes(form.controls.isMoving, form.controls.previous);
    const entries = {
      isMoving: existing.length ? 'Yes' : 'No',
      previous: previousInsurerIn(existing),
    };
    form.setValue(record.draft(entries, form));
    // A saved quote has one price. With a link out, it is the only one that counts.
    if (premiumQuoteDetails.length < 3 && !this.desk.locked()) this.desk.reprice();
  }
}
