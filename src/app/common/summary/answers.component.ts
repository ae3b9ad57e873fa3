/*
 * Splits one list of asked questions by whether `who` is empty, and shows the two groups in
 * different ways. Questions with a text in `who` are listed openly with that text, while the
 * others sit in a collapsed block whose heading depends on whether the first group has entries.
 * Both groups are computed from the same input, so a question is in exactly one of them and keeps
 * its place in the order. An empty list shows nothing.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IconComponent } from '../look/icon.component';
import { AskedQuestion } from './asked-questions';

/** Lists the questions that were answered with "Yes". The questions answered with "No" can be expanded below them. */
@Component({
  selector: 'ui-answers',
  imports: [IconComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (questionsAnsweredYes().length) {
      <dl>
        @for (question of questionsAnsweredYes(); track question.ask) {
          <div>
            <dt>{{ question.ask }}</dt>
            <dd>{{ question.who }}</dd>
          </div>
        }
      </dl>
    }
    @if (questionsAnsweredNo().length) {
      <details>
        <summary>
          <ui-icon name="caret-down" />
          {{
            questionsAnsweredYes().length ? 'All other answers are “No”' : 'All answers are “No”'
          }}
        </summary>
        <ul>
          @for (question of questionsAnsweredNo(); track question.ask) {
            <li>{{ question.ask }} <strong>No</strong></li>
          }
        </ul>
      </details>
    }
  `,
  styles: `
    dl > div {
      padding-block: 7px;
      border-block-end: 1px solid var(--line);
    }
    dt {
      color: var(--text-soft);
    }
    dd,
    strong {
      font-weight: 600;
    }
    summary {
      display: flex;
      gap: 8px;
      min-block-size: 44px;
      padding-block: 10px;
      cursor: pointer;
    }
    summary::-webkit-details-marker {
      display: none;
    }
    ui-icon {
      --icon: 18px;
      margin-block-start: 3px;
      color: var(--accent);
    }
    [open] ui-icon {
      transform: rotate(180deg);
    }
    li {
      padding-block: 6px;
      color: var(--text-soft);
    }
    strong {
      color: var(--text);
    }
  `,
})
export class AnswersComponent {
  /**
   * The template tracks the rows by `ask`, so each text should occur only once in the list.
   */
  readonly questions = input.required<readonly AskedQuestion[]>();
  /**
   * For `who` values of "Arvind", "" and "Yes", this keeps the first and third question, and
   * `questionsAnsweredNo` gets the second.
   */
  protected readonly questionsAnsweredYes = computed(() =>
    this.questions().filter(({ who: peopleWithYes }) => peopleWithYes),
  );
  protected readonly questionsAnsweredNo = computed(() =>
    this.questions().filter(({ who: peopleWithYes }) => !peopleWithYes),
  );
}
