/*
 * Starts a sale, or leads the user to a saved quote. The shared start form first calls
 * prepareAndValidate on the record, then may send an agent lookup, and applies the reply to the
 * record. What it asks and sends depends on the seller's flags, which are read when the component
 * is created.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { map, Observable } from 'rxjs';
import { LookupClient, ZozezaAgent } from '../../common/backend/lookup-client';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { emitNoReplyAfterTimeout } from '../../common/backend/short-timeout';
import { PolicyTermsComponent } from '../../common/files/policy-terms.component';
import { BenefitsButtonComponent } from '../../common/page/benefits-button.component';
import { getBankDetail } from '../../common/quote/bank-details';
import { openSaleForFirstForm } from '../../common/record/open-first-form';
import { SellerService } from '../../common/session/seller.service';
import { HomeStartComponent, HomeStartSettings } from '../shared/home-start.component';
import { applyBankDetails, copyLoanAnswerToBuilding } from './bank.rules';
import { HomePolicyDetails } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';
import { isSoldByRuvivoOrZozeza, setSellerTypeFields } from './seller.rules';

@Component({
  selector: 'app-hemavara',
  imports: [
    BenefitsButtonComponent,
    HomeStartComponent,
    MatButton,
    PolicyTermsComponent,
    RouterLink,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-home-start [currentSale]="currentSale" [formSettings]="formSettings">
      <div class="stack">
        <a matButton routerLink="retrieveQuote">Find a quote</a>
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
      </div>
    </app-home-start>
  `,
})
export default class HemavaraComponent {
  private readonly lookupClient = inject(LookupClient);
  private readonly sellerService = inject(SellerService);
  /**
   * Field initialisers run from top to bottom, so this must stay below sellerService and above
   * formSettings, which reads it.
   */
  private readonly isZozezaSeller = this.sellerService.getSellerFlags().enableZOZEZAProducts;

  protected readonly currentSale = openSaleForFirstForm(HEMAVARA);
  protected readonly formSettings: HomeStartSettings<HomePolicyDetails, ZozezaAgent | undefined> = {
    needsContactDetails: !this.sellerService.getSellerFlags().isothervisible,
    asksForAgentCode: this.isZozezaSeller,
    acceptsStaffEmail: this.isZozezaSeller,
    busyText: 'Checking the agent code',
    prepareAndValidate: (record) => {
      // The seller fields are written first, so that the check below judges the record with its
      // current seller. The empty list returned at the end means that no errors were found.
      setSellerTypeFields(record, record.auth?.agentId, this.isZozezaSeller);
      // Copies the answer about a loan to the building section, in case the user has only just added the building.
      if (isSoldByRuvivoOrZozeza(record)) copyLoanAnswerToBuilding(record);
      return [];
    },
    // Returning undefined means there is nothing to look up for other sellers.
    send: ({ zozezaAgent = '' }) =>
      this.isZozezaSeller ? this.findZozezaAgentIfAvailable(zozezaAgent) : undefined,
    // The agent is undefined when the lookup gave no clear reply. If the record already holds the
    // same code, its branch and name are kept. With a different code, the new code is stored and
    // the branch and name are blanked, because otherwise the previous agent's details would stand
    // beside the new code.
    applyReply: (record, agent) => {
      if (!this.isZozezaSeller) return;
      const { bankinfo, zozezaAgent = '' } = record;
      if (!agent && getBankDetail(bankinfo, 'Agent Code') === zozezaAgent) return; // the record already has this agent's details
      applyBankDetails(record, {
        'Agent Code': zozezaAgent,
        'zozeza Branch Code': agent?.zozezaBranchCode ?? '',
        'Agent Name': agent?.agentCodeName ?? '',
      });
    },
  };

  /** Looks up an agent of the partner bank Zozeza. A refused code stops the seller, but a missing reply doesn't. */
  private findZozezaAgentIfAvailable(code: string): Observable<Outcome<ZozezaAgent | undefined>> {
    // The timeout must come before the map, so that the outcome it emits also passes through the
    // check for unclear outcomes. A clear refusal goes through unchanged and still reaches the
    // form as a refusal.
    return this.lookupClient.getZozezaAgentDetails(code).pipe(
      emitNoReplyAfterTimeout(),
      map((agentOutcome) =>
        isUnclearOutcome(agentOutcome) ? acceptedOutcome(undefined) : agentOutcome,
      ),
    );
  }
}
