import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  OnDestroy,
  signal,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { IconComponent } from './icon.component';

const SLOW_AFTER_MS = 10_000;

/**
 * An overlay that covers the page while the user has to wait. It takes the focus, so that the user can't type into the
 * fields below, and returns it afterwards.
 */
@Component({
  selector: 'ui-busy',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent, MatProgressSpinner],
  template: `<div role="status">
    <mat-progress-spinner mode="indeterminate" diameter="40" strokeWidth="4" aria-hidden="true" />
    <ui-icon name="clock" />
    <p>{{ text() }}</p>
    @if (isConnectionSlow()) {
      <p class="slow">Your connection is slow</p>
    }
  </div>`,
  host: {
    tabindex: '-1',
    '(keydown.tab)': '$event.preventDefault()',
    '(keydown.shift.tab)': '$event.preventDefault()',
  },
  styles: `
    :host {
      outline: none;
      position: fixed;
      inset: 0;
      z-index: 2000;
      display: grid;
      place-items: center;
      background: color-mix(in srgb, var(--page) 80%, transparent);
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
      text-align: center;
    }
    .slow {
      font-weight: 400;
    }
    ui-icon {
      --icon: 40px;
      color: var(--accent);
    }
    @media (prefers-reduced-motion: no-preference) {
      ui-icon {
        display: none;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      mat-progress-spinner {
        display: none;
      }
    }
  `,
})
export class BusyComponent implements OnDestroy {
  readonly text = input('One moment');
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The element that had the focus, and the focusable elements around it, in case it is removed in the meantime. */
  private readonly elementsToRefocus: Element[] = [];

  protected readonly isConnectionSlow = signal(false);

  constructor() {
    effect((onCleanup) => {
      this.text(); // restarts the timer for each request
      this.isConnectionSlow.set(false);
      const slowTimer = setTimeout(() => this.isConnectionSlow.set(true), SLOW_AFTER_MS);
      onCleanup(() => clearTimeout(slowTimer));
    });
    afterNextRender(() => {
      let focusedElement = document.activeElement;
      while (focusedElement) {
        this.elementsToRefocus.push(focusedElement);
        focusedElement = focusedElement.parentElement?.closest('[tabindex="-1"]') ?? null;
      }
      this.hostElement.focus();
    });
  }

  ngOnDestroy(): void {
    const elementToFocus = this.elementsToRefocus.find((element) => element.isConnected);
    if (elementToFocus instanceof HTMLElement) elementToFocus.focus({ preventScroll: true });
  }
}
