import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { SellerService } from '../../../common/session/seller.service';
import { HomePlanComponent, HomePlanSettings } from '../../shared/home-plan.component';
import { HomePremium, takeHomePremium } from '../../shared/home-replies';
import { BankEntries, enterBank } from '../bank.rules';
import { HEMAVARA, HomePolicyDetails } from '../hemavara.model';
import { HemavaraService } from '../hemavara.service';
import {
  ESCALATION,
  linkProblems,
  linkRequest,
  premiumProblem,
  preparePlan,
  sellsForLender,
} from '../quote.rules';
import { BankDetailsComponent, bankForm } from './bank-details.component';

@Component({
  selector: 'app-select-plan',
  imports: [BankDetailsComponent, HomePlanComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-plan [record]="record" [settings]="settings" [form]="bank">
      @if (bank) {
        <app-bank-details [record]="record" [form]="bank" />
      }
    </app-home-plan>
  `,
})
export class SelectPlanComponent {
  private readonly hemavara = inject(HemavaraService);
  private readonly auth = inject(SellerService).auth();
  private readonly price: Step<HomePolicyDetails, HomePremium> = {
    waiting: 'Getting the price',
    prepare: (record) => preparePlan(record, this.auth),
    send: (record) => this.hemavara.calculatePremium(record),
    accept: takeHomePremium,
  };

  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly bank = sellsForLender(this.record.value()) ? bankForm() : undefined;
  protected readonly settings: HomePlanSettings<HomePolicyDetails> = {
    price: this.price,
    covers: [ESCALATION],
    premiumProblem,
    enter: (record, entries) => enterBank(record, entries as BankEntries),
    sharing: {
      productName: 'HMV',
      price: this.price,
      address: ({ proposer }, { name, mobile, email }) =>
        Object.assign(proposer, { firstName: name, mobileNumber: mobile, email }),
      prepareLink: linkProblems,
      sendLink: (record) => this.hemavara.saveGProposerDetails(linkRequest(record)),
    },
  };
}
