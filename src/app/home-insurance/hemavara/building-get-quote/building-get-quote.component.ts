import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BUILDING } from '../../../../environments/insurer/homes';
import { OpenRecord } from '../../../common/record/open-record';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { applyBankEntries, getBankEntries } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { getBuildingCostLimits, getPricingErrors } from '../quote.rules';
import { isSoldByLender } from '../seller.rules';

@Component({
  selector: 'app-building-get-quote',
  imports: [BuildingFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-building-form [record]="record" [settings]="formSettings">
      @if (buildingNote) {
        <p class="soft">{{ buildingNote }}</p>
      }
    </app-building-form>
  `,
})
export default class BuildingGetQuoteComponent {
  private readonly hemavaraService = inject(HemavaraService);

  protected readonly buildingNote = BUILDING;
  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly formSettings: BuildingSettings<HomePolicyDetails> = {
    allowsMetres: true,
    costLimits: getBuildingCostLimits,
    lacksLoanAnswer: (record) => isSoldByLender(record) && !getBankEntries(record).hasLoan,
    applyLoanAnswer: (record, hasLoan) =>
      applyBankEntries(record, { ...getBankEntries(record), hasLoan }),
    prepare: getPricingErrors,
    getQuoteForBuilding: (record) => this.hemavaraService.getQuoteForBuilding(record),
  };
}
