import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { CONTENTS_COVERS } from '../covers';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';
import { contentsProblems, valuablesProblems } from '../quote.rules';

@Component({
  selector: 'app-contents-get-quote',
  imports: [ContentsFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-contents-form [record]="record" [settings]="settings" />`,
})
export default class ContentsGetQuoteComponent {
  private readonly hemavara = inject(HemavaraService);

  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly settings: ContentsSettings<HomePolicyDetails> = {
    covers: CONTENTS_COVERS,
    limitsInWords: ({ homeProduct }) =>
      homeProduct.homeShield ? 'Up to ₹25 lakh in total' : '₹1 lakh to ₹25 lakh in total',
    asksForPieces: true,
    prepare: contentsProblems,
    fieldProblems: valuablesProblems,
    getQuoteForBuilding: (record) => this.hemavara.getQuoteForBuilding(record),
  };
}
