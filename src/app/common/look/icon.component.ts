import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IconName } from './icon-names';
import iconsUrl from './icons.svg' with { loader: 'file' };

@Component({
  selector: 'ui-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<svg aria-hidden="true" focusable="false">
    <use [attr.href]="iconsUrl + '#' + name()" />
  </svg>`,
  host: { class: 'mat-icon' },
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      inline-size: var(--icon, 24px);
      block-size: var(--icon, 24px);
    }
    svg {
      display: block;
      inline-size: 100%;
      block-size: 100%;
      fill: currentColor;
    }
  `,
})
export class IconComponent {
  readonly name = input.required<IconName>();
  /** The URL of the file with all icons. Browsers can cache it, because its name changes with its content. */
  protected readonly iconsUrl = iconsUrl;
}
