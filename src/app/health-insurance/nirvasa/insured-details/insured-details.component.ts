import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { NirvasaPrice } from '../nirvasa-replies';
import { NirvasaInsured, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { enterPeople, takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';

/** Whoever got the quote by mail was asked for one name. Here it is asked in two parts. */
function withLastName(person: NirvasaInsured): NirvasaInsured {
  const [, firstName, lastName] = /^(.+) (\S+)$/.exec(person.firstName.trim()) ?? [];
  return person.height || person.lastName || !lastName
    ? person
    : { ...person, firstName, lastName };
}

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
    entries: (record) => record.insuredDetails.map(withLastName),
    enter: enterPeople,
    waiting: 'Getting the price',
    send: (record) => this.nirvasa.calculatePremium(record),
    accept: takePrice,
    next: () => `${NIRVASA.root}/medical-questions`,
  };
}
