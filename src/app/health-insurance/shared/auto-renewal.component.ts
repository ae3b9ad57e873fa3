import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SectionComponent } from '../../common/look/section.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { toReader } from '../../common/session/reader';
import { HealthPolicyRecord } from './health.model';

/** The policies of a bank's customers renew by themselves, unless they don't want that. */
@Component({
  selector: 'app-auto-renewal',
  imports: [CoverComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section heading="Renewal">
      <div>
        <ui-cover
          name="Renew automatically each year"
          [note]="note"
          [value]="desk().record.value().autoRenewal === 'Yes'"
          (valueChange)="renew($event)"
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
  readonly desk = input.required<PriceDesk<R>>();
  protected readonly note = toReader(
    'You can switch off automatic renewal',
    'Ask the customer. You can switch off automatic renewal',
  );

  protected renew(on: boolean): void {
    this.desk().changeAtKnownPrice((record) => {
      record.autoRenewal = on ? 'Yes' : 'No';
    });
  }
}
