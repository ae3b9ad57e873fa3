import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { rupeesInWords } from '../../common/fields/money';
import { Fact, FactsComponent } from '../../common/look/facts.component';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { Cover } from '../../common/quote/premium-settings';
import { ShareButtonComponent } from '../../common/quote/share-button.component';
import { ShareService, SharingSettings } from '../../common/quote/share.service';
import { MessageService } from '../../common/record/message.service';
import { OpenRecord } from '../../common/record/open-record';
import { Step } from '../../common/record/step';
import { ACCIDENT_COVERS } from './accident';
import { chooseTerm } from './building.rules';
import { HomePremium } from './home-replies';
import { HomePolicyRecord, sumInsuredOfContents, termOf, TERMS } from './home.model';

export interface HomePlanSettings<R> {
  price: Step<R, HomePremium>;
  /** Beside the accident covers, which both home products have. */
  covers: readonly Cover<R>[];
  /** Why the policy can't be sold at this price. `isRepriced`: something was changed here. */
  premiumProblem(record: R, isRepriced: boolean): string;
  /** Copies what was typed into the record. */
  enter?(record: R, entries: unknown): void;
  sharing: SharingSettings<R, HomePremium>;
}

/** What the home is insured for, and for how long, with the price in view. */
@Component({
  selector: 'app-home-plan',
  imports: [
    ChoiceComponent,
    CoverComponent,
    FactsComponent,
    MessageComponent,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    ShareButtonComponent,
  ],
  providers: [ShareService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = record().value();
    <ui-page title="Your plan and its price" [record]="record()">
      @if (problem()) {
        <ui-message top kind="error">{{ problem() }}</ui-message>
      }

      <ui-section heading="Sums insured">
        <ui-facts [facts]="sums()" />
      </ui-section>

      <ui-section heading="For how many years?">
        <ui-choice
          quiet
          label="For how many years?"
          [options]="terms"
          [value]="term()"
          (valueChange)="choose($event!)"
        />
      </ui-section>

      <ui-section heading="Extra covers">
        <div>
          @for (cover of covers(); track cover.name) {
            <ui-cover
              [name]="cover.name"
              [note]="cover.note(quote)"
              [value]="cover.isOn(quote)"
              (valueChange)="turn(cover, $event)"
            />
          }
        </div>
      </ui-section>
      <ng-content />

      <ui-share-button class="phone" [disabled]="!canGoOn()" (share)="share()" />
      <ui-quote-bar action="Continue" [record]="record()" [disabled]="!!problem()" (next)="goOn()">
        <ui-share-button look="text" [disabled]="!canGoOn()" (share)="share()" />
      </ui-quote-bar>
    </ui-page>
  `,
})
export class HomePlanComponent<R extends HomePolicyRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<HomePlanSettings<R>>();
  /** Of the fields that a product adds to this screen. */
  readonly form = input<FormGroup>();

  private readonly sharing = inject(ShareService);
  private readonly messages = inject(MessageService);
  private readonly isRepriced = signal(false);

  protected readonly terms = TERMS;
  protected readonly term = computed(() => String(termOf(this.record().value())));
  protected readonly sums = computed(() => sumsInsured(this.record().value()));
  protected readonly covers = computed(() =>
    [...ACCIDENT_COVERS, ...this.settings().covers].filter(
      (cover) => cover.isOffered?.(this.record().value()) ?? true,
    ),
  );
  protected readonly problem = computed(() =>
    this.record().priced()
      ? this.settings().premiumProblem(this.record().value(), this.isRepriced())
      : '',
  );
  protected readonly canGoOn = computed(() => this.record().priced() && !this.problem());

  ngOnInit(): void {
    const record = this.record();
    // A link that failed has left this behind.
    record.change((copy) => {
      copy.sendLinkToCustomer = 'No';
    });
    record.save();
  }

  protected choose(years: string): void {
    let dropped: readonly string[] = [];
    this.record().change((record) => {
      dropped = chooseTerm(record, Number(years));
    });
    this.reprice();
    this.messages.show(...dropped);
  }

  protected turn(cover: Cover<R>, on: boolean): void {
    this.record().change((record) => cover.turn(record, on));
    this.reprice();
  }

  protected goOn(): void {
    this.submit(() => `${this.record().product.root}/buildingDetails`);
  }

  protected share(): void {
    this.submit(() => this.sharing.open(this.record(), this.settings().sharing));
  }

  private submit(next: () => string | void): void {
    const { enter, price } = this.settings();
    this.record().take({ ...price, waiting: 'Saving the quote', enter, next }, this.form());
  }

  private reprice(): void {
    this.isRepriced.set(true);
    this.record().reprice(this.settings().price);
  }
}

function sumsInsured({ homeProduct }: HomePolicyRecord): Fact[] {
  const { homeShield: building, homeContent: contents } = homeProduct;
  const facts: [string, number][] = [
    ['Building', building?.buildingSI ?? 0],
    ['Compound wall', building?.compoundwallSI ?? 0],
    ['Contents', contents ? sumInsuredOfContents(contents) : 0],
  ];
  return facts.filter(([, sum]) => sum).map(([name, sum]) => [name, rupeesInWords(sum)]);
}
