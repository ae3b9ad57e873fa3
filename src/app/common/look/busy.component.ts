import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';

@Component({
  selector: 'ui-busy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatProgressSpinner],
  template: `<div role="status">
    <mat-progress-spinner mode="indeterminate" diameter="40" strokeWidth="4" aria-hidden="true" />
    <p>{{ text() }}</p>
  </div>`,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: 2000;
      display: grid;
      place-items: center;
      background: light-dark(rgb(242 246 246 / 0.8), rgb(12 25 29 / 0.8));
    }
    div {
      display: grid;
      justify-items: center;
      gap: 16px;
      padding: 28px 36px;
      background: var(--panel);
      border-radius: 20px;
      box-shadow: 0 8px 32px rgb(12 42 49 / 0.18);
      font-weight: 600;
    }
  `,
})
export class BusyComponent {
  readonly text = input('One moment');
}
