import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BUILDING } from '../../../../environments/insurer/homes';
import { OpenRecord } from '../../../common/record/open-record';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { bankEntries, enterBank } from '../bank.rules';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { costLimits, pricingProblems } from '../quote.rules';
import { isSoldByLender } from '../seller.rules';

@Component({
  selector: 'app-building-get-quote',
  imports: [BuildingFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-building-form [record]="record" [settings]="settings">
      @if (building) {
        <p class="soft">{{ building }}</p>
      }
    </app-building-form>
  `,
})
export default class BuildingGetQuoteComponent {
  private readonly hemavara = inject(HemavaraService);

  protected readonly building = BUILDING;
  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly settings: BuildingSettings<HomePolicyDetails> = {
    allowsMetres: true,
    costLimits: costLimits,
    lacksLoanAnswer: (record) => isSoldByLender(record) && !bankEntries(record).hasLoan,
    enterLoan: (record, hasLoan) => enterBank(record, { ...bankEntries(record), hasLoan }),
    prepare: pricingProblems,
    getQuoteForBuilding: (record) => this.hemavara.getQuoteForBuilding(record),
  };
}
