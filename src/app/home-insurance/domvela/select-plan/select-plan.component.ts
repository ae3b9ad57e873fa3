import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignTo } from '../../../common/assign-to';
import { textControl } from '../../../common/fields/text-control';
import { SectionComponent } from '../../../common/look/section.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { neededOfManager } from '../../../common/quote/manager-name.form';
import { Needed } from '../../../common/quote/needed';
import { PriceDesk } from '../../../common/quote/price-desk';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { accidentCovers } from '../../shared/accident';
import { BankDetailsComponent, bankForm, neededOfLoan } from '../../shared/bank-details.component';
import { ESCALATION, linkProblems } from '../../shared/covers';
import { termOf } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { takePrice } from '../../shared/home-replies';
import { bankEntries, bankQuestions, enterBank } from '../bank.rules';
import { TERRORISM } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { premiumProblem, priceProblems } from '../quote.rules';

type Entries = ReturnType<SelectPlanComponent['form']['getRawValue']>;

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
      @if (asksBank) {
        <app-bank-details [questions]="questions" [form]="form.controls.bank" />
      }
      @if (isOfRozuvu) {
        <ui-section heading="Relationship manager">
          <ui-manager-name [form]="form.controls.manager" />
        </ui-section>
      }
    </app-home-plan>
  `,
})
export default class SelectPlanComponent {
  private readonly domvela = inject(DomvelaService);
  private readonly seller = inject(SellerService);

  protected readonly record = new OpenRecord(DOMVELA);
  /** Whoever is insured with the contents has told there when they were born. */
  protected readonly covers = [
    ...accidentCovers(this.record.value().homeProduct, { withBuilding: true }),
    ESCALATION,
    TERRORISM,
  ];
  private readonly termBefore = termOf(this.record.value());
  protected readonly questions = bankQuestions(this.seller, this.record.value());
  protected readonly asksBank = !!this.questions.loan || !!this.questions.rows.length;
  /** That bank has no codes for its managers. */
  protected readonly isOfRozuvu = this.seller.flags().enablerozuvuPolicy;
  protected readonly form = new FormGroup({
    bank: bankForm(this.questions),
    // Only whoever goes on is held by a full stop: a link goes out with one.
    manager: new FormGroup({ name: textControl(), place: textControl() }),
  });
  private readonly loan = neededOfLoan(this.form.controls.bank, this.questions);

  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the price',
      enter: (record: Domvela, { bank, manager: { name, place } }: Entries) => {
        enterBank(this.questions, record, bank);
        if (this.isOfRozuvu) assignTo(record, { rmName: name, rmLocation: place });
      },
      prepare: (record) => priceProblems(record, this.seller),
      send: (record) => this.domvela.calculatePremium(record),
      accept: takePrice,
    },
    problem: premiumProblem,
    form: this.form,
    toGoOn: [...this.loan, ...this.neededOfManager()],
    sharing: {
      address: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignTo(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'DM', ways: ['email', 'download'] },
      link: {
        backEnd: this.domvela,
        needed: this.loan,
        prepare: (record) => (termOf(record) === this.termBefore ? [] : linkProblems(record)),
        price: (record) => this.domvela.priceForLink({ ...record, sendLinkToCustomer: 'Yes' }),
        proposal: ({ referalStatus }) => ({ referralStatus: referalStatus }),
      },
    },
    next: `${DOMVELA.root}/buildingDetails`,
  });

  private neededOfManager(): readonly Needed[] {
    const { manager } = this.form.controls;
    if (!this.isOfRozuvu) return [];
    const hasFullStop = (text: string) => text.includes('.');
    const fields = Object.values(manager.controls);
    return [
      ...neededOfManager(manager),
      ...fields.map((field): Needed => [field, 'Remove the full stop', hasFullStop]),
    ];
  }

  constructor() {
    const { form, questions, record } = this;
    const { rmName: name = '', rmLocation: place = '' } = record.value();
    const entries = { bank: bankEntries(questions, record.value()), manager: { name, place } };
    form.setValue(record.draft(entries, form));
  }
}
