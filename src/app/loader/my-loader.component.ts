import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LoaderService } from './loader.service';

/**
 * A thin line at the top of the screen while something loads. It appears with a delay, so that quick replies don't show
 * it.
 */
@Component({
  selector: 'app-my-loader',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@if (isLoading()) {
    <i></i>
  }`,
  host: { 'aria-hidden': 'true' },
  styles: `
    i {
      position: fixed;
      inset: 0 0 auto;
      z-index: 3000;
      block-size: 3px;
      /* The page color behind the line keeps it visible on the dark header of the home screen */
      background: linear-gradient(90deg, transparent, var(--accent), transparent) 0 / 50% repeat-x
        var(--page);
      pointer-events: none;
      animation:
        appear 0.2s 0.3s backwards,
        run 1.2s linear infinite;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
    @keyframes run {
      to {
        background-position: 100vw;
      }
    }
  `,
})
export class MyLoaderComponent {
  protected readonly isLoading = inject(LoaderService).isLoading;
}
