/*
 * Lists the covers offered for the current quote, each with its switch, price and follow-up
 * questions. Shown values are read from the editor's current sale and changes are sent back to it,
 * so no answers are kept here. For a question, replacing an earlier answer goes through
 * chooseOption, while a first answer goes through applyAnswerAndReprice. A reason for declining a
 * cover takes the second path each time.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ChoiceListComponent } from '../../common/fields/choice-list.component';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { PricedChoice } from '../../common/quote/priced-choice';
import { QuoteEditor } from '../../common/quote/quote-editor';
import { SumSliderComponent } from '../../common/quote/sum-slider.component';
import { getMotorCovers, MotorCover } from './covers';
import { MotorRecord } from './motor.model';
import { MOTOR_EDITION } from './motor.service';

@Component({
  selector: 'app-motor-covers',
  imports: [
    ChoiceComponent,
    CoverComponent,
    ChoiceListComponent,
    SectionComponent,
    SumSliderComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = quoteEditor().currentSale.value();
    <ui-section heading="Extra covers">
      <div>
        @for (cover of offeredCovers(); track cover.name) {
          <ui-cover
            [name]="cover.name"
            [coverHint]="cover.getHint(quote)"
            [price]="quoteEditor().formatCoverPrice(cover)"
            [value]="cover.isOn(quote)"
            (valueChange)="quoteEditor().switchCover(cover, $event)"
          >
            @if (cover.isOn(quote) && hasQuestionsToShow(cover, quote)) {
              <div class="stack">
                @for (question of cover.questions ?? []; track question.label) {
                  @if (question.options(quote).length) {
                    <ui-choice
                      [label]="question.label"
                      [options]="question.options(quote)"
                      [value]="question.selection(quote)"
                      (valueChange)="
                        question.selection(quote)
                          ? quoteEditor().chooseOption(question, $event!)
                          : applyAnswerAndReprice(question, $event!)
                      "
                    />
                  }
                }
                @if (cover.sumChoice?.options(quote)?.length) {
                  <ui-sum-slider
                    [label]="cover.sumChoice!.label"
                    [sums]="cover.sumChoice!.options(quote)"
                    [value]="cover.sumChoice!.selection(quote)"
                    (valueChange)="quoteEditor().chooseOption(cover.sumChoice!, $event)"
                  />
                }
              </div>
            } @else if (!cover.isOn(quote) && cover.declineReason?.options(quote)?.length) {
              <div class="stack">
                <strong>{{ cover.declineReason!.label }}</strong>
                <ui-choice-list
                  [label]="cover.declineReason!.label"
                  [options]="cover.declineReason!.options(quote)"
                  [value]="cover.declineReason!.selection(quote)"
                  (valueChange)="applyAnswerAndReprice(cover.declineReason!, $event!)"
                />
              </div>
            }
          </ui-cover>
        }
        <ng-content />
      </div>
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class MotorCoversComponent {
  readonly quoteEditor = input.required<QuoteEditor<MotorRecord>>();
  /**
   * Read once in a field initializer, because inject works only in an injection context. Which of
   * these covers are shown is decided later by offeredCovers.
   */
  private readonly allCovers = getMotorCovers(inject(MOTOR_EDITION));

  /**
   * Prevents an empty box under a cover that is on. Roadside assistance, for example, has only the
   * question about the previous policy, which has no options when there was no such policy, so the
   * result is false.
   */
  protected hasQuestionsToShow(
    { questions = [], sumChoice }: MotorCover,
    record: MotorRecord,
  ): boolean {
    // The sum choice counts as one more question, because its slider alone is reason enough to
    // show the box.
    return [...questions, ...(sumChoice ? [sumChoice] : [])].some(
      (question) => question.options(record).length,
    );
  }

  /**
   * Applies an answer that was missing, for example the plan of a cover, and requests the price. Without the answer,
   * the insurer can't calculate it.
   */
  protected applyAnswerAndReprice<O>(question: PricedChoice<MotorRecord, O>, answer: string): void {
    const { currentSale } = this.quoteEditor();
    // The answer has to be in the sale before updatePrice is called, or the price would be
    // requested without it. void drops the result of choose, so the callback returns nothing to
    // editRecord.
    currentSale.editRecord((recordCopy) => void question.choose(recordCopy, answer));
    this.quoteEditor().updatePrice();
  }

  /**
   * Recomputed when the sale changes, because one answer can reveal another cover: choosing
   * accident cover for a paid driver makes its "More" cover appear. A cover without isOffered is
   * listed for every quote.
   */
  protected readonly offeredCovers = computed(() =>
    this.allCovers.filter(
      (cover) => cover.isOffered?.(this.quoteEditor().currentSale.value()) ?? true,
    ),
  );
}
