/*
 * Asks for the proposer's details and address and saves the proposal. The form starts with what
 * the record knows, or with the student's sponsor if the proposer is unknown, and a draft can
 * replace these values. A proposer who travels was already described among the travellers, so
 * those details appear as facts and their fields are locked. Sending either saves the proposer
 * directly or first requests a new price, depending on the state used for taxes.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { assignKnownFields } from '../../../common/assign-to';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import { Fact } from '../../../common/look/facts.component';
import { createFourAddressLineControls } from '../../../common/people/address.form';
import { createCityForm } from '../../../common/people/city.form';
import { getNamesToSend, normalizeIdentity } from '../../../common/people/identity';
import { inferGenderFromRelation } from '../../../common/people/relations';
import { getPersonName } from '../../../common/record-people/people';
import { CurrentSale } from '../../../common/record/current-sale';
import { Step } from '../../../common/record/step';
import { joinTexts } from '../../../common/summary/facts';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import {
  createTravelProposerFields,
  TravelProposerComponent,
} from '../../shared/proposer-page.component';
import { getStateForTaxes } from '../devudud-request';
import { DevududModel, getCurrentStudentDetails, TravellerDetail } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { applyPrice, findSelfTraveller } from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { getProposerBirthDateUnlessCopied, hasSameIdentity } from '../people';

/**
 * The keys must match the controls of `proposerForm`, because `setValue` of a form group throws if
 * a control has no value or a value has no control. A new control therefore needs a key here and a
 * value in `getInitialProposerEntries`.
 */
type Entries = Record<
  | 'firstName'
  | 'lastName'
  | 'dateOfBirth'
  | 'gender'
  | 'mobileNumber'
  | 'emailId'
  | 'occupation'
  | 'city'
  | 'state'
  | `address${1 | 2 | 3 | 4}`,
  string
>;

