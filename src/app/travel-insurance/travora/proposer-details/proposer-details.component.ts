import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { assignTo } from '../../../common/assign-to';
import { maskNumber } from '../../../common/fields/masks';
import { rupeesInWords } from '../../../common/fields/money';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { twoAddressLines } from '../../../common/people/address.form';
import { cityForm } from '../../../common/people/city.form';
import { aadhaarToSend, identityOf, namesToSend } from '../../../common/people/identity';
import { identityNumberFields } from '../../../common/proposal/identity-numbers.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { SellerService } from '../../../common/session/seller.service';
import { proposerFields, TravelProposerComponent } from '../../shared/proposer-page.component';
import { dependsOnIncome, incomeProblem } from '../sums';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel, TravoraProposer } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { takePrice } from '../travora.rules';
import { TravoraService } from '../travora.service';

type Entries = Record<Exclude<keyof TravoraProposer, 'gender' | 'panNumber'>, string>;

@Component({
  selector: 'app-proposer-details',
  imports: [MatButton, RouterLink, TextComponent, TravelProposerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-proposer [record]="record" [form]="form" [step]="step">
      <ui-text
        who
        only="amount"
        label="Yearly income in ₹ (optional)"
        [hint]="hint"
        [control]="form.controls.annualIncome"
      />
      @if (dependsOnIncome && mayChangeSum) {
        <a who matButton [routerLink]="sumScreen">Change the accident cover</a>
      }
      <ui-text
        who
        label="Aadhaar number (optional)"
        only="digits"
        [max]="12"
        [control]="form.controls.aadharNumber"
      />
    </app-travel-proposer>
  `,
})
export default class ProposerDetailsComponent {
  private readonly travora = inject(TravoraService);

  protected readonly record = new OpenRecord(TRAVORA);
  private readonly sum = this.record.value().product.personalAccidentSI ?? 0;
  protected readonly sumScreen = `${TRAVORA.root}/travel-premium`;
  protected readonly mayChangeSum = inject(SellerService).mayOpen(this.sumScreen);
  protected readonly dependsOnIncome = dependsOnIncome(this.sum);
  protected readonly hint = this.dependsOnIncome
    ? `The accident cover of ${rupeesInWords(this.sum)} depends on this income` +
      (this.mayChangeSum ? '' : '. Your agent can change the cover')
    : '';

  protected readonly form = new FormGroup({
    ...proposerFields(),
    ...twoAddressLines(),
    ...cityForm().controls,
    annualIncome: textControl(({ value }: AbstractControl<string>) => {
      const problem = incomeProblem(this.sum, Number(value));
      return problem ? { income: problem } : null;
    }),
    aadharNumber: identityNumberFields().aadharNumber,
  });

  protected readonly step: Step<TravoraModel, TravoraPrice> = {
    waiting: 'Saving the proposal',
    enter: (record, { aadharNumber, annualIncome, ...entries }: Entries) =>
      assignTo(record.proposerDetails, entries, namesToSend(identityOf(entries)), {
        annualIncome: annualIncome ? Number(annualIncome) : undefined,
        aadharNumber: aadhaarToSend(aadharNumber, record.proposerDetails.aadharNumber),
      }),
    send: (record) => this.travora.saveProposer(record),
    accept: takePrice,
    next: () => `${TRAVORA.root}/quote-summary`,
  };

  constructor() {
    this.form.setValue(this.record.withDraft(proposerEntries(this.record.value()), this.form));
  }
}

function proposerEntries({ proposerDetails: proposer }: TravoraModel): Entries {
  const { firstName, lastName, dateOfBirth } = identityOf(proposer);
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
