/*
 * Asks the health questions and then either requests the price or leaves that to the screen for
 * readings. The settings given to the form hold these decisions, and they rest on two checks of
 * the record: whether readings are needed, and whether a question before the last one has a “Yes”.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import {
  MedicalFormComponent,
  MedicalFormSettings,
} from '../../../common/medical/medical-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { HealthPremium } from '../../shared/health-replies';
import { askToConfirmYesAnswers } from '../confirm-answers';
import { hasYesBeforeLastQuestion, needsHealthReadings, TESSEL_HEALTH } from '../questions';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import { applyTesselPriceAndDates } from '../thp.rules';
import { ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-medical-questions',
  imports: [MedicalFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-medical-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class MedicalQuestionsComponent {
  private readonly thpService = inject(ThpserviceService);
  private readonly injector = inject(Injector);

  protected readonly currentSale = new CurrentSale(THP);
  protected readonly formSettings: MedicalFormSettings<ThpPolicyModel, HealthPremium | undefined> =
    {
      health: TESSEL_HEALTH,
      busyText: 'Getting the price',
      // Without a “Yes” before the last question there is nothing to confirm, and the result is
      // true at once.
      confirm: async (record) =>
        !hasYesBeforeLastQuestion(record) || askToConfirmYesAnswers(this.injector, record),
      // If somebody has a condition such as diabetes, the price depends on how severe the condition is. The next screen
      // asks for the severity and requests the price.
      send: (record) =>
        needsHealthReadings(record) ? undefined : this.thpService.calculatePremium(record),
      // `premium` is undefined when `send` made no request because readings are needed. The record
      // then keeps the price fields it has.
      applyReply: (record, premium) => {
        if (premium) applyTesselPriceAndDates(record, premium);
      },
      next: (record) => {
        // Readings come first, even if there is also a “Yes” before the last question, because the
        // price is still open. This must remain the same check as in `send`, or a quote could move
        // on without a new price.
        if (needsHealthReadings(record)) return `${THP.root}/subquestions`;
        return `${THP.root}/${hasYesBeforeLastQuestion(record) ? 'additional-medical' : 'additional-covers'}`;
      },
    };
}
