import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { rupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { peopleOf } from '../../../common/people/relations';
import { CoverComponent } from '../../../common/quote/cover.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { CalculatePremiumRequest, everybody, priceOf } from '../plan.model';
import { turn } from '../plan.rules';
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
              [locked]="person.locked"
              [value]="person.isIn"
              (valueChange)="turn(place, $event)"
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
  readonly desk = input.required<PriceDesk<CalculatePremiumRequest>>();

  protected readonly people = computed(() => {
    const record = this.desk().record.value();
    const all = everybody(record);
    return peopleOf(all).map((person, place) => {
      const at = record.insuredDetails.indexOf(all[place]);
      const price = priceOf(record, at);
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

  protected turn(place: number, on: boolean): void {
    this.desk().change((record) => turn(record, place, on));
  }
}
