import {
  ChangeDetectionStrategy,
  Component,
  computed,
  HostAttributeToken,
  inject,
  input,
} from '@angular/core';
import { IconName } from './icon-names';
import { IconComponent } from './icon.component';

export type MessageKind = 'error' | 'warn' | 'ok' | 'info';

const ICON_BY_KIND: Record<MessageKind, IconName> = {
  error: 'warning-circle-fill',
  warn: 'warning-fill',
  ok: 'check-circle-fill',
  info: 'info-fill',
};

@Component({
  selector: 'ui-message',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent],
  template: `<ui-icon [name]="iconName()" />
    <div><ng-content /></div>`,
  host: { '[class]': 'kind()', '[attr.role]': 'ariaRole()' },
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
  /** Whether the message is above the page's title. Screen readers then read it together with the title. */
  private readonly isAboveTitle =
    inject(new HostAttributeToken('top'), { optional: true }) !== null;
  protected readonly iconName = computed(() => ICON_BY_KIND[this.kind()]);
  /**
   * The `role` attribute from the template, if any. Set it for a message that gets the focus. Otherwise, screen readers
   * would read an error message twice.
   */
  private readonly roleAttribute = inject(new HostAttributeToken('role'), { optional: true });
  protected readonly ariaRole = computed(() => {
    if (this.roleAttribute) return this.roleAttribute;
    if (this.kind() === 'error') return 'alert';
    return this.isAboveTitle ? null : 'status';
  });
}