@Component({
  selector: 'app-wf-proposer-details',
  imports: [MatButton, RouterLink, TravelProposerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-proposer
      [currentSale]="currentSale"
      [form]="proposerForm"
      [proposerSubmission]="proposerSubmission"
      [knownProposerFacts]="travellingProposerFacts"
    >
      @if (travellingProposerFacts.length) {
        <a
          head
          matButton
          [routerLink]="currentSale.product.root + '/wf-insured-details'"
          aria-label="Change: Proposer"
        >
          Change
        </a>
      }
    </app-travel-proposer>
  `,
})
export default class WfProposerDetailsComponent {
  private readonly devududService = inject(DevududService);

  /**
   * Must stay above the fields that read its value while the component is being created.
   */
  protected readonly currentSale = new CurrentSale(DEVUDUD);
  /** Details of a proposer who travels, which were entered with the travellers. Empty if the proposer stays at home. */
  protected readonly travellingProposerFacts = createTravellingProposerFacts(
    findSelfTraveller(this.currentSale.value()),
  );
  protected readonly proposerForm = new FormGroup({
    ...createTravelProposerFields(),
    gender: textControl(required('Choose the gender')),
    ...createFourAddressLineControls(),
    ...createCityForm().controls,
  });
  /**
   * Read once, when the screen opens. `send` compares it with the state after the entries were
   * applied, so it must not be recalculated later.
   */
  private readonly initialStateForTaxes = getStateForTaxes(this.currentSale.value());
  protected readonly proposerSubmission: Step<DevududModel, DevududModel | void> = {
    busyText: 'Saving the proposal',
    applyEntries: (record, entries: Entries) => {
      // Takes out the entries whose names differ in the record, such as `emailId` for `email`. The
      // others, for example the city and the occupation, are passed on under their own names.
      const { address1, address2, address3, address4, dateOfBirth, emailId, ...otherEntries } =
        entries;
      assignKnownFields(record.proposer, otherEntries, getNamesToSend(normalizeIdentity(entries)), {
        dateofBirth: dateOfBirth,
        email: emailId,
        addressLine1: address1,
        addressLine2: address2,
        addressLine3: address3,
        addressLine4: address4,
      });
    },
    prepareAndValidate: ({ proposer, travellerDetails: travellers }) => {
      // True only if the proposer stays at home and the name or birth date differs from the sale's
      // current record. Somebody who leaves an earlier identity unchanged isn't stopped again.
      const hasNewIdentity =
        !this.travellingProposerFacts.length &&
        !hasSameIdentity(this.currentSale.value().proposer, proposer);
      // First name, last name and birth date must all be equal. Twins with different first names
      // therefore don't match.
      const matchingTraveller =
        hasNewIdentity && travellers.find((traveller) => hasSameIdentity(traveller, proposer));
      return matchingTraveller
        ? [`If ${matchingTraveller.firstName} buys the policy, ${CHOOSE_SELF_TEXT}`]
        : [];
    },
    // Requests the price again if the proposer's state has changed, because the taxes may differ.
    send: (record) =>
      getStateForTaxes(record) === this.initialStateForTaxes
        ? this.devududService.saveProposer(record)
        : requestPriceAndSaveRecord(this.devududService, { applyPrice }, record),
    // The reply can be empty. In that case the record stays as it is.
    applyReply: (record, savedRecord) => savedRecord && assignKnownFields(record, savedRecord),
    next: () => `${DEVUDUD.root}/wf-quote-summary`,
  };

  constructor() {
    const { proposerForm, travellingProposerFacts, currentSale } = this;
    const entries = getInitialProposerEntries(currentSale.value());
    // The draft has to be restored before the loop below, which puts the record's values back for
    // a proposer who travels.
    proposerForm.setValue(currentSale.restoreAndTrackDraft(entries, proposerForm));
    if (!travellingProposerFacts.length) return;
    for (const field of ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'] as const) {
      proposerForm.controls[field].setValue(entries[field]); // a draft may have the details of a proposer who stays at home
      // A disabled control doesn't count towards the form's validity, so a detail that is missing
      // here can't block the form. The “Change” link leads to the screen where these details are
      // edited.
      proposerForm.controls[field].disable();
    }
  }
}

const CHOOSE_SELF_TEXT = 'choose "Self" as the relationship to the proposer among the travellers';

/**
 * An empty list also tells the rest of the component that the proposer stays at home: the “Change”
 * link, the locked fields and the check for a matching traveller depend on its length.
 */
function createTravellingProposerFacts(travellingProposer?: TravellerDetail): Fact[] {
  if (!travellingProposer) return [];
  const { dateofBirth, firstName, gender, lastName, occupation } = travellingProposer;
  return [
    ['Name', getPersonName({ firstName, lastName })],
    ['Born', joinTexts([dateofBirth, gender?.toLowerCase()])],
    ['Occupation', occupation ?? ''],
  ];
}

/** If the proposer is unknown, fills in the student's sponsor, unless students pay for themselves. */
function getInitialProposerEntries(record: DevududModel): Entries {
  // A proposer who stays at home loses the birth date here if a traveller has the same one and the
  // proposer's gender is unknown. The empty date then also allows a sponsor with the same first
  // name to be used below.
  const proposer = findSelfTraveller(record)
    ? record.proposer
    : { ...record.proposer, dateofBirth: getProposerBirthDateUnlessCopied(record) };
  const { city, firstName, state } = proposer;
  const { sponsors } = getCurrentStudentDetails(record);
  // Without a sponsor, or if the sponsor is “Self”, this takes everything from an empty object, so
  // the proposer's own birth date and mobile number remain. The three fields named here are kept
  // out of `sponsor` because each needs its own treatment below.
  const { contactNumber, dateofBirth, relationshiptoInsured, ...sponsor } =
    (sponsors?.relationshiptoInsured !== 'Self' && sponsors) || {};
  // If a link was sent to “Arvind”, only the proposer's first name is known. A sponsor called Arvind is probably the
  // same person.
  const usesSponsorDetails =
    !firstName || (!proposer.dateofBirth && firstName === sponsor.firstName);
  // The order matters: the sponsor's details replace the proposer's, and then the proposer's city
  // and state are put back as a pair. The birth date comes from the sponsor first, but the mobile
  // number from the proposer first. If the proposer has the city Pune and no name, the form shows
  // the sponsor's name with Pune.
  const knownDetails = usesSponsorDetails
    ? {
        ...proposer,
        ...sponsor,
        ...(city && { city, state }), // the price is for this city
        dateofBirth: dateofBirth ?? proposer.dateofBirth,
        gender: inferGenderFromRelation(relationshiptoInsured ?? ''),
        mobileNumber: proposer.mobileNumber || contactNumber,
      }
    : proposer;
  // Translates the record's names back into those of the form, the reverse of `applyEntries`.
  // Missing contact details, occupation, city and state become '', because the controls hold text.
  return {
    ...normalizeIdentity({ ...knownDetails, dateOfBirth: knownDetails.dateofBirth }),
    mobileNumber: knownDetails.mobileNumber ?? '',
    emailId: knownDetails.email ?? '',
    occupation: knownDetails.occupation ?? '',
    address1: knownDetails.addressLine1,
    address2: knownDetails.addressLine2,
    address3: knownDetails.addressLine3,
    address4: knownDetails.addressLine4,
    city: knownDetails.city ?? '',
    state: knownDetails.state ?? '',
  };
}
