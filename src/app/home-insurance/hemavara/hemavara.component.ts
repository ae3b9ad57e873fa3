import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { map, Observable } from 'rxjs';
import { briefly } from '../../common/backend/briefly';
import { LookupClient, ZozezaAgent } from '../../common/backend/lookup-client';
import { accepted, isUnanswered, Outcome } from '../../common/backend/outcome';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { CoveredComponent } from '../../common/page/covered.component';
import { bankRow } from '../../common/quote/bank-rows';
import { openFirst } from '../../common/record/open-first';
import { SellerService } from '../../common/session/seller.service';
import { HomeStartComponent, HomeStartSettings } from '../shared/home-start.component';
import { enterRows, noteLoan } from './bank.rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';
import { sellsForLender, stampSeller } from './seller.rules';

@Component({
  selector: 'app-hemavara',
  imports: [CoveredComponent, HomeStartComponent, MatButton, PolicyTermsComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-start [record]="record" [settings]="settings">
      <div class="stack">
        <a matButton routerLink="retrieveQuote">Find a quote</a>
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </div>
    </app-home-start>
  `,
})
export default class HemavaraComponent {
  private readonly lookups = inject(LookupClient);
  private readonly seller = inject(SellerService);
  private readonly isZozeza = this.seller.flags().enableZOZEZAProducts;

  protected readonly record = openFirst(HEMAVARA);
  protected readonly settings: HomeStartSettings<HomePolicyDetails, ZozezaAgent | undefined> = {
    needsContact: !this.seller.flags().isothervisible,
    asksForAgent: this.isZozeza,
    takesStaff: this.isZozeza,
    waiting: 'Checking the agent code',
    prepare: (record) => {
      stampSeller(record, record.auth?.agentId, this.isZozeza);
      // A lender's staff tell of the loan even while only the contents are insured.
      if (sellsForLender(record)) noteLoan(record);
      return [];
    },
    send: ({ zozezaAgent = '' }) => (this.isZozeza ? this.findAgent(zozezaAgent) : undefined),
    accept: (record, agent) => {
      if (!this.isZozeza) return;
      const { bankinfo, zozezaAgent = '' } = record;
      if (!agent && bankRow(bankinfo, 'Agent Code') === zozezaAgent) return; // all is known
      enterRows(record, {
        'Agent Code': zozezaAgent,
        'zozeza Branch Code': agent?.zozezaBranchCode ?? '',
        'Agent Name': agent?.agentCodeName ?? '',
      });
    },
  };

  /** No sale waits for it. Only a refusal holds one. */
  private findAgent(code: string): Observable<Outcome<ZozezaAgent | undefined>> {
    return this.lookups.getZozezaAgentDetails(code).pipe(
      briefly(),
      map((found) => (isUnanswered(found) ? accepted(undefined) : found)),
    );
  }
}
