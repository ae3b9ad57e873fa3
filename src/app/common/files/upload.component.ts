import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { IconComponent } from '../page/icon.component';

@Component({
  selector: 'ui-upload',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, IconComponent],
  template: `
    <ui-icon class="kind" [name]="file() ? 'check-circle-fill' : 'file-text'" />
    <div class="text">
      <strong>{{ label() }}</strong><small class="soft">{{ file() || hint() }}</small>
    </div>
    @if (file()) {
      <button matButton type="button" [attr.aria-label]="'View ' + label()">View</button>
    } @else {
      <button matButton="outlined" type="button" [attr.aria-label]="'Add ' + label()">Add</button>
    }
  `,
  host: { '[class.done]': '!!file()' },
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 10px 10px 10px 14px;
      min-block-size: 68px;
      background: var(--panel);
      border: 1px dashed var(--edge);
      border-radius: var(--round);
    }
    :host(.done) {
      border: 1px solid var(--line);
    }
    :host(.done) .kind {
      color: var(--ok);
    }
    .kind {
      color: var(--text-soft);
    }
    .text {
      display: grid;
      flex: 1;
      min-inline-size: 0;
    }
    small {
      overflow: hidden;
      text-overflow: ellipsis;
    }
    button {
      --mat-button-outlined-container-height: 44px;
    }
  `,
})
export class UploadComponent {
  readonly label = input.required<string>();
  readonly hint = input('JPG, PNG or PDF');
  readonly file = input('');
}
