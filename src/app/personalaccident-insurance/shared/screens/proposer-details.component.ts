/*
 * Moves the proposer's details between the sale's record and one form with two groups, `proposer`
 * and `tax`. On opening, the record's entries and any draft fill the form. From there the entries
 * return to the record in two ways: the KYC part uses `applyEntriesExceptAddress1`, while the
 * Continue button submits `proposerSubmission`, which writes all entries, saves them and then
 * hands over to the KYC check and the summary.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createValidator } from '../../../common/fields/validators';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import { PageComponent } from '../../../common/page/page.component';
import { QuoteBarComponent } from '../../../common/page/quote-bar.component';
import { AddressComponent } from '../../../common/people/address.component';
import { createContactForm } from '../../../common/people/contact.component';
import { createNameAndBirthDateControls } from '../../../common/people/identity.form';
import { getStepPosition } from '../../../common/product/screen-addresses';
import { createIdentityNumberControls } from '../../../common/proposal/identity-numbers.component';
import { ProposerComponent } from '../../../common/proposal/proposer.component';
import { createTaxForm, TaxPapersComponent } from '../../../common/proposal/tax-papers.component';
import {
  applyTaxEntries,
  readTaxEntries,
  TaxEntries,
} from '../../../common/proposal/tax-papers.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { AccidentUpdate } from '../accident-replies';
import { ACCIDENT_BACK_END, SALE_SETTINGS } from '../accident-sale-settings';
import { AccidentRecord } from '../accident.model';
import { applyQuoteUpdate } from '../accident.rules';
import { applyProposerEntries, ProposerEntries, readProposerEntries } from '../proposer.rules';

/**
 * The shape that the form, the record readers and the submission share. Its keys must match the
 * names of the form's two groups, because `patchValue` ignores keys without a control.
 */
interface FormEntries {
  proposer: ProposerEntries;
  tax: TaxEntries;
}

/**
 * Form for the proposer's contact, address and tax details. Earlier forms ask for the date of birth and the occupation.
 */
