import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignTo } from '../../../common/assign-to';
import { textControl } from '../../../common/fields/text-control';
import { SectionComponent } from '../../../common/look/section.component';
import { ManagerNameComponent } from '../../../common/quote/manager-name.component';
import { requiredManagerFields } from '../../../common/quote/manager-name.form';
import { RequiredField } from '../../../common/quote/required-fields';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { accidentCovers } from '../../shared/accident-covers';
import { BankDetailsComponent, bankForm, neededOfLoan } from '../../shared/bank-details.component';
import { ESCALATION_COVER, linkProblems } from '../../shared/covers';
import { termInYears } from '../../shared/home.model';
import { HomePlanComponent } from '../../shared/home-plan.component';
import { takePrice } from '../../shared/home-replies';
import { bankEntries, bankQuestions, enterBank } from '../bank.rules';
import { TERRORISM_COVER } from '../covers';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { premiumProblem, pricingProblems } from '../quote.rules';

type Entries = ReturnType<SelectPlanComponent['form']['getRawValue']>;

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent, ManagerNameComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan
      [pricing]="pricing"
      [covers]="covers"
      [plan]="record.value().homeProduct.homeContent?.homeContentPlanType ?? ''"
    >
      @if (hasBankQuestions) {
        <app-bank-details [questions]="questions" [form]="form.controls.bank" />
      }
      @if (isSoldByRozuvu) {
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
    ESCALATION_COVER,
    TERRORISM_COVER,
  ];
  private readonly termBefore = termInYears(this.record.value());
  protected readonly questions = bankQuestions(this.seller, this.record.value());
  protected readonly hasBankQuestions = !!this.questions.loanLabel || !!this.questions.rows.length;
  /** That bank has no codes for its managers. */
  protected readonly isSoldByRozuvu = this.seller.flags().enablerozuvuPolicy;
  protected readonly form = new FormGroup({
    bank: bankForm(this.questions),
    // Only whoever goes on is held by a full stop: a link goes out with one.
    manager: new FormGroup({ name: textControl(), place: textControl() }),
  });
  private readonly loan = neededOfLoan(this.form.controls.bank, this.questions);

  protected readonly pricing = new QuotePricing(this.record, {
    priceStep: {
      waiting: 'Getting the price',
      enter: (record: Domvela, { bank, manager: { name, place } }: Entries) => {
        enterBank(this.questions, record, bank);
        if (this.isSoldByRozuvu) assignTo(record, { rmName: name, rmLocation: place });
      },
      prepare: (record) => pricingProblems(record, this.seller),
      send: (record) => this.domvela.calculatePremium(record),
      accept: takePrice,
    },
    saleProblem: premiumProblem,
    form: this.form,
    requiredToContinue: [...this.loan, ...this.neededOfManager()],
    sharing: {
      enterRecipient: ({ proposer }, { mobile: mobileNumber, email, ...names }) =>
        assignTo(proposer, { mobileNumber, email }, !proposer.addressLine1 && names),
      document: { productName: 'DM', methods: ['email', 'download'] },
      link: {
        backEnd: this.domvela,
        requiredFields: this.loan,
        prepare: (record) => (termInYears(record) === this.termBefore ? [] : linkProblems(record)),
        lookUpPrice: (record) =>
          this.domvela.priceForLink({ ...record, sendLinkToCustomer: 'Yes' }),
        proposalDetails: ({ referalStatus }) => ({ referralStatus: referalStatus }),
      },
    },
    next: `${DOMVELA.root}/buildingDetails`,
  });

  private neededOfManager(): readonly RequiredField[] {
    const { manager } = this.form.controls;
    if (!this.isSoldByRozuvu) return [];
    const hasFullStop = (text: string) => text.includes('.');
    const fields = Object.values(manager.controls);
    return [
      ...requiredManagerFields(manager),
      ...fields.map((field): RequiredField => [field, 'Remove the full stop', hasFullStop]),
    ];
  }

  constructor() {
    const { form, questions, record } = this;
    const { rmName: name = '', rmLocation: place = '' } = record.value();
    const entries = { bank: bankEntries(questions, record.value()), manager: { name, place } };
    form.setValue(record.withDraft(entries, form));
  }
}
