import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { bankEntries, enterBank } from '../bank.rules';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { costsOf, outsideLimits, priceProblems } from '../quote.rules';

/** What the bank wants to know besides is asked with the price. */
const NO_ROWS = { rows: [], manager: false };

@Component({
  selector: 'app-building-get-quote',
  imports: [BuildingFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-building-form [record]="record" [settings]="settings" />`,
})
export default class BuildingGetQuoteComponent {
  private readonly domvela = inject(DomvelaService);
  private readonly seller = inject(SellerService);

  protected readonly record = new OpenRecord(DOMVELA);
  protected readonly settings: BuildingSettings<Domvela> = {
    metres: false,
    outside: outsideLimits,
    costs: () => costsOf(this.seller),
    lacksLoan: (record) => this.seller.isOf('ruvivo') && !bankEntries(NO_ROWS, record).hasLoan,
    enterLoan: (record, hasLoan) =>
      enterBank(NO_ROWS, record, { ...bankEntries(NO_ROWS, record), hasLoan }),
    prepare: (record) => priceProblems(record, this.seller),
    getQuoteForBuilding: (record) =>
      this.domvela.getQuoteForBuilding(record, this.record.notes.isPerhapsSent),
  };
}
