/*
 * Binds a choice of two cover types to a form control that the parent owns. Whether it shows
 * depends on the family in the surrounding premium form, so it comes and goes as people are added
 * or removed there.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { COVER_TYPE_HINT } from '../../../environments/insurer/health';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { SectionComponent } from '../../common/look/section.component';
import { PremiumFormComponent } from '../../common/quote/premium-form.component';
import { FLOATER, INDIVIDUAL } from './cover-type';

/** Asks whether the family shares one sum insured. Hidden for a single person. */
@Component({
  selector: 'app-cover-type',
  imports: [ChoiceComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (premiumFormComponent.family().length > 1) {
      <ui-section hasSingleOptionGroup heading="Cover type" [hint]="coverTypeHint">
        <ui-choice
          hidesLabel
          label="Cover type"
          [options]="coverTypes"
          [control]="coverTypeControl()"
        />
      </ui-section>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CoverTypeComponent {
  readonly coverTypeControl = input.required<FormControl<string>>();
  /**
   * Injected, not passed in: creating this component fails where no PremiumFormComponent is
   * provided above it.
   */
  protected readonly premiumFormComponent = inject(PremiumFormComponent);
  protected readonly coverTypeHint = COVER_TYPE_HINT;
  /**
   * Hiding the choice leaves the control's value alone, so a single person can still carry “Family
   * Floater”. getFloaterErrorText therefore ignores families of fewer than two.
   */
  protected readonly coverTypes = [FLOATER, INDIVIDUAL];
}