@Component({
  selector: 'app-proposer-details',
  imports: [
    AddressComponent,
    PageComponent,
    ProposerComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
    TaxPapersComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let proposer = proposerAndTaxForm.controls.proposer;
    <ui-page
      title="Who is buying?"
      intro="We have filled in the details that we know. Please check them."
      [currentSale]="currentSale"
    >
      <ui-section heading="Proposer">
        <p class="soft">
          You can’t change the date of birth here.
          <a [routerLink]="insuredScreenAddress">Correct it under “{{ insuredStepName }}”</a>
        </p>
        <ui-proposer
          [currentSale]="currentSale"
          [form]="proposerAndTaxForm"
          [applyEntries]="applyEntriesExceptAddress1"
          [readKycRegisterEntries]="readEntriesFromRecord"
        />
      </ui-section>
      <ui-section heading="Address">
        <ui-address isProposerAddress [requiresKnownState]="false" [form]="proposer" />
      </ui-section>
      <ui-section heading="Tax details">
        <ui-tax-papers
          [form]="proposerAndTaxForm.controls.tax"
          [currentSale]="currentSale"
          [getTaxPapers]="getProposerDetails"
          [requiredPaper]="saleSettings.requiredPaper"
        />
        <ui-text
          isUppercase
          label="GST number (optional)"
          format="letters-digits"
          [maxLength]="15"
          [control]="proposer.controls.gstNumber"
        />
      </ui-section>
      <ui-quote-bar
        buttonLabel="Continue"
        [currentSale]="currentSale"
        (buttonClicked)="currentSale.submit(proposerSubmission, proposerAndTaxForm)"
      />
    </ui-page>
  `,
})
export default class ProposerDetailsComponent {
  private readonly accidentBackEnd = inject(ACCIDENT_BACK_END);
  private readonly kycService = inject(KycService);
  protected readonly saleSettings = inject(SALE_SETTINGS);
  protected readonly currentSale = new CurrentSale(this.saleSettings.product);

  /** The address of the form where users can correct the date of birth. Customers with a link can open it, too. */
  protected readonly insuredScreenAddress = `${this.saleSettings.product.root}/insurer-details`;
  /**
   * Looks up the step's name by its address, so that the link text in the template follows the
   * product's own list of steps. Needs `insuredScreenAddress`, which must therefore stay above it.
   */
  protected readonly insuredStepName = getStepPosition(
    this.saleSettings.product,
    this.insuredScreenAddress,
  ).stepName;
  /**
   * The controls of several factories are spread into one flat `proposer` group, so the address,
   * contact and identity parts of the template can share it. If two factories used the same name,
   * the later one would win.
   */
  protected readonly proposerAndTaxForm = new FormGroup({
    proposer: new FormGroup({
      ...createNameAndBirthDateControls(),
      ...createContactForm().controls,
      ...createIdentityNumberControls(),
      ...this.saleSettings.createAddressControls(),
      gstNumber: textControl(
        createValidator((text) => /^[a-z\d]{15}$/i.test(text), 'Enter the 15 letters and digits'),
      ),
    }),
    tax: createTaxForm(),
  });
  /**
   * Describes what happens on Continue: the entries go into the record, the record goes to the
   * back end, and the reply updates the record before the next screen is chosen.
   */
  protected readonly proposerSubmission: Step<AccidentRecord, AccidentUpdate> = {
    busyText: 'Saving the proposal',
    // Unlike `applyEntriesExceptAddress1`, this writes the first address line too, because the
    // proposal is now meant to count as complete.
    applyEntries: (record, { proposer, tax }: FormEntries) => {
      applyProposerEntries(record, proposer);
      applyTaxEntries(record.proposerDetails, tax);
    },
    send: (record) => this.accidentBackEnd.saveProposer(record),
    applyReply: applyQuoteUpdate,
    // The next address isn't fixed here: the KYC service gets the sale and decides how to go on.
    next: () => this.kycService.checkKycAndOpenSummary(this.currentSale),
  };

  protected readonly getProposerDetails = ({ proposerDetails }: AccidentRecord) => proposerDetails;

  /**
   * Reads both groups afresh from the current record. The constructor uses it for the first
   * filling, and the template passes it on for entries that come from the KYC register. It is an
   * arrow function so that `this` still works there.
   */
  protected readonly readEntriesFromRecord = (): FormEntries => {
    const record = this.currentSale.value();
    return { proposer: readProposerEntries(record), tax: readTaxEntries(record.proposerDetails) };
  };

  /**
   * Writes the entries into the record for the KYC check. Doesn't change the first address line, because a proposal
   * that has one counts as complete.
   */
  protected readonly applyEntriesExceptAddress1 = (record: AccidentRecord): void => {
    // `getRawValue` includes disabled controls. With `value`, the date of birth would be missing,
    // because the constructor disables its control.
    const { proposer, tax } = this.proposerAndTaxForm.getRawValue();
    const { address1 = '' } = record.proposerDetails;
    // The record's own first line overrides the one in the form. If the user has typed "12 Hill
    // Road" but the record has no address yet, an empty string is written and the proposal stays
    // incomplete.
    applyProposerEntries(record, { ...proposer, address1 });
    applyTaxEntries(record.proposerDetails, tax);
  };

  constructor() {
    const { dateOfBirth } = this.proposerAndTaxForm.controls.proposer.controls;
    // The record's entries are the starting point, and `restoreAndTrackDraft` returns the values
    // to show. It also gets the form, to track later changes.
    this.proposerAndTaxForm.patchValue(
      this.currentSale.restoreAndTrackDraft(this.readEntriesFromRecord(), this.proposerAndTaxForm),
    );
    // The date is shown but can't be edited here. A disabled control is also left out of the
    // form's validity, so a wrong date can't block this form.
    dateOfBirth.disable();
  }
}
