import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { isConfirmed } from '../../../common/look/confirm';
import {
  MedicalFormComponent,
  MedicalSettings,
} from '../../../common/medical/medical-form.component';
import { asksIllness } from '../../../common/medical/medical.rules';
import { OpenRecord } from '../../../common/record/open-record';
import { NirvasaPrice } from '../nirvasa-replies';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { takePrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { askedLate, NIRVASA_HEALTH, PREGNANT } from '../questions';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [record]="record" [settings]="settings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly injector = inject(Injector);
  private readonly nirvasa = inject(NirvasaService);

  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly settings: MedicalSettings<RootObject, NirvasaPrice> = {
    health: NIRVASA_HEALTH,
    confirm: (record) => this.isNoMeant(record),
    waiting: 'Getting the price',
    send: (record) => this.nirvasa.calculatePremium(record),
    accept: takePrice,
    next: (record) => {
      const isIll = asksIllness(NIRVASA_HEALTH.sections(record), NIRVASA_HEALTH.people(record));
      return `${NIRVASA.root}/${isIll ? 'additional-medical' : 'proposer-details'}`;
    },
  };

  /** Whoever couldn't be asked before has a “No” there from the start: nobody may pass that over. */
  private async isNoMeant(answered: RootObject): Promise<boolean> {
    const open = askedLate(this.record.value()).map(({ id }) => id);
    const silent = NIRVASA_HEALTH.people(answered).filter(
      ({ answers, id }) => open.includes(id) && !answers[PREGNANT.answer].yes,
    );
    if (!silent.length) return true;
    const names = silent.map(({ name }) => name).join(', ');
    return isConfirmed(this.injector, {
      title: `“No” to “${PREGNANT.ask}” for ${names}?`,
      text: 'An honest answer keeps the claim safe.',
      yes: 'Continue',
      no: 'Check the answers',
    });
  }
}
