/*
 * Star rating from 1 to 5 on native radio buttons, so that the browser supplies grouping and
 * keyboard control. A change writes the star to the two-way `value`, from which the template
 * derives both the checked button and the filled stars.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { IconComponent } from '../common/look/icon.component';

/**
 * Shared by the instances, because radio buttons of the same name would deselect each other across
 * two ratings.
 */
let lastId = 0;

@Component({
  selector: 'app-rating',
  imports: [IconComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <fieldset>
      <legend>{{ label() }}</legend>
      @for (star of starValues; track star) {
        <label [class.active]="star <= value()">
          <input
            type="radio"
            [name]="radioGroupName"
            [attr.aria-label]="star === 1 ? '1 star' : star + ' stars'"
            [checked]="star === value()"
            (change)="value.set(star)"
          />
          <ui-icon [name]="star <= value() ? 'star-fill' : 'star'" />
        </label>
      }
    </fieldset>
  `,
  styleUrl: '../common/fields/options.css',
  styles: `
    fieldset {
      display: flex;
      margin-inline-start: -8px;
      --icon: 28px;
    }
    legend {
      padding: 0 8px;
      font-weight: 600;
    }
    label {
      place-items: center;
      inline-size: 44px;
      block-size: 44px;
      color: var(--edge);
    }
    .active {
      color: var(--accent);
    }
    input:focus-visible + ui-icon {
      outline: 3px solid var(--accent);
      outline-offset: 2px;
      border-radius: 6px;
    }
  `,
})
export class RatingComponent {
  readonly label = input.required<string>();
  /**
   * With 0, no button is checked and no star is filled.
   */
  readonly value = model(0);
  protected readonly starValues = [1, 2, 3, 4, 5];
  protected readonly radioGroupName = `rating-${++lastId}`;
}
