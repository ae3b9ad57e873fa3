/*
 * Lets the user adjust a quote and keeps its price up to date. Each choice is first written into
 * the open record; a change of plan, sum, cover or payments then goes through `reprice`, which
 * requests prices and puts the reply into the record. A change of term needs no request, as the
 * record holds the costs of the terms together. `coverPrices` is told about a change before the
 * request and compares the costs before and after the reply, which gives the amount shown beside a
 * cover. Continue and share both go through `submit`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, OnInit } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { of } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { rupees } from '../fields/money';
import { FilesService } from '../files/files.service';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { OpenRecord } from '../record/open-record';
import { CoverPrices } from './cover-prices';
import { CoverComponent } from './cover.component';
import { ManagerCodeComponent, managerForm } from './manager-code.component';
import { OtherPoliciesComponent, otherPoliciesForm } from './other-policies.component';
import { Choice, Cover, PremiumSettings } from './premium-settings';
import { ShareButtonComponent } from './share-button.component';
import { ShareService } from './share.service';
import { SumSliderComponent } from './sum-slider.component';
import { TermsComponent } from './terms.component';

/**
 * A failed outcome with nothing to tell the user; `reprice` returns it when no sum insured is
 * chosen.
 */
const NO_PRICE_YET: Outcome<never> = { ok: false, messages: [] };

