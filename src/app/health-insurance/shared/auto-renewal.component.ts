/*
 * Shows a switch whose position is derived from the current sale in the given quote editor, and
 * writes each change back through that editor. The component keeps no copy of the value, so the
 * record stays the single source of what the user sees.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SectionComponent } from '../../common/look/section.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { QuoteEditor } from '../../common/quote/quote-editor';
import { getTextForUser } from '../../common/session/text-for-user';
import { HealthPolicyRecord } from './health.model';

/** A switch for the automatic renewal of policies that a bank sells. */
@Component({
  selector: 'app-auto-renewal',
  imports: [CoverComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section heading="Renewal">
      <div>
        <ui-cover
          name="Renew automatically each year"
          [coverHint]="renewalNote"
          [value]="quoteEditor().currentSale.value().autoRenewal === 'Yes'"
          (valueChange)="setAutoRenewal($event)"
        />
      </div>
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AutoRenewalComponent<R extends HealthPolicyRecord> {
  readonly quoteEditor = input.required<QuoteEditor<R>>();
  protected readonly renewalNote = getTextForUser(
    'You can switch off automatic renewal',
    'Ask the customer. You can switch off automatic renewal',
  );

  /**
   * Stores text because the template compares with 'Yes'. Exactly 'Yes' shows as on, so a record
   * with an empty or missing value looks switched off before anything has been saved.
   */
  protected setAutoRenewal(isOn: boolean): void {
    this.quoteEditor().changeWithoutRepricing((record) => {
      record.autoRenewal = isOn ? 'Yes' : 'No';
    });
  }
}
