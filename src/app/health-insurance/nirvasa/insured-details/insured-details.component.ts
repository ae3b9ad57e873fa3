/*
 * Connects the shared form for insured people to this product. The component has no logic of its
 * own: the settings tell the form what to ask, how to read and change the people in the record,
 * what to send and where to go next. Sending the form gets a new price, which `applyPrice` puts
 * into the record.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ANY_AGE } from '../../../common/people/ages';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { applyInsuredPeople, applyPrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';

@Component({
  selector: 'app-insured-details',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class InsuredDetailsComponent {
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly currentSale = new CurrentSale(NIRVASA);
  protected readonly formSettings: InsuredFormSettings<RootObject, NirvasaPrice> = {
    askedFields: ['height'],
    getAgeLimits: () => ANY_AGE, // the first form has already checked the ages
    getInsuredPeople: (record) => record.insuredDetails,
    applyInsuredPeople,
    busyText: 'Getting the price',
    // An arrow function, so that `this` is still the component when the form calls it.
    send: (record) => this.nirvasaService.calculatePremium(record),
    applyReply: applyPrice,
    // The medical questions come next for everybody, whatever the record contains.
    next: () => `${NIRVASA.root}/medical-questions`,
  };
}
