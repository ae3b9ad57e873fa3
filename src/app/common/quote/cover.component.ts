import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { formSignal } from '../fields/control-state';

/** An optional cover: what it does, what it adds to the price, on or off. More about it stands below. */
@Component({
  selector: 'ui-cover',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatSlideToggle],
  template: `
    <mat-slide-toggle
      labelPosition="before"
      hideIcon
      [checked]="isOn()"
      [disabled]="!!lockReason()"
      (change)="toggle($event.checked)"
    >
      <span class="text">
        <span class="name">{{ name() }}</span>
        <small class="soft">{{ lockReason() || note() }}</small>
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
      --mat-slide-toggle-disabled-track-opacity: 0.5; /* a locked cover must be seen to be on */
    }
    :host ::ng-deep .mdc-form-field {
      display: flex;
      inline-size: 100%;
    }
    :host ::ng-deep .mdc-label {
      flex: 1;
      display: flex;
      flex-wrap: wrap; /* with large letters, the price stands below */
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
      min-inline-size: 4.5rem; /* also before it is known: nothing moves then */
      text-align: end;
    }
  `,
})
export class CoverComponent {
  readonly name = input.required<string>();
  readonly note = input('');
  /** Empty as long as nobody knows it. */
  readonly price = input<string>();
  /** Why it stays as it is. */
  readonly lockReason = input('');
  /** In a form, the control with "Yes" or "No"; elsewhere the value. */
  readonly control = input<FormControl<string>>();
  readonly value = input(false);
  /** Each time it is turned, also in a form. */
  readonly valueChange = output<boolean>();
  protected readonly isOn = formSignal(this.control, (control) =>
    control ? control.value === 'Yes' : this.value(),
  );

  protected toggle(isOn: boolean): void {
    this.control()?.setValue(isOn ? 'Yes' : 'No');
    this.valueChange.emit(isOn);
  }
}
