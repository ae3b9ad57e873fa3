/*
 * Shows one card at a time in a row that scrolls sideways. The row's scroll position is the source
 * of truth: buttons and wheel only ask the row to scroll, and its scroll events then update
 * `currentTestimonialIndex`, from which the buttons work out whether there is a neighbour. Swiping
 * therefore keeps the buttons right as well.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { IconComponent } from '../../../common/look/icon.component';
import { SectionComponent } from '../../../common/look/section.component';
import { Globals } from '../../../common/session/globals';

/** Customers' testimonials in a row of cards. Hidden if there are none. */
@Component({
  selector: 'app-testimonials',
  imports: [IconComponent, MatIconButton, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (testimonials.length) {
      <ui-section heading="What customers say">
        <span head>
          <button
            matIconButton
            type="button"
            aria-label="Previous"
            disabledInteractive
            [disabled]="!testimonials[currentTestimonialIndex() - 1]"
            (click)="scrollToTestimonial(currentTestimonialIndex() - 1)"
          >
            <ui-icon name="caret-left" />
          </button>
          <button
            matIconButton
            type="button"
            aria-label="Next"
            disabledInteractive
            [disabled]="!testimonials[currentTestimonialIndex() + 1]"
            (click)="scrollToTestimonial(currentTestimonialIndex() + 1)"
          >
            <ui-icon name="caret-right" />
          </button>
        </span>
        <ul
          #row
          tabindex="0"
          aria-label="What customers say"
          (scroll)="currentTestimonialIndex.set(getVisibleTestimonialIndex())"
          (wheel)="scrollWithWheel($event)"
        >
          @for (testimonial of testimonials; track $index) {
            <li class="thing">
              <blockquote>{{ testimonial.text }}</blockquote>
              <p class="small soft">{{ testimonial.customer }}</p>
            </li>
          }
        </ul>
      </ui-section>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    ul {
      display: flex;
      gap: 12px;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    li {
      flex: 0 0 calc(100% - 48px);
      scroll-snap-align: center;
      display: grid;
      align-content: space-between;
      gap: 12px;
    }
    li:only-child {
      flex-basis: 100%;
    }
    blockquote {
      margin: 0;
    }
    @media (prefers-reduced-motion: no-preference) {
      ul {
        scroll-behavior: smooth;
      }
    }
  `,
})
export class TestimonialsComponent {
  protected readonly testimonials = inject(Globals).Testimonials;
  /**
   * Set only by the row's scroll event, so it follows the movement and isn't changed by
   * `scrollToTestimonial` directly.
   */
  protected readonly currentTestimonialIndex = signal(0);
  /**
   * Reading this throws if there is no row, which is the case without testimonials. Check that
   * there are some before reading it.
   */
  private readonly testimonialRow = viewChild.required<ElementRef<HTMLElement>>('row');

  constructor() {
    // The left one of two middle cards: 3 cards give index 1, 4 cards also give 1. Without cards
    // the result is -1, which `scrollToTestimonial` ignores.
    const middle = Math.floor((this.testimonials.length - 1) / 2);
    // The row doesn't exist until the first rendering. "instant" overrides the smooth scrolling of
    // the styles, so the row doesn't visibly slide when the page opens.
    afterNextRender(() => this.scrollToTestimonial(middle, 'instant'));
  }

  protected scrollToTestimonial(index: number, behavior?: ScrollBehavior): void {
    // Ignores an index outside the list, and returns before the row is read, so an empty list
    // causes no error.
    if (!this.testimonials[index]) return;
    const { nativeElement: rowElement } = this.testimonialRow();
    // Treats all cards as equally wide shares of the row: with a width of 900 and 3 cards, index 2
    // gives 600. Scroll snapping then centres the card. Without `behavior`, the styles decide
    // whether the movement is smooth.
    rowElement.scrollTo({
      left: (rowElement.scrollWidth * index) / this.testimonials.length,
      behavior,
    });
  }

  protected getVisibleTestimonialIndex(): number {
    const { scrollLeft, scrollWidth } = this.testimonialRow().nativeElement;
    // The reverse of the calculation in `scrollToTestimonial`. Rounding picks the nearest card
    // during a movement: 290 of 900 with 3 cards gives 0.97, so index 1.
    return Math.round((scrollLeft / scrollWidth) * this.testimonials.length);
  }

  /** Lets the mouse wheel scroll the row of cards sideways. After the last card, the wheel scrolls the page again. */
  protected scrollWithWheel(event: WheelEvent): void {
    const nextIndex = this.currentTestimonialIndex() + Math.sign(event.deltaY);
    // Leaves the event to the browser if the movement is mainly sideways, which the row handles
    // itself, or if there is no card in that direction.
    if (Math.abs(event.deltaX) >= Math.abs(event.deltaY) || !this.testimonials[nextIndex]) return;
    event.preventDefault();
    this.scrollToTestimonial(nextIndex);
  }
}
