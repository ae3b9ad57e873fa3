import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredSettings,
} from '../../../common/proposal/insured-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { KinfoldModel } from '../kinfold.model';
import { KINFOLD } from '../kinfold.product';
import { KinfoldService } from '../kinfold.service';
import { enterPeople, peopleIn } from '../people';

@Component({
  selector: 'app-insurer-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
export default class InsurerDetailsComponent {
  private readonly kinfold = inject(KinfoldService);

  protected readonly record = new OpenRecord(KINFOLD);
  protected readonly settings: InsuredSettings<KinfoldModel, void> = {
    asks: ['occupation', 'height', 'weight'],
    shows: ['dateOfBirth'],
    ageLimits: () => ANY_AGE, // the first form has judged them
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    entries: peopleIn,
    enter: enterPeople,
    waiting: 'Saving the people',
    // The "No" that stands in for missing answers would count as one beside a proposer: see `readPeople`.
    send: (record) =>
      record.contactDetails.addressOne && record.insuredDetails.some((one) => !one.medicalQuestions)
        ? undefined
        : this.kinfold.saveInsuredDetails(record),
    next: () => `${KINFOLD.root}/medical-questions`,
  };
}
