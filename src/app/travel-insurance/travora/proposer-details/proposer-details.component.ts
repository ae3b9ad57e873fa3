/*
 * Asks for the proposer's details and saves them with the proposal. The form starts with the
 * record's entries or a restored draft, and `proposerSubmission` writes them back, sends the
 * record and applies the price from the reply. The accident cover chosen earlier ties the yearly
 * income to the sum insured, which affects the validation, the hint and the link to the premium
 * page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { assignKnownFields } from '../../../common/assign-to';
import { maskNumber } from '../../../common/fields/masks';
import { formatRupeesShort } from '../../../common/fields/money';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { createTwoAddressLineControls } from '../../../common/people/address.form';
import { createCityForm } from '../../../common/people/city.form';
import {
  getAadhaarToSend,
  getNamesToSend,
  normalizeIdentity,
} from '../../../common/people/identity';
import { createIdentityNumberControls } from '../../../common/proposal/identity-numbers.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { SellerService } from '../../../common/session/seller.service';
import {
  createTravelProposerFields,
  TravelProposerComponent,
} from '../../shared/proposer-page.component';
import { doesAccidentSumDependOnIncome, getAccidentSumErrorText } from '../sums';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel, TravoraProposer } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { applyPrice } from '../travora.rules';
import { TravoraService } from '../travora.service';

/**
 * Every entry is a string, also the income, which the record holds as a number. The conversions
 * are in `getProposerEntries` and `applyEntries`.
 */
type Entries = Record<Exclude<keyof TravoraProposer, 'gender' | 'panNumber'>, string>;

@Component({
  selector: 'app-proposer-details',
  imports: [MatButton, RouterLink, TextComponent, TravelProposerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-proposer
      [currentSale]="currentSale"
      [form]="form"
      [proposerSubmission]="proposerSubmission"
    >
      <ui-text
        who
        format="amount"
        label="Yearly income in ₹ (optional)"
        [hint]="incomeHint"
        [control]="form.controls.annualIncome"
      />
      @if (accidentSumDependsOnIncome && canChangeAccidentSum) {
        <a who matButton [routerLink]="accidentSumScreenUrl">Change the accident cover</a>
      }
      <ui-text
        who
        label="Aadhaar number (optional)"
        format="digits"
        [maxLength]="12"
        [control]="form.controls.aadharNumber"
      />
    </app-travel-proposer>
  `,
})
export default class ProposerDetailsComponent {
  private readonly travoraService = inject(TravoraService);

  protected readonly currentSale = new CurrentSale(TRAVORA);
  /**
   * Read once, when the page opens. The fields below use it in their initializers, so it has to
   * stay above them; a record without accident cover counts as 0.
   */
  private readonly accidentSumInsured = this.currentSale.value().product.personalAccidentSI ?? 0;
  protected readonly accidentSumScreenUrl = `${TRAVORA.root}/travel-premium`;
  protected readonly canChangeAccidentSum = inject(SellerService).canOpenAddress(
    this.accidentSumScreenUrl,
  );
  protected readonly accidentSumDependsOnIncome = doesAccidentSumDependOnIncome(
    this.accidentSumInsured,
  );
  /**
   * Sellers who can't open the premium page get no link, so the hint sends the customer to the
   * agent instead.
   */
  protected readonly incomeHint = this.accidentSumDependsOnIncome
    ? `The accident cover of ${formatRupeesShort(this.accidentSumInsured)} depends on this income` +
      (this.canChangeAccidentSum ? '' : '. Your agent can change the cover')
    : '';

  protected readonly form = new FormGroup({
    ...createTravelProposerFields(),
    ...createTwoAddressLineControls(),
    ...createCityForm().controls,
    annualIncome: textControl(({ value }: AbstractControl<string>) => {
      // An empty income reaches this check as 0, because `Number('')` is 0.
      const problem = getAccidentSumErrorText(this.accidentSumInsured, Number(value));
      return problem ? { income: problem } : null;
    }),
    aadharNumber: createIdentityNumberControls().aadharNumber,
  });

  protected readonly proposerSubmission: Step<TravoraModel, TravoraPrice> = {
    busyText: 'Saving the proposal',
    // An empty income is stored as undefined and not as 0, whereas a typed "0" stays 0, because
    // the string "0" is truthy. The Aadhaar field starts with a masked number, so the stored
    // number is passed along with the entry.
    applyEntries: (record, { aadharNumber, annualIncome, ...entries }: Entries) =>
      assignKnownFields(
        record.proposerDetails,
        entries,
        getNamesToSend(normalizeIdentity(entries)),
        {
          annualIncome: annualIncome ? Number(annualIncome) : undefined,
          aadharNumber: getAadhaarToSend(aadharNumber, record.proposerDetails.aadharNumber),
        },
      ),
    send: (record) => this.travoraService.saveProposer(record),
    applyReply: applyPrice,
    next: () => `${TRAVORA.root}/quote-summary`,
  };

  constructor() {
    // `setValue` throws if a control has no value or a value has no control. A field added to the
    // form therefore also needs an entry in `getProposerEntries`.
    this.form.setValue(
      this.currentSale.restoreAndTrackDraft(
        getProposerEntries(this.currentSale.value()),
        this.form,
      ),
    );
  }
}

/**
 * Missing values become empty strings, as the text fields expect. Without the fallback, `String`
 * would show a missing income as "undefined".
 */
function getProposerEntries({ proposerDetails: proposer }: TravoraModel): Entries {
  const { firstName, lastName, dateOfBirth } = normalizeIdentity(proposer);
  return {
    firstName,
    lastName,
    dateOfBirth,
    mobileNumber: proposer.mobileNumber ?? '',
    emailId: proposer.emailId ?? '',
    occupation: proposer.occupation ?? '',
    address1: proposer.address1 ?? '',
    address2: proposer.address2 ?? '',
    city: proposer.city ?? '',
    state: proposer.state ?? '',
    annualIncome: String(proposer.annualIncome ?? ''),
    aadharNumber: maskNumber(proposer.aadharNumber),
  };
}
