import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, input, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormGroup, FormRecord, Validators } from '@angular/forms';
import { SMALL_PIECES, SUMS } from '../../../environments/insurer/homes';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { follow } from '../../common/fields/control-state';
import { DateComponent } from '../../common/fields/date.component';
import { enable } from '../../common/fields/enable';
import { OwnAnswers } from '../../common/fields/form-for';
import { rupeesInWords } from '../../common/fields/money';
import { textControl } from '../../common/fields/text-control';
import { checkAgain, OF_STEP } from '../../common/fields/unanswered';
import { filled, realDate } from '../../common/fields/validators';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { ADULT, ageWithin, birthDates } from '../../common/people/ages';
import { CoverComponent } from '../../common/quote/cover.component';
import { OpenRecord } from '../../common/record/open-record';
import { joined } from '../../common/summary/facts';
import { ACCIDENT_COVERS } from './accident';
import {
  ContentsCover,
  contentsEntries,
  ContentsEntries,
  enterContents,
  FieldProblems,
  MOST_FOR_A_PIECE,
} from './contents.rules';
import { coverForm } from './cover-form';
import { actionIn, HomeQuoteSettings } from './home-quote-settings';
import { takePrice } from './home-replies';
import { HomePolicyRecord, partsInWords, TERMS } from './home.model';
import { SumComponent } from './sum.component';

export interface ContentsSettings<R, O = object> extends HomeQuoteSettings<R> {
  covers: readonly ContentsCover[];
  /** Of all sums together, in a sentence. */
  limits(record: R): string;
  /** Asks about the single pieces of expensive valuables. */
  asksForPieces: boolean;
  /** What `prepare` would refuse, too, or what only a field tells. */
  fieldProblems?(record: R): FieldProblems;
  own?: OwnContents<R, O>;
}

interface OwnContents<R, O> extends OwnAnswers<R, O> {
  /** When the people with accident cover were born is asked here, too. */
  asksForBirthDates: true;
}

