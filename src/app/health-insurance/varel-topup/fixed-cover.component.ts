/*
 * Shows the sum insured and the deductible of a top-up quote as a sentence instead of as choices.
 * Both texts come from one computed value that reads the record.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { rupeesInWords } from '../../common/fields/money';
import { SectionComponent } from '../../common/look/section.component';
import { OpenRecord } from '../../common/record/open-record';
import { whoseSum } from '../shared/cover-type';
import { VarelTopUpPolicyModel } from './varel-topup.model';

/** What is covered, where there is nothing to choose. */
@Component({
  selector: 'app-fixed-cover',
  imports: [SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section heading="Cover">
      <p>The plan pays up to {{ sums().insured }}, above the first {{ sums().deductible }}</p>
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
  protected readonly sums = computed(() => {
    const record = this.record().value();
    const { deductibleAmount, sumInsured } = record.calculatePremiumData;
    // A sum that isn't set yet is worded as 0, so the sentence can also be shown for an incomplete
    // record.
    const bills = `${rupeesInWords(sumInsured ?? 0)} of a year's hospital bills`;
    // `filter(Boolean)` drops an empty text from `whoseSum`, so that no space is left at the end.
    return {
      insured: [bills, whoseSum(record)].filter(Boolean).join(' '),
      deductible: rupeesInWords(deductibleAmount ?? 0),
    };
  });
}
