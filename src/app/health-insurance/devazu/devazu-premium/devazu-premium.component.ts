import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PremiumScreenComponent } from '../../../common/quote/premium-screen.component';
import { PremiumSettings } from '../../../common/quote/premium-settings';
import { OpenRecord } from '../../../common/record/open-record';
import { Step } from '../../../common/record/step';
import { SellerService } from '../../../common/session/seller.service';
import { HealthPremium } from '../../shared/health-replies';
import { COVERS } from '../covers';
import { DEVAZU, DevazuPolicyModel, PLANS, SUMS_INSURED } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { DevazuService } from '../devazu.service';
import { choice } from './choice';
import {
  buysOneYear,
  choosePlan,
  enter,
  entriesOf,
  linkRequest,
  needsManager,
  perDay,
  prepareForPrice,
  settleOnEntry,
} from './premium.rules';
import { TopUpComponent } from './top-up.component';

@Component({
  selector: 'app-devazu-premium',
  imports: [PremiumScreenComponent, TopUpComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-screen #screen [record]="record" [settings]="settings">
      <app-top-up [record]="record" (outdated)="screen.priceAnew()" />
    </ui-premium-screen>
  `,
})
export class DevazuPremiumComponent {
  private readonly devazu = inject(DevazuService);
  private readonly seller = inject(SellerService);
  private readonly price: Step<DevazuPolicyModel, HealthPremium> = {
    waiting: 'Getting the prices',
    prepare: prepareForPrice,
    send: (record) => this.devazu.calculatePremium(record),
    accept: takePremium,
  };

  protected readonly record = new OpenRecord(DEVAZU);
  protected readonly settings: PremiumSettings<DevazuPolicyModel, HealthPremium> = {
    settle: (record) => settleOnEntry(record, this.seller.isPartner()),
    price: this.price,
    prices: ({ premiumQuoteDetails: quotes }) =>
      quotes.length === 3 ? quotes.map((quote) => quote.finalPremium) : [],
    perDay,

    plan: { ...choice('planType', PLANS), choose: choosePlan },
    sum: choice('sumInsured', SUMS_INSURED),
    term: choice('periodOfInsurance', ['1', '2', '3']),
    isTermOffered: (record, years) => years === '1' || !buysOneYear(record),
    covers: COVERS,
    payments: choice('installmentTerm', ['1', '2', '4', '12']),

    needsManager,
    entries: entriesOf,
    enter,
    sharing: {
      productName: 'devazu',
      price: this.price,
      address: ({ proposerDetailsData: proposer }, { name, mobile, email }) =>
        Object.assign(proposer, { firstName: name, mobileNumber: mobile, emailId: email }),
      sendLink: (record) => this.devazu.saveGProposerDetails(linkRequest(record)),
    },
    next: `${DEVAZU.root}/insurer-details`,
  };
}
