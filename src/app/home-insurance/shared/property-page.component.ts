import { ChangeDetectionStrategy, Component, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { raiseFlags } from '../../common/backend/product-replies';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { textControl } from '../../common/fields/text-control';
import { TextComponent } from '../../common/fields/text.component';
import { rule } from '../../common/fields/validators';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { AddressComponent, addressFields } from '../../common/people/address.component';
import { OpenRecord } from '../../common/record/open-record';
import { Step } from '../../common/record/step';
import { HomePremium } from './home-replies';
import { HomePolicyRecord } from './home.model';
import { enterProperty, PropertyEntries, propertyEntries } from './property.rules';

export type PropertySettings<R> = Pick<Step<R, HomePremium>, 'send'>;

/** Where the insured home is. */
@Component({
  selector: 'app-property-page',
  imports: [AddressComponent, ChoiceComponent, PageComponent, QuoteBarComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page [record]="record()" title="Where is the home?">
      <div class="stack">
        <ui-address [form]="form" />
        <div class="fields">
          <ui-text
            label="Floor (optional)"
            hint="The ground floor is 1"
            only="digits"
            [max]="3"
            [control]="form.controls.floorNumber"
          />
        </div>
        @if (record().value().homeProduct.homeShield) {
          <ui-choice
            class="line"
            label="Does the proposer own the home?"
            [control]="form.controls.isOwner"
          />
        }
      </div>
      <ui-quote-bar action="Continue" [record]="record()" (next)="record().take(step(), form)" />
    </ui-page>
  `,
})
export class PropertyPageComponent<R extends HomePolicyRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<PropertySettings<R>>();

  protected readonly form = new FormGroup({
    ...addressFields(),
    area: textControl(),
    floorNumber: textControl(rule((floor) => Number(floor) > 0, 'Enter 1 or a higher floor')),
    isOwner: textControl(),
  });

  ngOnInit(): void {
    const entries = propertyEntries(this.record().value());
    this.form.setValue(this.record().draft(entries, this.form));
  }

  protected step(): Step<R, HomePremium> {
    return {
      ...this.settings(),
      waiting: 'Saving the address',
      enter: (record, entries: PropertyEntries) => enterProperty(record, entries),
      accept: (record, { homeProduct: { homeContent, homeShield } }) =>
        raiseFlags(record, homeContent ?? homeShield ?? {}),
      next: () => `${this.record().product.root}/proposerDetails`,
    };
  }
}
