/*
 * Draws the logo, an arch on a rounded square, hidden from screen readers. The arch has an outer
 * radius of 14 and an inner one of 6, and surrounding styles can recolour the square through
 * `--mark-ground`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'ui-logo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<svg viewBox="0 0 40 40" aria-hidden="true">
    <rect width="40" height="40" rx="11" fill="var(--mark-ground, #0c2f37)" />
    <path d="M6 29a14 14 0 0 1 28 0h-8a6 6 0 0 0-12 0z" fill="#ffb627" />
  </svg>`,
  styles: `
    :host {
      display: inline-flex;
      inline-size: 32px;
      block-size: 32px;
    }
    svg {
      inline-size: 100%;
      block-size: 100%;
    }
  `,
})
export class LogoComponent {}
