import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SectionComponent } from '../../../common/look/section.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { managerNameForm, neededOfManager } from '../../../common/quote/manager-name.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BankDetailsComponent, bankForm } from '../../shared/bank-details.component';
import { BankEntries } from '../../shared/bank-questions';
import { ESCALATION, linkProblems } from '../../shared/covers';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { takePrice } from '../../shared/home-replies';
import { bankEntries, bankQuestions, enterBank } from '../bank.rules';
import { TERRORISM } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { premiumProblem, priceProblems } from '../quote.rules';

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent, ManagerNameComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan
      [desk]="desk"
      [covers]="covers"
      [plan]="record.value().homeProduct.homeContent?.homeContentPlanType ?? ''"
    >
      @if (bank) {
        <app-bank-details
          [record]="record"
          [questions]="questions!"
          [form]="bank"
          [entries]="entries!"
        />
      } @else if (manager) {
        <ui-section heading="Relationship manager">
          <ui-manager-name [form]="manager" />
        </ui-section>
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly domvela = inject(DomvelaService);
  private readonly seller = inject(SellerService);

  protected readonly covers = [ESCALATION, TERRORISM];
  protected readonly record = new OpenRecord(DOMVELA);
  protected readonly questions = bankQuestions(this.seller, this.record.value());
  protected readonly bank = this.questions && bankForm(this.questions);
  protected readonly entries = this.questions && bankEntries(this.questions, this.record.value());
  /** The bank Rozuvu has no codes for its managers. */
  protected readonly manager = this.seller.flags().enablerozuvuPolicy
    ? managerNameForm()
    : undefined;

  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: (record: Domvela, typed: unknown) => {
        if (this.questions) enterBank(this.questions, record, typed as BankEntries);
        else if (this.manager) {
          const { name, place } = this.manager.getRawValue();
          Object.assign(record, { rmName: name, rmLocation: place });
        }
      },
      prepare: (record) => priceProblems(record, this.seller),
      send: (record) => this.domvela.calculatePremium(record),
      accept: takePrice,
    },
    problem: premiumProblem,
    form: this.bank ?? this.manager,
    toGoOn: this.manager && neededOfManager(this.manager),
    sharing: {
      address: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        Object.assign(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'DM', ways: ['email', 'download'] },
      link: {
        backEnd: this.domvela,
        prepare: linkProblems,
        price: (record) => this.domvela.priceForLink({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ referalStatus }) => ({ referralStatus: referalStatus }),
      },
    },
    next: `${DOMVELA.root}/buildingDetails`,
  });

  constructor() {
    const { rmName: name = '', rmLocation: place = '' } = this.record.value();
    this.manager?.setValue(this.record.draft({ name, place }, this.manager));
  }
}
