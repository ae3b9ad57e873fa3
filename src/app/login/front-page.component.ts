/*
 * Lays out a page with a picture, a heading, an intro, the page's own content and one link below
 * it. The texts and the link come in as inputs, and the content is projected. Once the page has
 * been rendered, it moves the focus to the first field or to the heading, depending on the device.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { FamilyArtComponent } from '../common/look/family-art.component';
import { LogoComponent } from '../common/look/logo.component';

/** The layout of pages without the app's header, such as the sign-in page. */
@Component({
  selector: 'app-front-page',
  imports: [FamilyArtComponent, LogoComponent, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <header>
      <ui-family-art />
      <p><ui-logo />Ravodod</p>
    </header>
    <main>
      <div>
        <h1 #heading tabindex="-1">{{ title() }}</h1>
        <p class="soft">{{ intro() }}</p>
      </div>
      <ng-content />
      <a [routerLink]="linkAddress()">{{ linkText() }}</a>
    </main>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-block-size: 100dvh;
      background: var(--panel);
    }
    header {
      position: relative;
      flex: none;
      block-size: 36dvh;
      min-block-size: 168px;
      max-block-size: 320px;
      overflow: clip;
      background: #0c2f37;
      color: #ffffff;
      --mark-ground: #1d5a66;
    }
    ui-family-art {
      position: absolute;
      inset: 56px 0 0;
    }
    header p {
      position: absolute;
      inset: 20px auto auto 20px;
      display: flex;
      align-items: center;
      gap: 12px;
      font-size: 1.375rem;
      font-weight: 700;
    }
    main {
      display: grid;
      gap: 24px;
      align-content: start;
      padding: 32px 20px;
      inline-size: 100%;
      max-inline-size: 440px;
      margin-inline: auto;
    }
    main > div {
      display: grid;
      gap: 6px;
    }
    a {
      justify-self: center;
      padding: 10px;
      font-weight: 600;
      text-decoration: none;
    }
    h1:focus {
      outline: none;
    }
    @media (min-width: 1024px) {
      :host {
        flex-direction: row;
      }
      header {
        inline-size: 50%;
        block-size: auto;
        max-block-size: none;
      }
      ui-family-art {
        inset: auto 0 0;
        aspect-ratio: 5 / 3;
      }
      header p {
        inset: 32px auto auto 32px;
      }
      main {
        align-content: center;
      }
    }
  `,
})
export class FrontPageComponent {
  readonly title = input.required<string>();
  readonly intro = input.required<string>();
  /**
   * The defaults suit pages that are reached from the sign-in. The sign-in page itself overrides
   * both the address and the text.
   */
  readonly linkAddress = input('/login');
  readonly linkText = input('Back to sign-in');
  /**
   * The heading has a tabindex of -1, so a script can focus it although the Tab key skips it.
   */
  private readonly headingElement = viewChild.required<ElementRef<HTMLElement>>('heading');

  /**
   * Runs once per instance. The sign-in page has a separate instance for its one-time code, so the
   * focus moves again at that step, while a change of the content within one instance leaves the
   * focus alone.
   */
  constructor() {
    // The fields are projected from another component's template, where a view query of this
    // component wouldn't find them. A search from the host element does.
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The inputs and the projected fields aren't in the page yet while the constructor runs.
    afterNextRender(() => {
      // Focuses the heading on phones, because a focused field would open the keyboard, which covers half of the page.
      const firstField =
        matchMedia('(pointer: fine)').matches &&
        element.querySelector<HTMLElement>('input:not([hidden])');
      // The variable is false without a precise pointer and null on a page without a visible
      // field. Both cases fall back to the heading. Without preventScroll, the browser could
      // scroll the picture out of view.
      (firstField || this.headingElement().nativeElement).focus({ preventScroll: true });
    });
  }
}
