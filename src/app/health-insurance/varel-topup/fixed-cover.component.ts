import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { rupeesInWords } from '../../common/fields/money';
import { SectionComponent } from '../../common/look/section.component';
import { OpenRecord } from '../../common/record/open-record';
import { VarelTopUpPolicyModel } from './varel-topup.model';

/** What is covered, where there is nothing to choose. */
@Component({
  selector: 'app-fixed-cover',
  imports: [SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section heading="Cover">
      <p>
        The plan pays up to {{ sums().insured }} of a year's hospital bills, above the first
        {{ sums().deductible }}
      </p>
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
    const { deductibleAmount, sumInsured } = this.record().value().calculatePremiumData;
    return {
      insured: rupeesInWords(sumInsured ?? 0),
      deductible: rupeesInWords(deductibleAmount ?? 0),
    };
  });
}
