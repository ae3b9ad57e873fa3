import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { SectionComponent } from '../../common/look/section.component';
import { ManagerNameComponent } from '../../common/quote/manager-name.component';
import {
  createManagerNameForm,
  listRequiredManagerFields,
} from '../../common/quote/manager-name.form';
import {
  applyPortingEntries,
  createPortingForm,
  PortingComponent,
  PortingEntries,
  readPortingEntries,
} from '../../common/quote/porting.component';
import { PricePageComponent } from '../../common/quote/price-page.component';
import { QuotePricing } from '../../common/quote/quote-pricing';
import { OpenRecord } from '../../common/record/open-record';
import { SellerService } from '../../common/session/seller.service';
import { getTextForUser } from '../../common/session/text-for-user';
import {
  applyQuoteUpdate,
  fillProposerFromRecipient,
} from '../../personalaccident-insurance/shared/accident.rules';
import { getCoverFacts } from '../../personalaccident-insurance/shared/summary-facts';
import { REPAYO } from '../repayo.product';
import {
  applyBankEntries,
  BankEntries,
  getOccupationText,
  isRozuvuSeller,
  readBankEntries,
} from '../repayo.rules';
import { RepayoService } from '../repayo.service';

interface BankAndPortingEntries {
  bank: BankEntries;
  moving: PortingEntries;
}

@Component({
  selector: 'app-policy-selection',
  imports: [
    FactsComponent,
    ManagerNameComponent,
    MatButton,
    PortingComponent,
    PricePageComponent,
    RouterLink,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="What the cover costs" [pricing]="quotePricing">
      <ui-section heading="Cover">
        <a head matButton [routerLink]="firstFormPath">Change</a>
        <ui-facts [facts]="coverAndBorrowerFacts()" />
      </ui-section>
      @if (isRozuvuSeller) {
        <ui-section heading="Bank" [hint]="relationshipManagerHint">
          <ui-manager-name [form]="bankAndPortingForm.controls.bank.controls.manager" />
          <ui-text
            label="Account number (optional)"
            [control]="bankAndPortingForm.controls.bank.controls.accountNumber"
          />
        </ui-section>
      }
      <ui-section heading="Previous insurer">
        <ui-porting [question]="portingQuestion" [form]="bankAndPortingForm.controls.moving" />
      </ui-section>
    </ui-price-page>
  `,
})
export default class PolicySelectionComponent {
  private readonly repayoService = inject(RepayoService);

  protected readonly firstFormPath = `${REPAYO.root}/get-quote`;
  protected readonly isRozuvuSeller = isRozuvuSeller(inject(SellerService));
  protected readonly relationshipManagerHint = getTextForUser(
    '',
    'The relationship manager looks after the customer at the bank',
  );
  protected readonly portingQuestion = `${getTextForUser('Are you', 'Is the borrower')} switching from another insurer?`;
  protected readonly record = new OpenRecord(REPAYO);
  protected readonly coverAndBorrowerFacts = computed((): Fact[] => {
    const [borrower] = this.record.value().insuredDetails;
    const facts: Fact[] = [
      ...getCoverFacts({ ...this.record.value(), existingInsurerData: undefined }), // the form below asks about the previous insurer
      ['Date of birth', borrower.dateOfBirth],
      ['Occupation', getOccupationText(borrower)],
    ];
    return facts.filter(([, text]) => text);
  });
  protected readonly bankAndPortingForm = new FormGroup({
    bank: new FormGroup({ manager: createManagerNameForm(), accountNumber: textControl() }),
    moving: createPortingForm(),
  });
  private readonly requiredManagerFields = this.isRozuvuSeller
    ? listRequiredManagerFields(this.bankAndPortingForm.controls.bank.controls.manager)
    : [];
  protected readonly quotePricing = new QuotePricing(this.record, {
    priceStep: {
      busyText: 'Getting the price',
      applyEntries: (record, { bank, moving }: BankAndPortingEntries) => {
        applyPortingEntries(record, moving);
        if (this.isRozuvuSeller) applyBankEntries(record, bank);
      },
      send: (record) => this.repayoService.calculatePremium(record),
      applyReply: applyQuoteUpdate,
    },
    form: this.bankAndPortingForm,
    sharing: {
      applyRecipient: fillProposerFromRecipient,
      document: { productName: 'repayoplan', methods: ['email', 'download'] },
      link: {
        backEnd: this.repayoService,
        requiredFields: this.requiredManagerFields,
        getProposalDetails: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    fieldsRequiredToContinue: this.requiredManagerFields,
    next: `${REPAYO.root}/insurer-details`,
  });

  constructor() {
    const record = this.record.value();
    const entries: BankAndPortingEntries = {
      bank: readBankEntries(record),
      moving: readPortingEntries(record),
    };
    this.bankAndPortingForm.setValue(
      this.record.restoreAndTrackDraft(entries, this.bankAndPortingForm),
    );
  }
}
