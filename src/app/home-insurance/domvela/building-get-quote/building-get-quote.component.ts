import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { BuildingFormComponent, BuildingSettings } from '../../shared/building-form.component';
import { bankEntries, enterBank } from '../bank.rules';
import { Domvela } from '../domvela.model';
import { DOMVELA } from '../domvela.product';
import { DomvelaService } from '../domvela.service';
import { costLimits, outsideLimits, pricingProblems } from '../quote.rules';

/** What the bank wants to know besides is asked with the price. */
const NO_BANK_QUESTIONS = { rows: [], needsManager: false };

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
    allowsMetres: false,
    outsideLimits: outsideLimits,
    costLimits: () => costLimits(this.seller),
    lacksLoanAnswer: (record) =>
      this.seller.isAgentOf('ruvivo') && !bankEntries(NO_BANK_QUESTIONS, record).hasLoan,
    enterLoan: (record, hasLoan) =>
      enterBank(NO_BANK_QUESTIONS, record, { ...bankEntries(NO_BANK_QUESTIONS, record), hasLoan }),
    prepare: (record) => pricingProblems(record, this.seller),
    getQuoteForBuilding: (record) =>
      this.domvela.getQuoteForBuilding(record, this.record.notes.isPerhapsSent),
  };
}
