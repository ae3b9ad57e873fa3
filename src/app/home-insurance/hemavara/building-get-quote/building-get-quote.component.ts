/*
 * Configures the shared building form for this product and leaves the form's own logic to that
 * component. The form works on the sale held here and calls back through the settings: for cost
 * limits, the loan answer, entry errors and finally the price. The optional assumption text is
 * projected into the form and is left out when the environment supplies an empty one.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BUILDING_ASSUMPTION } from '../../../../environments/insurer/homes';
import { CurrentSale } from '../../../common/record/current-sale';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { applyBankEntries, getBankEntries } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getBuildingEntryErrors, getSquareFootCostLimits } from '../quote.rules';
import { isSoldByRuvivoOrZozeza } from '../seller.rules';

@Component({
  selector: 'app-building-get-quote',
  imports: [BuildingFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-building-form [currentSale]="currentSale" [formSettings]="formSettings">
      @if (buildingAssumptionText) {
        <p class="soft">{{ buildingAssumptionText }}</p>
      }
    </app-building-form>
  `,
})
export default class BuildingGetQuoteComponent {
  private readonly hemavaraService = inject(HemavaraService);

  protected readonly buildingAssumptionText = BUILDING_ASSUMPTION;
  protected readonly currentSale = new CurrentSale(HEMAVARA);
  protected readonly formSettings: BuildingSettings<HomePolicyDetails> = {
    allowsSquareMetres: true,
    getCostLimits: getSquareFootCostLimits,
    // An empty loan entry counts as unanswered, while "No" is a non-empty string and so counts as
    // an answer. Other sellers are not held up by this question.
    lacksLoanAnswer: (record) => isSoldByRuvivoOrZozeza(record) && !getBankEntries(record).hasLoan,
    // The current bank entries are spread first, so that a changed loan answer passes the other
    // entries on as they are.
    applyLoanAnswer: (record, hasLoan) =>
      applyBankEntries(record, { ...getBankEntries(record), hasLoan }),
    getPricingErrors: getBuildingEntryErrors,
    getQuoteForBuilding: (record) => this.hemavaraService.getQuoteForBuilding(record),
  };
}
