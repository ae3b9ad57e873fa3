/*
 * Configures the shared contents form for this product, with its own list of covers and its own
 * error checks. The form edits the sale held here and asks for the price through the settings,
 * using the same service call as the building screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { CurrentSale } from '../../../common/record/current-sale';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getContentsErrors, getValuablesErrors } from '../quote.rules';

@Component({
  selector: 'app-contents-get-quote',
  imports: [ContentsFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-contents-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class ContentsGetQuoteComponent {
  private readonly hemavaraService = inject(HemavaraService);

  protected readonly currentSale = new CurrentSale(HEMAVARA);
  protected readonly formSettings: ContentsSettings<HomePolicyDetails> = {
    covers: CONTENTS_COVERS,
    // The minimum is mentioned only when contents are insured alone. With a building section in
    // the record, the text gives just the upper limit.
    getSumLimitsText: ({ homeProduct }) =>
      homeProduct.homeShield ? 'Up to ₹25 lakh in total' : '₹1 lakh to ₹25 lakh in total',
    asksAboutPieceValues: true,
    getPricingErrors: getContentsErrors,
    getCoverErrors: getValuablesErrors,
    getQuoteForBuilding: (record) => this.hemavaraService.getQuoteForBuilding(record),
  };
}
