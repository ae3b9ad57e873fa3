import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { enterInsured, takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';

@Component({
  selector: 'app-insured-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsuredDetailsComponent {
  private readonly nirvasa = inject(NirvasaService);

  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly settings: InsuredSettings<RootObject, NirvasaPrice> = {
    asks: ['height'],
    ageLimits: () => ANY_AGE, // the first form has judged them
    entries: (record) => record.insuredDetails,
    enter: enterInsured,
    waiting: 'Getting the price',
    send: (record) => this.nirvasa.calculatePremium(record),
    accept: takePrice,
    next: () => `${NIRVASA.root}/medical-questions`,
  };
}
