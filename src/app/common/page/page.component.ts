import { ChangeDetectionStrategy, Component, effect, inject, input } from '@angular/core';
import { IconComponent } from './icon.component';
import { PageHead } from './page-head';

@Component({
  selector: 'ui-page',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [IconComponent],
  template: `
    @if (steps().length) {
      <nav class="rail" aria-label="Steps">
        <ol>
          @for (s of steps(); track s) {
            <li
              [class.done]="$index + 1 < step()"
              [class.now]="$index + 1 === step()"
              [attr.aria-current]="$index + 1 === step() ? 'step' : null"
            >
              <span class="dot">
                @if ($index + 1 < step()) {
                  <ui-icon name="check" />
                } @else {
                  {{ $index + 1 }}
                }</span
              >{{ s }}
            </li>
          }
        </ol>
      </nav>
    }
    <main>
      <ng-content select="ui-message[top]" />
      <div class="title">
        <h1 tabindex="-1">{{ title() }}</h1>
        @if (lead()) {
          <p class="soft">{{ lead() }}</p>
        }
      </div>
      <ng-content />
    </main>
    <ng-content select="ui-quote-bar" />
  `,
  host: { '[class.road]': 'steps().length' },
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      flex: 1;
    }
    main {
      flex: 1;
      display: grid;
      align-content: start;
      gap: 32px;
      padding: 24px var(--gutter) 40px;
      inline-size: 100%;
      max-inline-size: 720px;
      margin-inline: auto;
    }
    .title {
      display: grid;
      gap: 6px;
    }
    h1:focus {
      outline: none;
    }
    .rail {
      display: none;
    }
    @media (min-width: 1024px) {
      :host {
        display: grid;
        grid-template-columns: minmax(0, 1fr) 336px;
        gap: 48px;
        align-items: start;
        inline-size: 100%;
        max-inline-size: 1040px;
        margin-inline: auto;
        padding: 40px 32px;
      }
      :host(.road) {
        grid-template-columns: 176px minmax(0, 1fr) 336px;
        max-inline-size: 1280px;
      }
      :host(.narrow) {
        grid-template-columns: minmax(0, 1fr);
        max-inline-size: 560px;
      }
      :host(.wide) {
        grid-template-columns: minmax(0, 1fr);
        max-inline-size: 1280px;
      }
      main {
        padding: 0;
        margin: 0;
        max-inline-size: none;
        min-inline-size: 0;
      }
      .rail {
        display: block;
        position: sticky;
        inset-block-start: 40px;
      }
      ol {
        display: grid;
        gap: 4px;
      }
      li {
        display: flex;
        align-items: center;
        gap: 12px;
        min-block-size: 44px;
        color: var(--text-soft);
      }
      .dot {
        display: grid;
        place-items: center;
        inline-size: 28px;
        block-size: 28px;
        border-radius: 50%;
        border: 1.5px solid var(--edge);
        font-size: 0.875rem;
        font-weight: 600;
        --icon: 16px;
      }
      .done .dot {
        border-color: var(--accent);
        color: var(--accent);
      }
      .now {
        color: var(--text);
        font-weight: 650;
      }
      .now .dot {
        background: var(--accent);
        border-color: var(--accent);
        color: var(--mat-sys-on-primary);
      }
    }
  `,
})
export class PageComponent {
  readonly product = input('');
  readonly steps = input<string[]>([]);
  readonly step = input(0);
  readonly title = input.required<string>();
  readonly lead = input('');
  constructor() {
    const head = inject(PageHead).head;
    effect(() =>
      head.set(
        this.product() ? { product: this.product(), step: this.step(), steps: this.steps() } : null,
      ),
    );
  }
}
