import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { MatSlideToggle } from '@angular/material/slide-toggle';

/** An optional cover: what it does, what it adds to the price, on or off. More about it stands below. */
@Component({
  selector: 'ui-cover',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatSlideToggle],
  template: `
    <mat-slide-toggle
      labelPosition="before"
      hideIcon
      [checked]="value()"
      (change)="value.set($event.checked)"
    >
      <span class="text">
        <span class="name">{{ name() }}</span>
        <small class="soft">{{ note() }}</small>
      </span>
      <span class="price">{{ price() }}</span>
    </mat-slide-toggle>
    <ng-content />
  `,
  styles: `
    :host {
      display: block;
    }
    :host(:not(:last-child)) {
      border-block-end: 1px solid var(--line);
    }
    mat-slide-toggle {
      display: block;
      --mat-slide-toggle-track-outline-color: var(--edge);
      --mat-slide-toggle-unselected-handle-color: var(--edge);
    }
    :host ::ng-deep .mdc-form-field {
      display: flex;
      inline-size: 100%;
    }
    :host ::ng-deep .mdc-label {
      flex: 1;
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 12px 14px 12px 0;
      margin: 0;
      min-inline-size: 0;
      cursor: pointer;
    }
    .text {
      display: grid;
      flex: 1;
    }
    .name {
      font-weight: 600;
    }
    .price {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
  `,
})
export class CoverComponent {
  readonly name = input.required<string>();
  readonly note = input('');
  readonly price = input('');
  readonly value = model(false);
}
