/*
 * Shows what the policy covers, as two lists of facts between which the user switches. The
 * included benefits are fixed texts, while the optional ones come from COVERS, so a cover added
 * there also appears here. The selected label decides which list the template shows.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TESSEL } from '../../../../environments/insurer/benefits';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { Fact, FactsComponent } from '../../../common/look/facts.component';
import { SectionComponent } from '../../../common/look/section.component';
import { COVERS } from '../covers';
import { newTesselRecord } from '../thp.model';

const INCLUDED_LABEL = 'Always included';
const OPTIONAL_LABEL = 'Can be added';

const INCLUDED_FACTS: Fact[] = [
  ['Hospital stays', TESSEL.stays],
  ['Age', 'The eldest member is 18 to 65 years old'],
  ['Plans', 'Classic, Supreme and Elite, each with its own covers'],
  ['Term', '1, 2 or 3 years; a year can be paid in up to 12 parts'],
  ['Discounts', 'For customers and employees of the Vudedev group'],
];

@Component({
  selector: 'app-benefits',
  imports: [ChoiceComponent, FactsComponent, PolicyTermsComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-section hasSingleOptionGroup heading="What it covers">
      <ui-choice
        hidesLabel
        label="What it covers"
        [options]="benefitKinds"
        [(value)]="selectedBenefitKind"
      />
      <ui-facts
        [facts]="selectedBenefitKind() === benefitKinds[0] ? includedBenefits : optionalBenefits"
      />
      <ui-policy-terms label="Key benefits" documentName="THP Key benefits.pdf" />
    </ui-section>
  `,
})
export class BenefitsComponent {
  /**
   * The template compares the selection with the first entry, so the included label has to stay
   * first. Any other selection, even `undefined`, shows the optional covers.
   */
  protected readonly benefitKinds = [INCLUDED_LABEL, OPTIONAL_LABEL];
  protected readonly selectedBenefitKind = signal<string | undefined>(INCLUDED_LABEL);
  /**
   * A fact without a text is dropped, so that no heading stands alone. This matters for the
   * hospital stays, whose text comes from the environment.
   */
  protected readonly includedBenefits = INCLUDED_FACTS.filter(([, text]) => text);
  /**
   * There is no quote on this page yet, but a hint is worked out from a record, so a new record
   * stands in for it.
   */
  protected readonly optionalBenefits = COVERS.map((cover): [string, string] => [
    cover.name,
    cover.getHint(newTesselRecord()),
  ]);
}
