import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { rupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { labelPeople } from '../../../common/people/relations';
import { CoverComponent } from '../../../common/quote/cover.component';
import { QuotePricing } from '../../../common/quote/quote-pricing';
import { allPeople, CalculatePremiumRequest, priceOfPerson } from '../plan.model';
import { setCovered } from '../plan.rules';
import { occupationInWords } from '../sums';

/** Who is covered, each with their price. Whoever is left out can come back. */
@Component({
  selector: 'app-covered-people',
  imports: [CoverComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (people().length > 1) {
      <ui-section heading="Who is covered">
        <div>
          @for (person of people(); track person.id; let place = $index) {
            <ui-cover
              [name]="person.name"
              [note]="person.occupation"
              [price]="person.price"
              [lockReason]="person.locked"
              [value]="person.isIn"
              (valueChange)="setCovered(place, $event)"
            />
          }
        </div>
      </ui-section>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CoveredPeopleComponent {
  readonly pricing = input.required<QuotePricing<CalculatePremiumRequest>>();

  protected readonly people = computed(() => {
    const record = this.pricing().record.value();
    const all = allPeople(record);
    return labelPeople(all).map((person, place) => {
      const at = record.insuredDetails.indexOf(all[place]);
      const price = priceOfPerson(record, at);
      const occupation = occupationInWords(all[place].occupation ?? '');
      return {
        ...person,
        isIn: at >= 0,
        occupation,
        locked: person.id === 'Self' ? `${occupation}\nAlways covered`.trim() : '',
        price: price ? rupees(price) : '',
      };
    });
  });

  protected setCovered(place: number, on: boolean): void {
    this.pricing().change((record) => setCovered(record, place, on));
  }
}
