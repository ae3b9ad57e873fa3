import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { tap } from 'rxjs';
import { assignTo } from '../../../common/assign-to';
import { PriceDesk } from '../../../common/quote/price-desk';
import { OpenRecord } from '../../../common/record/open-record';
import { accidentCovers } from '../../shared/accident';
import {
  BankDetailsComponent,
  bankForm,
  neededOfLoan,
  neededOfRows,
} from '../../shared/bank-details.component';
import { ESCALATION, linkProblems } from '../../shared/covers';
import { termOf } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { takePrice } from '../../shared/home-replies';
import { bankEntries, bankQuestions, enterBank } from '../bank.rules';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { premiumProblem, priceProblems } from '../quote.rules';

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan [desk]="desk" [covers]="covers">
      @if (bank) {
        <app-bank-details [questions]="questions!" [form]="bank" />
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly hemavara = inject(HemavaraService);

  protected readonly record = new OpenRecord(HEMAVARA);
  private readonly before = this.record.value().homeProduct;
  protected readonly covers = [
    ...accidentCovers(this.before, { withBuilding: !!this.before.homeShield }), // chosen here, it belongs to it
    ESCALATION,
  ];
  private readonly termBefore = termOf(this.record.value());
  protected readonly questions = bankQuestions(this.record.value());
  protected readonly bank = this.questions && bankForm(this.questions);
  private readonly needed = this.bank && neededOfLoan(this.bank, this.questions!);
  private readonly hasNewPrice = signal(false);
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: enterBank,
      prepare: priceProblems,
      send: (record) => this.hemavara.calculatePremium(record),
      accept: takePrice,
    },
    lookUp: (record) =>
      this.hemavara
        .calculatePremium(record)
        .pipe(tap(({ ok }) => ok && this.hasNewPrice.set(true))),
    problem: (record) => premiumProblem(record, this.hasNewPrice()),
    form: this.bank,
    sharing: {
      address: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignTo(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'HMV', ways: ['message', 'email', 'download'] },
      link: {
        backEnd: this.hemavara,
        needed: this.needed,
        prepare: (record) => (termOf(record) === this.termBefore ? [] : linkProblems(record)),
        price: (record) => this.hemavara.calculatePremium({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ isOfflinePaymentDone, referalStatus }) => ({
          isOfflinePaymentDone,
          referralStatus: referalStatus,
        }),
      },
    },
    toGoOn: this.bank && [...this.needed!, ...neededOfRows(this.bank, this.questions!)],
    next: `${HEMAVARA.root}/buildingDetails`,
  });

  constructor() {
    const { bank, record } = this;
    bank?.setValue(record.draft(bankEntries(record.value()), bank));
  }
}