/** The plan and its price: whatever is changed here is priced at once. */
@Component({
  selector: 'ui-premium-screen',
  imports: [
    ChoiceComponent,
    CoverComponent,
    IconComponent,
    ManagerCodeComponent,
    MatButton,
    MessageComponent,
    OtherPoliciesComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    ShareButtonComponent,
    SumSliderComponent,
    TermsComponent,
  ],
  providers: [ShareService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = record().value();
    <ui-page title="Choose the plan" [record]="record()">
      @if (locked()) {
        <ui-message top>The customer has the link. Plan and term stay as they are</ui-message>
      }

      <ui-section heading="Plan">
        <ui-choice
          quiet
          label="Plan"
          [options]="settings().plan.options"
          [disabled]="locked()"
          [value]="settings().plan.of(quote)"
          (valueChange)="choose(settings().plan, $event!)"
        />
      </ui-section>

      <ui-section heading="Sum insured" hint="The most that is paid out in a year">
        <ui-sum-slider
          [sums]="settings().sum.options"
          [value]="settings().sum.of(quote)"
          (valueChange)="choose(settings().sum, $event)"
        />
      </ui-section>

      <ui-section heading="How long?">
        <ui-terms
          [terms]="terms()"
          [old]="!record().priced()"
          [locked]="locked()"
          [value]="settings().term.of(quote)"
          (valueChange)="chooseTerm($event)"
        />
      </ui-section>

      <ui-section heading="Extra covers">
        <div>
          @for (cover of covers(); track cover.name) {
            <ui-cover
              [name]="cover.name"
              [note]="cover.note(quote)"
              [price]="addedBy(cover)"
              [value]="cover.isOn(quote)"
              (valueChange)="turn(cover, $event)"
            >
              @if (cover.document; as document) {
                <button
                  matButton
                  type="button"
                  [attr.aria-label]="'Read more: ' + cover.name"
                  (click)="files.openOwn(document)"
                >
                  <ui-icon matButtonIcon name="file-text" />Read more
                </button>
              }
              @if (cover.amount && cover.isOn(quote)) {
                <ui-choice
                  [label]="cover.amount.label"
                  [options]="cover.amount.options"
                  [value]="cover.amount.of(quote)"
                  (valueChange)="choose(cover.amount, $event!)"
                />
              }
            </ui-cover>
          }
        </div>
      </ui-section>
      <ng-content />

      @if (settings().payments; as payments) {
        <ui-section heading="Payments a year">
          <ui-choice
            quiet
            label="Payments a year"
            [options]="payments.options"
            [value]="payments.of(quote)"
            (valueChange)="choose(payments, $event!)"
          />
        </ui-section>
      }

      <ui-section heading="Other policies">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (settings().needsManager(quote)) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" />
        </ui-section>
      }

      <ui-share-button class="phone" [disabled]="!record().priced()" (share)="share()" />
      <ui-quote-bar
        action="Continue"
        [record]="record()"
        [disabled]="!settings().sum.of(quote)"
        [note]="settings().sum.of(quote) ? '' : 'Choose the sum insured'"
        (next)="goOn()"
      >
        <ui-share-button look="text" [disabled]="!record().priced()" (share)="share()" />
      </ui-quote-bar>
    </ui-page>
  `,
  styles: `
    ui-cover button {
      margin: -10px 0 -12px -8px;
    }
  `,
})
export class PremiumScreenComponent<R extends QuoteFlags, P> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<PremiumSettings<R, P>>();

  private readonly sharing = inject(ShareService);
  protected readonly files = inject(FilesService);
  private readonly coverPrices = new CoverPrices<Cover<R>>();
  protected readonly form = new FormGroup({ others: otherPoliciesForm(), manager: managerForm() });

  /** A customer who has the link must find the plan that was shown. */
  protected readonly locked = computed(() => this.record().value().sendLinkToCustomer === 'Yes');
  /**
   * A cover without `isOffered` is always shown; with it, the cover can appear and disappear as
   * the record changes.
   */
  protected readonly covers = computed(() =>
    this.settings().covers.filter((cover) => cover.isOffered?.(this.record().value()) ?? true),
  );
  /**
   * Matches by position: the cost at index 0 belongs to the first term option, and so on. A term
   * that isn't offered gets no price but still takes up its place. While there are no costs, the
   * price is undefined and the note of an offered term is empty.
   */
  protected readonly terms = computed(() => {
    const { prices, perDay, payments, term, isTermOffered } = this.settings();
    const record = this.record().value();
    const costs = prices(record);
    // Without payment options, the price counts as a single payment; an option other than '1'
    // means parts, and then no saving is shown.
    const inParts = !!payments && payments.of(record) !== '1';
    const notes = inParts ? costs.map(() => 'each payment') : savings(costs, perDay(record));
    return term.options.map((years, at) =>
      isTermOffered(record, years)
        ? { years, price: costs[at], note: notes[at] ?? '' }
        : { years, note: 'one payment only' },
    );
  });

  ngOnInit(): void {
    const { entries, needsManager, settle } = this.settings();
    const record = this.record();
    // Disabled, the manager's controls don't keep the form from being valid. `setValue` below
    // still needs and sets their values.
    if (!needsManager(record.value())) this.form.controls.manager.disable();
    this.form.setValue(record.draft(entries(record.value()), this.form));

    // `settle` may adjust the copy and returns whether the price is outdated. The flag is read
    // right after `change`, so the callback must have run by then.
    let isOutdated = false;
    record.change((copy) => {
      isOutdated = settle(copy);
    });
    if (isOutdated) this.reprice();
  }

  /**
   * The amounts for covers were worked out under the old option, so they are dropped before new
   * prices are requested. The record is changed first, because the request is made from its new
   * state.
   */
  protected choose<O>(choice: Choice<R, O>, option: string): void {
    this.record().change((record) => choice.choose(record, option));
    this.coverPrices.forget();
    this.priceAnew();
  }

  /** Also for what a product adds to this screen. */
  priceAnew(): void {
    // Has to come before the request, so that the next comparison knows the difference isn't due
    // to switching a cover.
    this.coverPrices.noteOtherChange();
    this.reprice();
  }

  /**
   * Noting the switch before the request lets the next comparison credit the price difference to
   * this cover.
   */
  protected turn(cover: Cover<R>, on: boolean): void {
    this.record().change((record) => cover.turn(record, on));
    this.coverPrices.noteSwitch(cover);
    this.reprice();
  }

  /** The prices of all terms are there already. */
  protected chooseTerm(years: string): void {
    // The save is skipped while the record has no current price; the term is in the record either
    // way.
    const record = this.record();
    record.change((copy) => this.settings().term.choose(copy, years));
    if (record.priced()) record.save();
  }

  /** "+ ₹1,357", in the chosen term */
  protected addedBy(cover: Cover<R>): string {
    // Picks the amount at the position of the chosen term and rounds it: -200.4 is shown as 200
    // with a minus sign. An unknown amount, or one that rounds to 0, gives an empty text, and so
    // does a term that isn't among the options, where the index is -1.
    const { term } = this.settings();
    const at = term.options.indexOf(term.of(this.record().value()));
    const price = Math.round(this.coverPrices.of(cover)?.[at] ?? 0);
    return price ? `${price > 0 ? '+' : '−'} ${rupees(Math.abs(price))}` : '';
  }

  protected goOn(): void {
    this.submit(() => this.settings().next);
  }

  protected share(): void {
    this.submit(() => this.sharing.open(this.record(), this.settings().sharing));
  }

  /**
   * Reuses the price step, but with its own waiting text, `enter` and `next`; these stand after
   * the spread and so replace any that the step brings along.
   */
  private submit(next: () => string | void): void {
    const { enter, price } = this.settings();
    this.record().take({ ...price, waiting: 'Saving the quote', enter, next }, this.form);
  }

  private reprice(): void {
    const { price, prices, sum } = this.settings();
    this.record().reprice({
      ...price,
      // Without a sum insured, no request is sent and the failed outcome comes back at once.
      send: (record) => (sum.of(record) ? price.send(record) : of(NO_PRICE_YET)),
      accept: (record, value) => {
        // Must be read before `accept`, which may put the new prices into the record; afterwards
        // both sides of the comparison would be the same.
        const before = prices(record);
        price.accept?.(record, value);
        this.coverPrices.compare(before, prices(record), (cover) => cover.isOn(record));
      },
    });
  }
}

/** What one year costs a day, and what is saved by buying more years at once. */
function savings(prices: readonly number[], perDay: number): string[] {
  // Relies on the terms being 1, 2, 3 years and so on, so that index + 1 is the number of years.
  // With prices of 10000 and 18500, two years save 10000 * 2 - 18500 = 1500. The first entry shows
  // the daily cost instead, or nothing if that is 0; a longer term that saves nothing gets an
  // empty note.
  return prices.map((price, at) => {
    if (at === 0) return perDay ? `${rupees(perDay)} a day + tax` : '';
    const saved = Math.round(prices[0] * (at + 1) - price);
    return saved > 0 ? `Save ${rupees(saved)}` : '';
  });
}
