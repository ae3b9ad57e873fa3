/*
 * Lays out a part of a page under a heading, with an optional hint. Projected content with the
 * `head` attribute goes beside the heading, and everything else below it. The host is a group that
 * takes its accessible name from the heading through a shared ID, unless the content already
 * brings its own group with that label.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * Shared by all sections, so that two of them on one page don't get the same ID.
 */
let lastId = 0;
@Component({
  selector: 'ui-section',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="head">
      <div>
        <h2 [id]="sectionId">{{ heading() }}</h2>
        @if (hint()) {
          <p class="small soft">{{ hint() }}</p>
        }
      </div>
      <span class="act"><ng-content select="[head]" /></span>
    </div>
    <ng-content />
  `,
  host: {
    '[attr.role]': "hasSingleOptionGroup() ? null : 'group'",
    '[attr.aria-labelledby]': 'hasSingleOptionGroup() ? null : sectionId',
  },
  styles: `
    :host {
      display: grid;
      gap: 16px;
      min-inline-size: 0;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 12px;
      min-block-size: 28px;
    }
    .head > div {
      flex: 1 1 min-content;
      display: grid;
      gap: 2px;
    }
    p {
      white-space: pre-line;
    }
    .act {
      display: flex; /* otherwise the buttons stand lower than the heading */
      margin: -9px -8px -9px 0;
    }
  `,
})
export class SectionComponent {
  readonly heading = input.required<string>();
  /**
   * Line breaks in the hint are kept, and an empty hint renders no paragraph.
   */
  readonly hint = input('');
  /**
   * Set if the section has only one group of options, with the same label as the heading. Otherwise, screen readers
   * would read the label twice.
   */
  readonly hasSingleOptionGroup = input(false, { transform: booleanAttribute });
  /**
   * Fixed once per instance: the first section gets `section-1`, the next `section-2`.
   */
  protected readonly sectionId = `section-${++lastId}`;
}
