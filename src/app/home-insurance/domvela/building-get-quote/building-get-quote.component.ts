/*
 * Adapts the shared building form to Domvela. The form calls the functions in `formSettings` to
 * get limits, check the entries, store the loan answer and request a quote. The loan functions
 * reuse the bank rules with a reduced set of questions.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { applyBankEntries, getBankEntries } from '../bank.rules';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import {
  getBuildingEntryErrors,
  getSquareFootCostLimits,
  getWallAndLandscapeLimits,
} from '../quote.rules';

/** Leaves out the bank's other questions, because this form asks only about a loan. */
const NO_BANK_QUESTIONS = { detailFields: [], asksForManagerCode: false };

@Component({
  selector: 'app-building-get-quote',
  imports: [BuildingFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-building-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class BuildingGetQuoteComponent {
  private readonly domvelaService = inject(DomvelaService);
  private readonly sellerService = inject(SellerService);

  protected readonly currentSale = new CurrentSale(DOMVELA);
  protected readonly formSettings: BuildingSettings<Domvela> = {
    allowsSquareMetres: false,
    getWallAndLandscapeRange: getWallAndLandscapeLimits,
    getCostLimits: () => getSquareFootCostLimits(this.sellerService),
    // An empty `hasLoan` means that the question is still open, which matters for Ruvivo's sellers
    // alone.
    lacksLoanAnswer: (record) =>
      this.sellerService.isAgentOf('ruvivo') && !getBankEntries(NO_BANK_QUESTIONS, record).hasLoan,
    // The recorded entries are spread first, so the lender's name is written back unchanged and
    // the new answer replaces the old one. Bank details and manager aren't touched, because
    // `NO_BANK_QUESTIONS` switches them off.
    applyLoanAnswer: (record, hasLoan) =>
      applyBankEntries(NO_BANK_QUESTIONS, record, {
        ...getBankEntries(NO_BANK_QUESTIONS, record),
        hasLoan,
      }),
    getPricingErrors: (record) => getBuildingEntryErrors(record, this.sellerService),
    getQuoteForBuilding: (record) =>
      this.domvelaService.getQuoteForBuilding(record, this.currentSale.localState.isPerhapsSent),
  };
}
