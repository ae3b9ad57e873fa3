/*
 * Frames the first form of a sale with a title, an optional notice and a bar that leads to the
 * prices. The form itself is the projected content, and the parent handles the click on "See
 * prices". The notice appears when the plan is locked, and its wording depends on whether the
 * product leaves the family open and whether the form asks for the city.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
} from '@angular/core';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { Family, familyInWords } from '../people/family.rules';
import { isLocked, lockedInWords } from '../record/locked';
import { OpenRecord } from '../record/open-record';
import { toReader } from '../session/reader';

/** The frame of a sale's first form, which leads to the prices. */
@Component({
  selector: 'ui-first-price-page',
  imports: [MessageComponent, PageComponent, QuoteBarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page title="Who should be covered?" [lead]="lead()" [record]="record()">
      @if (locked()) {
        <ui-message top>
          @let isOpen = record().product.familyStaysOpen;
          @let stays = lockedInWords(record().product, 'Family and plan');
          {{ hasLink }}. {{ isOpen ? fixed() : stays
          }}{{
            asksCity()
              ? (isOpen ? '. Other people or another city' : '. Another city') + canCost
              : ''
          }}
        </ui-message>
      }
      <ng-content />
      <ui-quote-bar
        action="See prices"
        pageLinks="covered, terms"
        [record]="record().edited() ? undefined : record()"
        [note]="inWords(family())"
        (next)="next.emit()"
      />
    </ui-page>
  `,
})
export class FirstPricePageComponent<R extends QuoteFlags> {
  /**
   * The quote bar gets this record only while it has no edits; otherwise the bar is left with the
   * note about the family.
   */
  readonly record = input.required<OpenRecord<R>>();
  readonly family = input.required<Family>();
  readonly lead = input('');
  /** The price rests on the city, which can be corrected as long as nothing is paid. */
  readonly asksCity = input(false, { transform: booleanAttribute });
  /** What stays as it is once the customer has the link, where the family needn't. */
  readonly fixed = input('The sum insured can no longer be changed');
  readonly next = output<void>();
  protected readonly locked = computed(() => isLocked(this.record()));
  /**
   * Templates can reach only members of the class, so the imported function is assigned to a
   * field.
   */
  protected readonly lockedInWords = lockedInWords;
  protected readonly hasLink = toReader('You have the link', 'The customer has the link');
  /**
   * Starts with a space because it continues a sentence. With an open family, a city field and the
   * default text, the notice ends: "The sum insured can no longer be changed. Other people or
   * another city can change the price: you then have to agree again".
   */
  protected readonly canCost = ` can change the price: ${toReader(
    'you then have to agree again',
    'the customer then has to agree again',
  )}`;
  protected readonly inWords = familyInWords;
}
