/*
 * Configures the shared proposer form for Kinfold and saves its entries. Two functions translate
 * between the record and the form: one fills the form, the other writes the entries back. Saving
 * sends the proposer, preceded by the insured people if the details of "Self" have changed.
 * Afterwards, the flags of the reply are copied to the record and the KYC service takes over the
 * sale. The key that detects changes is taken while the component is created, before the user can
 * edit anything.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Observable, of, switchMap } from 'rxjs';
import { assignKnownFields } from '../../../common/assign-to';
import { Outcome } from '../../../common/backend/outcome';
import { copyYesFlags } from '../../../common/backend/quote-flags';
import { QuoteFlags } from '../../../common/common.model';
import { KycService } from '../../../common/kyc/kyc.service';
import { applyCkycNumber } from '../../../common/kyc/shared-kyc';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../../common/proposal/proposer-form.component';
import { ProposerEntries, RecordEntries } from '../../../common/proposal/proposer.rules';
import { CurrentSale } from '../../../common/record/current-sale';
import { hasDraftAt } from '../../../common/record/drafts';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { listReadOnlyProposerFields } from '../../shared/self-and-proposer';
import { KINFOLD_PROPOSER_ADDRESS } from '../home';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { findSelf, getInsuredPeople } from '../people';
import { KINFOLD_HEALTH } from '../questions';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerFormComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [currentSale]="currentSale" [formSettings]="formSettings">
      <p address class="soft">
        The price is for {{ currentSale.value().product.city }}.
        @if (!isCustomer) {
          <a routerLink="../kinfold-premium-form">Change the city</a>
        }
      </p>
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly kinfoldService = inject(KinfoldService);
  private readonly kycService = inject(KycService);
  /**
   * The lists for `formSettings` are read from here while the fields are initialized, so this must
   * be declared above it.
   */
  private readonly globals = inject(Globals);
  protected readonly isCustomer = inject(SellerService).isCustomer();

  /**
   * Must stay above `unchangedSelfDetailsKey`, whose initializer reads the record and the local
   * state immediately.
   */
  protected readonly currentSale = new CurrentSale(KINFOLD);
  protected readonly formSettings: ProposerFormSettings<KinfoldModel, QuoteFlags> = {
    readEntries: readProposerEntries,
    applyEntries: applyProposerEntries,
    // The city can't be edited here because the price was calculated for it. Sellers can follow
    // the link in the template to change it.
    getReadOnlyFields: (record) => ['city', ...listReadOnlyProposerFields(findSelf(record))],
    correctionScreen: 'kinfold-premium-form',
    // Returns the record's own object, not a copy.
    getTaxPapers: (record) => record.proposerInfo,
    getInsuredPeople,
    health: KINFOLD_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Kinfold_NomineeRelationShipsList,
    busyText: 'Saving the proposal',
    send: (record) => this.saveProposerAndChangedSelf(record),
    applyReply: copyYesFlags,
    next: () => this.kycService.checkKycAndOpenSummary(this.currentSale),
  };
  /**
   * The name and occupation of "Self" when the page opened, to find out whether the form has changed them. Undefined if
   * the form has a draft: the record may already contain its changes, after a search in the KYC register.
   */
  private readonly unchangedSelfDetailsKey = hasDraftAt(
    this.currentSale.localState,
    `${KINFOLD.root}/proposer-details`,
  )
    ? undefined
    : createSelfDetailsKey(this.currentSale.value());

  /** Saves the proposer. If the form has changed the name or occupation of "Self", saves the insured people first. */
  private saveProposerAndChangedSelf(record: KinfoldModel): Observable<Outcome<QuoteFlags>> {
    // Don't save the insured people while health answers are missing. The request would contain a "No" for each missing
    // answer, which would pass for the person's own answer when the quote is opened again.
    const haveAllHealthAnswers = record.insuredDetails.every((insured) => insured.medicalQuestions);
    // Equal keys mean that the people needn't be saved again. If nobody is "Self", both keys are
    // undefined and only the proposer is saved. With a draft, the stored key is undefined, so any
    // "Self" counts as changed and the people are saved to be sure.
    if (!haveAllHealthAnswers || createSelfDetailsKey(record) === this.unchangedSelfDetailsKey)
      return this.kinfoldService.saveProposer(record);
    // If saving the people fails, the proposer isn't saved and the form gets that failure.
    return this.kinfoldService
      .saveInsuredDetails(record)
      .pipe(
        switchMap((saveOutcome) =>
          saveOutcome.ok ? this.kinfoldService.saveProposer(record) : of(saveOutcome),
        ),
      );
  }
}

