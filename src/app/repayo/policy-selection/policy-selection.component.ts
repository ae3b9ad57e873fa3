import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { ManagerNameComponent } from '../../common/quote/manager-name.component';
import { managerNameForm, neededOfManager } from '../../common/quote/manager-name.form';
import {
  enterMoving,
  MovingComponent,
  MovingEntries,
  movingEntries,
  movingForm,
} from '../../common/quote/moving.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { OpenRecord } from '../../common/record/open-record';
import { toReader } from '../../common/session/reader';
import { SellerService } from '../../common/session/seller.service';
import { addressTo, takePrice } from '../../personalaccident-insurance/shared/accident.rules';
import { coverFacts } from '../../personalaccident-insurance/shared/summary-facts';
import { REPAYO } from '../repayo.product';
import { BankEntries, bankEntries, enterBank, isOfBank, occupationOf } from '../repayo.rules';
import { RepayoService } from '../repayo.service';

interface Entries {
  bank: BankEntries;
  moving: MovingEntries;
}

@Component({
  selector: 'app-policy-selection',
  imports: [
    FactsComponent,
    ManagerNameComponent,
    MatButton,
    MovingComponent,
    PricePageComponent,
    RouterLink,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="What the cover costs" [desk]="desk">
      <ui-section heading="Cover">
        <a head matButton [routerLink]="sumAndBorrower">Change</a>
        <ui-facts [facts]="facts()" />
      </ui-section>
      @if (isOfBank) {
        <ui-section heading="Bank" [hint]="bankHint">
          <ui-manager-name [form]="form.controls.bank.controls.manager" />
          <ui-text
            label="Account number (optional)"
            [control]="form.controls.bank.controls.accountNumber"
          />
        </ui-section>
      }
      <ui-section heading="Previous insurer">
        <ui-moving [question]="isMoving" [form]="form.controls.moving" />
      </ui-section>
    </ui-price-page>
  `,
})
export default class PolicySelectionComponent {
  private readonly repayo = inject(RepayoService);

  protected readonly sumAndBorrower = `${REPAYO.root}/get-quote`;
  protected readonly isOfBank = isOfBank(inject(SellerService));
  protected readonly bankHint = toReader(
    '',
    'The relationship manager looks after the customer at the bank',
  );
  protected readonly isMoving = `${toReader('Are you', 'Is the borrower')} switching from another insurer?`;
  protected readonly record = new OpenRecord(REPAYO);
  protected readonly facts = computed((): Fact[] => {
    const [borrower] = this.record.value().insuredDetails;
    const facts: Fact[] = [
      ...coverFacts({ ...this.record.value(), existingInsurerData: undefined }), // asked below
      ['Date of birth', borrower.dateOfBirth],
      ['Occupation', occupationOf(borrower)],
    ];
    return facts.filter(([, text]) => text);
  });
  protected readonly form = new FormGroup({
    bank: new FormGroup({ manager: managerNameForm(), accountNumber: textControl() }),
    moving: movingForm(),
  });
  private readonly needed = this.isOfBank
    ? neededOfManager(this.form.controls.bank.controls.manager)
    : [];
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: (record, { bank, moving }: Entries) => {
        enterMoving(record, moving);
        if (this.isOfBank) enterBank(record, bank);
      },
      send: (record) => this.repayo.calculatePremium(record),
      accept: takePrice,
    },
    form: this.form,
    sharing: {
      address: addressTo,
      document: { productName: 'repayoplan', ways: ['email', 'download'] },
      link: {
        backEnd: this.repayo,
        needed: this.needed,
        proposal: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    toGoOn: this.needed,
    next: `${REPAYO.root}/insurer-details`,
  });

  constructor() {
    const record = this.record.value();
    const entries: Entries = { bank: bankEntries(record), moving: movingEntries(record) };
    this.form.setValue(this.record.draft(entries, this.form));
  }
}
