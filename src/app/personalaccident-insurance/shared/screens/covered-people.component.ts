/*
 * Derives one row per person from the record in the quote editor and sends each switch change back
 * through that editor, which changes the record and requests a new price. The rows are computed,
 * so they follow the record and hold no state of their own. With a single person there is nothing
 * to choose, and the section stays hidden.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatRupees } from '../../../common/fields/money';
import { SectionComponent } from '../../../common/look/section.component';
import { toLabelledPeople } from '../../../common/people/relations';
import { CoverComponent } from '../../../common/quote/cover.component';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import {
  CalculatePremiumRequest,
  getCoveredAndExcludedPeople,
  getPersonPrice,
} from '../plan.model';
import { setPersonCovered } from '../plan.rules';
import { formatOccupation } from '../sums';

/** Lists the insured people with their prices. Everybody except the proposer can be excluded and included again. */
@Component({
  selector: 'app-covered-people',
  imports: [CoverComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (peopleWithPrices().length > 1) {
      <ui-section heading="Who is covered">
        <div>
          @for (person of peopleWithPrices(); track person.id; let place = $index) {
            <ui-cover
              [name]="person.name"
              [coverHint]="person.occupation"
              [price]="person.price"
              [lockReason]="person.lockReason"
              [value]="person.isCovered"
              (valueChange)="setPersonCovered(place, $event)"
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
  readonly quoteEditor = input.required<QuoteEditor<CalculatePremiumRequest>>();

  protected readonly peopleWithPrices = computed(() => {
    const record = this.quoteEditor().currentSale.value();
    const allPeople = getCoveredAndExcludedPeople(record);
    return toLabelledPeople(allPeople).map((person, index) => {
      // Finds the person by object identity, so the combined list must contain the record's own
      // objects in the same order as the labelled rows. An excluded person gives -1 and is shown
      // as not covered.
      const coveredIndex = record.insuredDetails.indexOf(allPeople[index]);
      // Prices are looked up by the place among the covered people, not by the row. If A and C are
      // covered and B is excluded, C has index 1 wherever its row is.
      const price = getPersonPrice(record, coveredIndex);
      const occupation = formatOccupation(allPeople[index].occupation ?? '');
      return {
        ...person,
        isCovered: coveredIndex >= 0,
        occupation,
        lockReason: person.id === 'Self' ? `${occupation}\nAlways covered`.trim() : '',
        price: price ? formatRupees(price) : '',
      };
    });
  });

  /**
   * The index refers to the combined list of covered and excluded people, as shown in the rows,
   * not to insuredDetails.
   */
  protected setPersonCovered(personIndex: number, isNowCovered: boolean): void {
    this.quoteEditor().changeAndReprice((record) =>
      setPersonCovered(record, personIndex, isNowCovered),
    );
  }
}
