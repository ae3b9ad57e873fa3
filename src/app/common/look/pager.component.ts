import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { IconComponent } from './icon.component';

/**
 * Buttons for the previous and the next page of a list. A disabled button keeps the focus, so that keyboard users don't
 * lose their place.
 */
@Component({
  selector: 'ui-pager',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIconButton, IconComponent],
  template: `
    <button
      matIconButton
      type="button"
      aria-label="Previous page"
      disabledInteractive
      [disabled]="page() === 1"
      (click)="page() > 1 && page.set(page() - 1)"
    >
      <ui-icon name="caret-left" />
    </button>
    <span aria-live="polite"
      >Page {{ page() }}{{ isPageCountKnown() ? ' of ' + pageCount() : '' }}</span
    >
    <button
      matIconButton
      type="button"
      aria-label="Next page"
      disabledInteractive
      [disabled]="page() === pageCount()"
      (click)="page() < pageCount() && page.set(page() + 1)"
    >
      <ui-icon name="caret-right" />
    </button>
  `,
  host: { role: 'navigation', 'aria-label': 'Pages' },
  styles: `
    :host {
      display: flex;
      justify-content: center;
      align-items: center;
      gap: 8px;
    }
  `,
})
export class PagerComponent {
  /** The number of pages, or `Infinity` if the back end doesn't report it. */
  readonly pageCount = input.required<number>();
  readonly page = model(1);
  protected readonly isPageCountKnown = computed(() => Number.isFinite(this.pageCount()));
}
