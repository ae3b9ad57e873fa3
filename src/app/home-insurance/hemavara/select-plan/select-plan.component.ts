import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { tap } from 'rxjs';
import { assignTo } from '../../../common/assign-to';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { OpenRecord } from '../../../common/record/open-record';
import { accidentCovers } from '../../shared/accident-covers';
import {
  BankDetailsComponent,
  bankForm,
  neededOfLoan,
  neededOfRows,
} from '../../shared/bank-details.component';
import { ESCALATION_COVER, linkProblems } from '../../shared/covers';
import { termInYears } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { takePrice } from '../../shared/home-replies';
import { bankEntries, bankQuestions, enterBank } from '../bank.rules';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { premiumProblem, pricingProblems } from '../quote.rules';

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan [pricing]="pricing" [covers]="covers">
      @if (bank) {
        <app-bank-details [questions]="questions!" [form]="bank" />
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly hemavara = inject(HemavaraService);

  protected readonly record = new OpenRecord(HEMAVARA);
  private readonly productBefore = this.record.value().homeProduct;
  protected readonly covers = [
    ...accidentCovers(this.productBefore, { withBuilding: !!this.productBefore.homeShield }), // chosen here, it belongs to it
    ESCALATION_COVER,
  ];
  private readonly termBefore = termInYears(this.record.value());
  protected readonly questions = bankQuestions(this.record.value());
  protected readonly bank = this.questions && bankForm(this.questions);
  private readonly needed = this.bank && neededOfLoan(this.bank, this.questions!);
  private readonly isRepriced = signal(false);
  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the price',
      enter: enterBank,
      prepare: pricingProblems,
      send: (record) => this.hemavara.calculatePremium(record),
      accept: takePrice,
    },
    lookUpPrice: (record) =>
      this.hemavara.calculatePremium(record).pipe(tap(({ ok }) => ok && this.isRepriced.set(true))),
    saleProblem: (record) => premiumProblem(record, this.isRepriced()),
    form: this.bank,
    sharing: {
      enterRecipient: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignTo(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'HMV', methods: ['message', 'email', 'download'] },
      link: {
        backEnd: this.hemavara,
        requiredFields: this.needed,
        prepare: (record) => (termInYears(record) === this.termBefore ? [] : linkProblems(record)),
        lookUpPrice: (record) =>
          this.hemavara.calculatePremium({ ...record, sendLinkToCustomer: 'Yes' }),
        proposalDetails: ({ isOfflinePaymentDone, referalStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: referalStatus,
        }),
      },
    },
    requiredToContinue: this.bank && [...this.needed!, ...neededOfRows(this.bank, this.questions!)],
    next: `${HEMAVARA.root}/buildingDetails`,
  });

  constructor() {
    const { bank, record } = this;
    bank?.setValue(record.withDraft(bankEntries(record.value()), bank));
  }
}
