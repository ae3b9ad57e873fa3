import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { HealthPremium } from '../../shared/health-replies';
import { prepareForPrice } from '../devazu-premium/premium.rules';
import { DEVAZU, DevazuPolicyModel, PLANS, SUMS_INSURED } from '../devazu.model';
import { takePremium } from '../devazu.rules';
import { DevazuService } from '../devazu.service';
import { enter, entriesOf, RELATIONS, stampSeller } from './first-price.rules';

@Component({
  selector: 'app-devazu-premium-form',
  imports: [PremiumFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-premium-form [record]="record" [settings]="settings" />`,
})
export default class DevazuPremiumFormComponent {
  private readonly devazu = inject(DevazuService);
  private readonly auth = inject(SellerService).auth() ?? {};

  protected readonly record = new OpenRecord(
    DEVAZU,
    inject(ActivatedRoute).snapshot.queryParamMap.get('status') === 'new',
  );
  protected readonly settings: PremiumFormSettings<DevazuPolicyModel, HealthPremium> = {
    relations: RELATIONS,
    maxChildren: 4,
    plans: PLANS,
    sumsInsured: SUMS_INSURED,
    entries: entriesOf,
    waiting: 'Getting the prices',
    enter,
    prepare: (record) => {
      stampSeller(record, this.auth.agentId, !this.record.wasStored);
      record.authenticationData = this.auth;
      return prepareForPrice(record);
    },
    send: (record) => this.devazu.calculatePremium(record),
    accept: takePremium,
    next: () => `${DEVAZU.root}/devazu-premium`,
  };
}
