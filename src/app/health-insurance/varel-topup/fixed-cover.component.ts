import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SectionComponent } from '../../common/look/section.component';
import { OpenRecord } from '../../common/record/open-record';
import { sumsInWords, VarelTopUpPolicyModel } from './varel-topup.model';

/** What is covered, where there is nothing to choose. */
@Component({
  selector: 'app-fixed-cover',
  imports: [SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section
      heading="Cover"
      hint="The plan pays what a year's bills come to above the first amount"
    >
      <p>{{ sums(record().value().calculatePremiumData) }}</p>
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FixedCoverComponent {
  readonly record = input.required<OpenRecord<VarelTopUpPolicyModel>>();
  protected readonly sums = sumsInWords;
}
