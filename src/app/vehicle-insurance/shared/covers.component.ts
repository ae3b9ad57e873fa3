import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ChoiceComponent } from '../../common/fields/choice.component';
import { PickComponent } from '../../common/fields/pick.component';
import { SectionComponent } from '../../common/look/section.component';
import { CoverComponent } from '../../common/quote/cover.component';
import { PriceDesk } from '../../common/quote/price-desk';
import { PricedChoice } from '../../common/quote/priced-choice';
import { SumSliderComponent } from '../../common/quote/sum-slider.component';
import { coversOf, MotorCover } from './covers';
import { MotorRecord } from './motor.model';
import { MOTOR } from './motor.service';

/** The optional covers, each with what has to be known about it. */
@Component({
  selector: 'app-motor-covers',
  imports: [ChoiceComponent, CoverComponent, PickComponent, SectionComponent, SumSliderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let quote = desk().record.value();
    <ui-section heading="Extra covers">
      <div>
        @for (cover of offered(); track cover.name) {
          <ui-cover
            [name]="cover.name"
            [note]="cover.note(quote)"
            [price]="desk().addedBy(cover)"
            [value]="cover.isOn(quote)"
            (valueChange)="desk().turn(cover, $event)"
          >
            @if (cover.isOn(quote) && asksMore(cover, quote)) {
              <div class="stack">
                @for (question of cover.asks ?? []; track question.label) {
                  @if (question.options(quote).length) {
                    <ui-choice
                      [label]="question.label"
                      [options]="question.options(quote)"
                      [value]="question.of(quote)"
                      (valueChange)="
                        question.of(quote)
                          ? desk().choose(question, $event!)
                          : answer(question, $event!)
                      "
                    />
                  }
                }
                @if (cover.sum?.options(quote)?.length) {
                  <ui-sum-slider
                    [label]="cover.sum!.label"
                    [sums]="cover.sum!.options(quote)"
                    [value]="cover.sum!.of(quote)"
                    (valueChange)="desk().choose(cover.sum!, $event)"
                  />
                }
              </div>
            } @else if (!cover.isOn(quote) && cover.whyNot?.options(quote)?.length) {
              <div class="stack">
                <strong>{{ cover.whyNot!.label }}</strong>
                <ui-pick
                  [label]="cover.whyNot!.label"
                  [options]="cover.whyNot!.options(quote)"
                  [value]="cover.whyNot!.of(quote)"
                  (valueChange)="answer(cover.whyNot!, $event!)"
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
  readonly desk = input.required<PriceDesk<MotorRecord>>();
  private readonly covers = coversOf(inject(MOTOR));

  protected asksMore({ asks = [], sum }: MotorCover, quote: MotorRecord): boolean {
    return [...asks, ...(sum ? [sum] : [])].some((one) => one.options(quote).length);
  }

  /** The price waits for an answer, whichever it is, and then tells what the switch has changed. */
  protected answer<O>(question: PricedChoice<MotorRecord, O>, option: string): void {
    const { record } = this.desk();
    record.change((copy) => void question.choose(copy, option));
    this.desk().reprice();
  }

  protected readonly offered = computed(() =>
    this.covers.filter((cover) => cover.isOffered?.(this.desk().record.value()) ?? true),
  );
}
