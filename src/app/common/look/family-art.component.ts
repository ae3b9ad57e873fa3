/*
 * Draws a decorative picture of four figures in front of three half discs, which share the centre
 * (200, 240) and have the radii 220, 158 and 104. Screen readers skip it. In a box of another
 * shape, `slice` fills the box and crops the rest, while `xMidYMax` keeps the figures at the
 * bottom edge visible.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'ui-family-art',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: ` <svg viewBox="0 0 400 240" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
    <path d="M-20 240a220 220 0 0 1 440 0z" fill="#14434d" />
    <path d="M42 240a158 158 0 0 1 316 0z" fill="#1d5a66" />
    <path d="M96 240a104 104 0 0 1 208 0z" fill="#ffb627" />
    <g fill="#0c2f37">
      <path
        d="M122 240a21 21 0 0 1 42 0zM168 240a21 21 0 0 1 42 0zM214 240a15 15 0 0 1 30 0zM248 240a15 15 0 0 1 30 0z"
      />
      <circle cx="143" cy="204" r="11.5" />
      <circle cx="189" cy="204" r="11.5" />
      <circle cx="229" cy="213.500" r="8.500" />
      <circle cx="263" cy="213.500" r="8.500" />
    </g>
  </svg>`,
  styles: `
    :host {
      display: block;
      overflow: clip;
      background: #0c2f37;
    }
    svg {
      display: block;
      inline-size: 100%;
      block-size: 100%;
    }
  `,
})
export class FamilyArtComponent {}