/** What stands in the home, and what it costs to insure it, alone or with the building. */
@Component({
  selector: 'app-contents-form',
  imports: [
    ChoiceComponent,
    CoverComponent,
    DateComponent,
    NgTemplateOutlet,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
    SumComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = record().value();
    @let typed = entries();
    <ui-page title="What is in the home?" [record]="record()">
      <ng-content select="[first]" />
      <ui-section heading="Contents" [hint]="hint()">
        <div>
          @for (cover of goods(); track cover.kind) {
            <ng-container
              [ngTemplateOutlet]="choice"
              [ngTemplateOutletContext]="{ $implicit: cover }"
            />
          }
        </div>
        @if (asksForPieces()) {
          <ui-choice
            class="line"
            [label]="smallPieces.ask"
            [hint]="smallPieces.hint"
            [control]="form.controls.smallPieces"
          />
        }
      </ui-section>

      <ui-section heading="Extra covers">
        <div>
          @for (cover of extras(); track cover.kind) {
            <ng-container
              [ngTemplateOutlet]="choice"
              [ngTemplateOutletContext]="{ $implicit: cover }"
            />
          }
          @for (person of people; track person.name) {
            <ui-cover
              [name]="person.name"
              [note]="person.note(quote)"
              [control]="form.controls.people.controls[$index]"
            >
              @if (asksForBirthDate($index)) {
                <ui-date
                  birth
                  [label]="born[$index]"
                  [hint]="adult.hint"
                  [max]="birthDates.last"
                  [control]="form.controls.birthDates.controls[$index]"
                />
              }
            </ui-cover>
          }
          <ng-content />
        </div>
      </ui-section>

      <ng-template #choice let-cover>
        @let fields = form.controls.covers.controls[cover.kind].controls;
        <ui-cover [name]="cover.name" [note]="cover.note" [control]="fields.isOn">
          @if (typed.covers![cover.kind]?.isOn === 'Yes') {
            <app-sum [label]="cover.name + ': sum insured'" [control]="fields.amount" />
          }
        </ui-cover>
      </ng-template>

      @if (!quote.homeProduct.homeShield) {
        <ui-section choice heading="For how many years?">
          <ui-choice
            quiet
            label="For how many years?"
            [options]="terms"
            [control]="form.controls.years"
          />
        </ui-section>
      }

      @let isPriced = !record().edited() && !!record().premium();
      <ui-quote-bar
        [action]="actionIn(record())"
        [record]="isPriced ? record() : undefined"
        [note]="isPriced ? '' : insured()"
        (next)="submit()"
      />
    </ui-page>
  `,
})
export class ContentsFormComponent<R extends HomePolicyRecord, O extends object> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<ContentsSettings<R, O>>();

  protected readonly form = new FormGroup({
    covers: new FormRecord<ReturnType<typeof coverForm>>({}),
    smallPieces: textControl(filled('Choose an answer')),
    people: new FormArray(ACCIDENT_COVERS.map(() => textControl())),
    birthDates: new FormArray(
      ACCIDENT_COVERS.map(() =>
        textControl(
          Validators.required,
          realDate,
          ageWithin(() => ADULT),
        ),
      ),
    ),
    years: textControl(Validators.required),
    own: new FormGroup({}),
  });
  protected readonly entries = follow(this.form, ({ value }) => value);

  protected readonly hint = computed(() =>
    joined([SUMS.contents, this.settings().limits(this.record().value())], '\n'),
  );
  protected readonly smallPieces = SMALL_PIECES;
  protected readonly people = ACCIDENT_COVERS;
  protected readonly born = ["Proposer's date of birth", "Spouse's date of birth"];
  protected readonly adult = ADULT;
  protected readonly birthDates = birthDates(ADULT, new Date());
  protected readonly goods = computed(() => this.settings().covers.filter((one) => !one.isExtra));
  protected readonly extras = computed(() => this.settings().covers.filter((one) => one.isExtra));
  protected readonly terms = TERMS;
  protected readonly actionIn = actionIn;
  private readonly sums = computed(() =>
    Object.entries(this.entries().covers ?? {}).map(
      ([kind, cover]) => [kind, Number(cover?.amount)] as const,
    ),
  );
  protected readonly asksForPieces = computed(
    () =>
      this.settings().asksForPieces &&
      this.sums().some(([kind, sum]) => kind.endsWith('Valuables') && sum > MOST_FOR_A_PIECE),
  );
  protected readonly insured = computed(() => {
    const goods = this.goods().map(({ kind }) => String(kind));
    const total = this.sums().reduce(
      (all, [kind, sum]) => all + (goods.includes(kind) ? sum || 0 : 0),
      0,
    );
    return total
      ? `Contents ${rupeesInWords(total)}`
      : partsInWords(this.record().value().homeProduct.typeOfPolicy);
  });

  constructor() {
    // Two sums may be too much together: with either of them the other is right, too.
    this.form.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe(() => checkAgain(this.form.controls.covers));
    effect(() => enable(this.form.controls.smallPieces, this.asksForPieces()));
    effect(() =>
      this.form.controls.birthDates.controls.forEach((date, at) =>
        enable(date, this.asksForBirthDate(at)),
      ),
    );
  }

  protected asksForBirthDate(person: number): boolean {
    return !!this.settings().own?.asksForBirthDates && this.entries().people?.[person] === 'Yes';
  }

  ngOnInit(): void {
    const { covers, own } = this.settings();
    for (const { kind } of covers)
      this.form.controls.covers.addControl(kind, coverForm('the sum insured'));
    const record = this.record();
    if (own) this.form.setControl('own', own.form);
    const entries = {
      ...contentsEntries(record.value(), covers),
      own: own?.entries(record.value()) ?? {},
    };
    this.form.setValue(record.draft(entries, this.form));
  }

  private markProblems(record: R): void {
    const { controls } = this.form.controls.covers;
    for (const [kind, text] of Object.entries(this.settings().fieldProblems?.(record) ?? {})) {
      if (text) controls[kind].controls.amount.setErrors({ [OF_STEP]: text });
    }
  }

  protected submit(): void {
    const { own, prepare, getQuoteForBuilding } = this.settings();
    const { extraCovers, root } = this.record().product;
    this.record().take(
      {
        waiting: 'Getting the price',
        enter: (record, entries) => {
          enterContents(record, entries as ContentsEntries);
          own?.enter(record, (entries as { own: O }).own);
        },
        asksCovers: extraCovers,
        prepare: (record) => {
          this.markProblems(record);
          return prepare(record);
        },
        send: getQuoteForBuilding,
        accept: takePrice,
        next: () => `${root}/selectPlan`,
      },
      this.form,
    );
  }
}