/**
 * Combines the details of "Self" into one text that can be compared with `===`. It returns
 * undefined if the proposer isn't among the insured people.
 */
function createSelfDetailsKey(record: KinfoldModel): string | undefined {
  const self = findSelf(record);
  if (!self) return undefined;
  // Saved quotes can omit the occupation of "Self", but it is the same as the proposer's.
  const occupation = self.occupation || record.proposerInfo.occupation;
  // First name 'A', last name 'B' and occupation 'C' give 'A,B,C'. Missing parts become empty, so
  // filling one in also changes the key.
  return [self.firstName, self.lastName, occupation].join();
}

/**
 * Counterpart of `applyProposerEntries`: a field added to one usually needs the other too, or the
 * entry is lost when the form is opened again. Later spreads win, so the address fields replace
 * fields of the same name in `proposerInfo`.
 */
function readProposerEntries(record: KinfoldModel): RecordEntries {
  const { cKYCNumber, generalDetails, proposerInfo } = record;
  const { mobile, email } = KINFOLD.customer(record);
  return {
    proposer: {
      ...proposerInfo,
      ...KINFOLD_PROPOSER_ADDRESS.readAddress(record),
      cKYCNumber,
      mobileNumber: mobile,
      emailId: email,
    },
    nominee: {
      relation: generalDetails.nomineeRelationship,
      firstName: generalDetails.nomineeFirstname,
      lastName: generalDetails.nomineeLastname,
      dateOfBirth: generalDetails.nomineeDob,
      gender: generalDetails.nomineeGender,
      sameAddress: proposerInfo.addressCheck,
      address1: generalDetails.nomineeAddressOne,
      address2: generalDetails.nomineeAddressTwo,
      city: generalDetails.nomineeCity,
      state: generalDetails.nomineeState,
      pinCode: generalDetails.nomineeAddressPincode,
    },
  };
}

/**
 * Writes the entries into the record in place. `contactDetails` and `generalDetails` are replaced
 * as a whole, so a field that isn't listed there is dropped, while `proposer` and `proposerInfo`
 * are updated field by field.
 */
function applyProposerEntries(record: KinfoldModel, { proposer, nominee }: ProposerEntries): void {
  const { firstName, lastName, dateOfBirth, gender, occupation, aadharNumber } = proposer;
  const { mobileNumber, emailId } = proposer;
  applyCkycNumber(record, proposer.cKYCNumber);
  // The mobile number and email address are stored here and again in `contactDetails`. Both places
  // must get the same values.
  assignKnownFields(record.proposer, { mobile: mobileNumber, email: emailId });
  // The nationality is fixed, as the form has no entry for it. `addressCheck` belongs to the
  // nominee's address but is kept with the proposer.
  assignKnownFields(record.proposerInfo, {
    firstName,
    lastName,
    dateOfBirth,
    gender,
    occupation,
    aadharNumber,
    nationality: 'Indian',
    addressCheck: nominee.sameAddress,
  });
  // Other code treats `addressOne` as the sign that this step is done: the summary shows the
  // proposer only with it, and `hasAnsweredHealthQuestions` then accepts every "No" as a real
  // answer.
  record.contactDetails = {
    addressOne: proposer.address1,
    addressTwo: proposer.address2,
    addressThree: proposer.address3,
    addressFour: proposer.address4,
    city: proposer.city,
    state: proposer.state,
    pincode: proposer.pinCode,
    mobileNumber,
    emailId,
  };
  record.generalDetails = {
    nomineeRelationship: nominee.relation,
    nomineeFirstname: nominee.firstName,
    nomineeLastname: nominee.lastName,
    nomineeDob: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
    nomineeAddressOne: nominee.address1,
    nomineeAddressTwo: nominee.address2,
    nomineeCity: nominee.city,
    nomineeState: nominee.state,
    nomineeAddressPincode: nominee.pinCode,
  };
}
