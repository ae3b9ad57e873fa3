import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IconName } from './icon-names';
import { IconComponent } from './icon.component';

export type MessageKind = 'error' | 'warn' | 'ok' | 'info';

const ICONS: Record<MessageKind, IconName> = {
  error: 'warning-circle-fill',
  warn: 'warning-fill',
  ok: 'check-circle-fill',
  info: 'info-fill',
};

@Component({
  selector: 'ui-message',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent],
  template: `<ui-icon [name]="icon()" />
    <div><ng-content /></div>`,
  host: { '[class]': 'kind()', '[attr.role]': "kind() === 'error' ? 'alert' : 'status'" },
  styles: `
    :host {
      display: flex;
      gap: 12px;
      padding: 14px 16px;
      border-radius: var(--round);
      background: var(--tint);
      color: var(--text);
    }
    ui-icon {
      color: var(--accent);
    }
    :host(.error) {
      background: var(--error-tint);
    }
    :host(.error) ui-icon {
      color: var(--error);
    }
    :host(.warn) {
      background: var(--warn-tint);
    }
    :host(.warn) ui-icon {
      color: var(--warn);
    }
    :host(.ok) {
      background: var(--ok-tint);
    }
    :host(.ok) ui-icon {
      color: var(--ok);
    }
    div {
      min-inline-size: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class MessageComponent {
  readonly kind = input<MessageKind>('info');
  protected readonly icon = computed(() => ICONS[this.kind()]);
}
