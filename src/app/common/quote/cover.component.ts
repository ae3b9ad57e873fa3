import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { createFormSignal } from '../fields/control-state';

/** Switch for an optional cover, with the cover's price. The component's content is shown below the switch. */
@Component({
  selector: 'ui-cover',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatSlideToggle],
  template: `
    <mat-slide-toggle
      labelPosition="before"
      hideIcon
      [checked]="isCoverOn()"
      [disabled]="!!lockReason()"
      (change)="switchCover($event.checked)"
    >
      <span class="text">
        <span class="name">{{ name() }}</span>
        <small class="soft">{{ lockReason() || coverHint() }}</small>
      </span>
      @if (price() !== undefined) {
        <span class="price">{{ price() }}</span>
      }
    </mat-slide-toggle>
    <div class="more"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      contain: inline-size; /* else a long name would widen the page */
    }
    :host(:first-child) {
      margin-block-start: -10px;
    }
    :host(:not(:last-child)) {
      border-block-end: 1px solid var(--line);
    }
    mat-slide-toggle {
      display: block;
      --mat-slide-toggle-track-outline-color: var(--edge);
      --mat-slide-toggle-unselected-handle-color: var(--edge);
      --mat-slide-toggle-disabled-track-opacity: 0.5; /* shows that a locked cover is on */
    }
    :host ::ng-deep .mdc-form-field {
      display: flex;
      inline-size: 100%;
    }
    :host ::ng-deep .mdc-label {
      flex: 1;
      display: flex;
      flex-wrap: wrap; /* with a large font, the price moves below the name */
      align-items: center;
      gap: 4px 12px;
      padding: 12px 14px 12px 0;
      margin: 0;
      min-inline-size: 0;
      cursor: pointer;
    }
    .more:not(:empty) {
      padding-block-end: 16px;
    }
    .text {
      flex: 1 1 min-content;
      min-inline-size: 0;
      overflow-wrap: break-word;
    }
    .text > * {
      display: block; /* in a grid, a long name would not break */
    }
    .name {
      font-weight: 600;
    }
    small {
      white-space: pre-line;
    }
    .price {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
      min-inline-size: 4.5rem; /* reserves the space until the price is known */
      text-align: end;
    }
  `,
})
export class CoverComponent {
  readonly name = input.required<string>();
  readonly coverHint = input('');
  /** The formatted price, or '' until it is known. Not set for switches that never show a price. */
  readonly price = input<string>();
  /** Set this to disable the switch. The text tells the user why. */
  readonly lockReason = input('');
  /** The form control that holds "Yes" or "No". Outside a form, use `value` instead. */
  readonly control = input<FormControl<string>>();
  readonly value = input(false);
  /** Emits when the user switches the cover on or off, with or without `control`. */
  readonly valueChange = output<boolean>();
  protected readonly isCoverOn = createFormSignal(this.control, (control) =>
    control ? control.value === 'Yes' : this.value(),
  );

  protected switchCover(isOn: boolean): void {
    this.control()?.setValue(isOn ? 'Yes' : 'No');
    this.valueChange.emit(isOn);
  }
}
