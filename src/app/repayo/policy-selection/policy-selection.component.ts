/*
 * Shows the price page of a Repayo quote, where the user checks the cover, names the bank's
 * relationship manager if the seller's flag asks for one, and tells whether the borrower switches
 * from another insurer. One form group holds both sets of entries. The constructor fills it from
 * the current record and draft, and the quote editor gets the callbacks that write the entries
 * back into the record, request the premium and apply the reply. The seller's flag decides in one
 * place whether bank entries are shown, required and saved.
 */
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
import { QuoteEditor } from '../../common/quote/quote-editor';
import { CurrentSale } from '../../common/record/current-sale';
import { SellerService } from '../../common/session/seller.service';
import { getTextForUser } from '../../common/session/text-for-user';
import {
  applyQuoteUpdate,
  applyRecipientToProposer,
} from '../../personalaccident-insurance/shared/accident.rules';
import { getCoverFacts } from '../../personalaccident-insurance/shared/summary-facts';
import { REPAYO } from '../repayo.product';
import {
  applyBankEntries,
  BankEntries,
  getOccupationText,
  isRozuvuPolicyEnabled,
  readBankEntries,
} from '../repayo.rules';
import { RepayoService } from '../repayo.service';

/**
 * Has the same two keys as the form group below, so one object can fill the form and also be taken
 * apart again when the entries are applied.
 */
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
    <ui-price-page title="What the cover costs" [quoteEditor]="quoteEditor">
      <ui-section heading="Cover">
        <a head matButton [routerLink]="firstFormPath">Change</a>
        <ui-facts [facts]="coverAndBorrowerFacts()" />
      </ui-section>
      @if (isRozuvuPolicyEnabled) {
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
  /**
   * Read once when the component is created, so a later change of the flag does not reach an open
   * page.
   */
  protected readonly isRozuvuPolicyEnabled = isRozuvuPolicyEnabled(inject(SellerService));
  protected readonly relationshipManagerHint = getTextForUser(
    '',
    'The relationship manager looks after the customer at the bank',
  );
  protected readonly portingQuestion = `${getTextForUser('Are you', 'Is the borrower')} switching from another insurer?`;
  protected readonly currentSale = new CurrentSale(REPAYO);
  protected readonly coverAndBorrowerFacts = computed((): Fact[] => {
    const [borrower] = this.currentSale.value().insuredDetails;
    // The previous insurer is blanked in a copy, so the record itself keeps it.
    const facts: Fact[] = [
      ...getCoverFacts({ ...this.currentSale.value(), existingInsurerData: undefined }), // the form below asks about the previous insurer
      ['Date of birth', borrower.dateOfBirth],
      ['Occupation', getOccupationText(borrower)],
    ];
    // Rows without text are dropped, for example the occupation of a borrower who has not given
    // one.
    return facts.filter(([, text]) => text);
  });
  /**
   * The bank group exists even when its section is hidden. The form therefore has the same shape
   * for every seller, and the constructor can fill it without a special case.
   */
  protected readonly bankAndPortingForm = new FormGroup({
    bank: new FormGroup({ manager: createManagerNameForm(), accountNumber: textControl() }),
    moving: createPortingForm(),
  });
  /**
   * Without the bank section the list has to be empty, or the user would be held up by fields that
   * are not on the page. The account number is in neither case required.
   */
  private readonly requiredManagerFields = this.isRozuvuPolicyEnabled
    ? listRequiredManagerFields(this.bankAndPortingForm.controls.bank.controls.manager)
    : [];
  /**
   * Field initialisers run from top to bottom, so the editor must stay below the sale, the form
   * and the required fields that it receives.
   */
  protected readonly quoteEditor = new QuoteEditor(this.currentSale, {
    priceStep: {
      busyText: 'Getting the price',
      // Both steps change the record in place. For sellers without the bank section, the bank
      // details in the record stay as they are instead of being rewritten from hidden controls.
      applyEntries: (record, { bank, moving }: BankAndPortingEntries) => {
        applyPortingEntries(record, moving);
        if (this.isRozuvuPolicyEnabled) applyBankEntries(record, bank);
      },
      send: (record) => this.repayoService.calculatePremium(record),
      applyReply: applyQuoteUpdate,
    },
    form: this.bankAndPortingForm,
    sharing: {
      applyRecipient: applyRecipientToProposer,
      document: { productName: 'repayoplan', methods: ['email', 'download'] },
      link: {
        backEnd: this.repayoService,
        requiredFields: this.requiredManagerFields,
        // The same value has two names: it is read as referalReason and returned as
        // referralStatus.
        getProposalDetails: ({ referalReason }) => ({ referralStatus: referalReason }),
      },
    },
    fieldsRequiredToContinue: this.requiredManagerFields,
    next: `${REPAYO.root}/insurer-details`,
  });

  constructor() {
    const record = this.currentSale.value();
    const entries: BankAndPortingEntries = {
      bank: readBankEntries(record),
      moving: readPortingEntries(record),
    };
    // Angular's setValue throws if a control has no value, so the entries cover both groups,
    // including a hidden bank group.
    this.bankAndPortingForm.setValue(
      this.currentSale.restoreAndTrackDraft(entries, this.bankAndPortingForm),
    );
  }
}
