import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { assignTo } from '../../../common/assign-to';
import { textControl } from '../../../common/fields/text-control';
import { filled } from '../../../common/fields/validators';
import { Fact } from '../../../common/look/facts.component';
import { fourLines } from '../../../common/people/address.form';
import { placeForm } from '../../../common/people/city.form';
import { identityOf, namesToSend } from '../../../common/people/identity';
import { genderOf } from '../../../common/people/relations';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { nameOf } from '../../../common/record/who';
import { joined } from '../../../common/summary/facts';
import { saveChange } from '../../../common/summary/save-change';
import { proposerFields, TravelProposerComponent } from '../../shared/proposer-page.component';
import { stateIn } from '../devudud-request';
import { DevududModel, studiesIn, TravellerDetail } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { selfIn, takePrice } from '../devudud.rules';
import { DevududService } from '../devudud.service';
import { birthOfBuyer, isNamedAlike } from '../people';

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
    <app-travel-proposer [record]="record" [form]="form" [step]="step" [known]="known">
      @if (known.length) {
        <a
          head
          matButton
          [routerLink]="record.product.root + '/wf-insured-details'"
          aria-label="Change: Proposer"
        >
          Change
        </a>
      }
    </app-travel-proposer>
  `,
})
export default class WfProposerDetailsComponent {
  private readonly devudud = inject(DevududService);

  protected readonly record = new OpenRecord(DEVUDUD);
  /** A proposer who travels was entered with the travellers. */
  protected readonly known = knownOf(selfIn(this.record.value()));
  protected readonly form = new FormGroup({
    ...proposerFields(),
    gender: textControl(filled('Choose the gender')),
    ...fourLines(),
    ...placeForm().controls,
  });
  private readonly pricedIn = stateIn(this.record.value());
  protected readonly step: Step<DevududModel, DevududModel | void> = {
    waiting: 'Saving the proposal',
    enter: (record, entries: Entries) => {
      const { address1, address2, address3, address4, dateOfBirth, emailId, ...more } = entries;
      assignTo(record.proposer, more, namesToSend(identityOf(entries)), {
        dateofBirth: dateOfBirth,
        email: emailId,
        addressLine1: address1,
        addressLine2: address2,
        addressLine3: address3,
        addressLine4: address4,
      });
    },
    prepare: ({ proposer, travellerDetails: travellers }) => {
      const isAsked = !this.known.length && !isNamedAlike(this.record.value().proposer, proposer);
      const self = isAsked && travellers.find((one) => isNamedAlike(one, proposer));
      return self ? [`If ${self.firstName} buys the policy, ${CHOOSE_SELF}`] : [];
    },
    // The taxes may be others there.
    send: (record) =>
      stateIn(record) === this.pricedIn
        ? this.devudud.saveProposer(record)
        : saveChange(this.devudud, { takePrice }, record),
    accept: (record, saved) => saved && assignTo(record, saved),
    next: () => `${DEVUDUD.root}/wf-quote-summary`,
  };

  constructor() {
    const { form, known, record } = this;
    const entries = entriesOf(record.value());
    form.setValue(record.draft(entries, form));
    if (!known.length) return;
    for (const field of ['firstName', 'lastName', 'dateOfBirth', 'gender', 'occupation'] as const) {
      form.controls[field].setValue(entries[field]); // it may have been typed for somebody who stays at home
      form.controls[field].disable();
    }
  }
}

const CHOOSE_SELF = 'choose "Self" as the relationship to the proposer among the travellers';

function knownOf(self?: TravellerDetail): Fact[] {
  if (!self) return [];
  const { dateofBirth, firstName, gender, lastName, occupation } = self;
  return [
    ['Name', nameOf({ firstName, lastName })],
    ['Born', joined([dateofBirth, gender?.toLowerCase()])],
    ['Occupation', occupation ?? ''],
  ];
}

/** Who sponsors a student mostly buys the policy too. Of students who do so, all is known already. */
function entriesOf(record: DevududModel): Entries {
  const proposer = selfIn(record)
    ? record.proposer
    : { ...record.proposer, dateofBirth: birthOfBuyer(record) };
  const { city, firstName, state } = proposer;
  const { sponsors } = studiesIn(record);
  const { contactNumber, dateofBirth, relationshiptoInsured, ...sponsor } =
    (sponsors?.relationshiptoInsured !== 'Self' && sponsors) || {};
  // The price may have been sent to “Arvind”.
  const isSponsor = !firstName || (!proposer.dateofBirth && firstName === sponsor.firstName);
  const known = isSponsor
    ? {
        ...proposer,
        ...sponsor,
        ...(city && { city, state }), // the price is for there
        dateofBirth: dateofBirth ?? proposer.dateofBirth,
        gender: genderOf(relationshiptoInsured ?? ''),
        mobileNumber: proposer.mobileNumber || contactNumber,
      }
    : proposer;
  return {
    ...identityOf({ ...known, dateOfBirth: known.dateofBirth }),
    mobileNumber: known.mobileNumber ?? '',
    emailId: known.email ?? '',
    occupation: known.occupation ?? '',
    address1: known.addressLine1,
    address2: known.addressLine2,
    address3: known.addressLine3,
    address4: known.addressLine4,
    city: known.city ?? '',
    state: known.state ?? '',
  };
}
