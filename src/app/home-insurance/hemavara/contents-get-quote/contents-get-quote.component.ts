import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/seller/seller.service';
import { ContentsFormComponent, ContentsSettings } from '../../shared/contents-form.component';
import { ContentsCover } from '../../shared/contents.rules';
import { HEMAVARA, HomePolicyDetails } from '../hemavara.model';
import { HemavaraService } from '../hemavara.service';
import { prepareContents } from '../quote.rules';

const COVERS: readonly ContentsCover[] = [
  { kind: 'contents', name: 'Household goods', note: 'Furniture, clothes, kitchenware' },
  { kind: 'appliances', name: 'Appliances', note: 'Fridge, washing machine, television' },
  { kind: 'externalEquipments', name: 'Outside equipment', note: 'Solar panels, pumps, aerials' },
  { kind: 'mobileEquipments', name: 'Electronics', note: 'Laptops, phones, cameras' },
  { kind: 'jewelleryValuables', name: 'Jewellery', note: 'Up to ₹5 lakh with the valuables' },
  { kind: 'paintingValuables', name: 'Valuables', note: 'Paintings and other works of art' },
  { kind: 'baggage', name: 'Baggage', note: 'What you take along on a journey' },
];

@Component({
  selector: 'app-contents-get-quote',
  imports: [ContentsFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-contents-form [record]="record" [settings]="settings" />`,
})
export class ContentsGetQuoteComponent {
  private readonly hemavara = inject(HemavaraService);
  private readonly auth = inject(SellerService).auth();

  protected readonly record = new OpenRecord(HEMAVARA);
  protected readonly settings: ContentsSettings<HomePolicyDetails> = {
    covers: COVERS,
    asksForPieces: true,
    prepare: (record) => prepareContents(record, this.auth),
    getQuoteForBuilding: (record) => this.hemavara.getQuoteForBuilding(record),
  };
}
