import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AbstractControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { assignTo } from '../../../common/assign-to';
import { maskNumber } from '../../../common/fields/masks';
import { formatRupeesShort } from '../../../common/fields/money';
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
import { incomeProblem, sumDependsOnIncome } from '../sums';
import { TravoraPrice } from '../travora-replies';
import { TravoraModel, TravoraProposer } from '../travora.model';
import { TRAVORA } from '../travora.product';
import { applyPrice } from '../travora.rules';
import { TravoraService } from '../travora.service';

type Entries = Record<Exclude<keyof TravoraProposer, 'gender' | 'panNumber'>, string>;

@Component({
  selector: 'app-proposer-details',
  imports: [MatButton, RouterLink, TextComponent, TravelProposerComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-proposer [record]="record" [form]="form" [step]="proposerStep">
      <ui-text
        who
        format="amount"
        label="Yearly income in ₹ (optional)"
        [hint]="incomeHint"
        [control]="form.controls.annualIncome"
      />
      @if (sumDependsOnIncome && canChangeSum) {
        <a who matButton [routerLink]="sumScreenAddress">Change the accident cover</a>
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

  protected readonly record = new OpenRecord(TRAVORA);
  private readonly accidentSum = this.record.value().product.personalAccidentSI ?? 0;
  protected readonly sumScreenAddress = `${TRAVORA.root}/travel-premium`;
  protected readonly canChangeSum = inject(SellerService).canOpen(this.sumScreenAddress);
  protected readonly sumDependsOnIncome = sumDependsOnIncome(this.accidentSum);
  protected readonly incomeHint = this.sumDependsOnIncome
    ? `The accident cover of ${formatRupeesShort(this.accidentSum)} depends on this income` +
      (this.canChangeSum ? '' : '. Your agent can change the cover')
    : '';

  protected readonly form = new FormGroup({
    ...proposerFields(),
    ...twoAddressLines(),
    ...cityForm().controls,
    annualIncome: textControl(({ value }: AbstractControl<string>) => {
      const problem = incomeProblem(this.accidentSum, Number(value));
      return problem ? { income: problem } : null;
    }),
    aadharNumber: identityNumberFields().aadharNumber,
  });

  protected readonly proposerStep: Step<TravoraModel, TravoraPrice> = {
    busyText: 'Saving the proposal',
    applyEntries: (record, { aadharNumber, annualIncome, ...entries }: Entries) =>
      assignTo(record.proposerDetails, entries, namesToSend(identityOf(entries)), {
        annualIncome: annualIncome ? Number(annualIncome) : undefined,
        aadharNumber: aadhaarToSend(aadharNumber, record.proposerDetails.aadharNumber),
      }),
    send: (record) => this.travoraService.saveProposer(record),
    applyReply: applyPrice,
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
