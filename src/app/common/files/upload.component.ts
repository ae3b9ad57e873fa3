import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
} from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { IconComponent } from '../look/icon.component';
import { ChosenFile, documentType, formatsInWords } from './document';
import { FilesService } from './files.service';

/** One document: add it, look at it, replace it. A refused file says why, and another can follow. */
@Component({
  selector: 'ui-upload',
  imports: [IconComponent, MatButton, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-icon class="kind" [name]="file() ? 'check-circle-fill' : 'file-text'" />
    <div class="text">
      <strong>{{ label() }}</strong>
      <small class="soft" role="status">{{
        reading() ? 'Reading the file' : file() || hint() || taken()
      }}</small>
      @if (wrong()) {
        <small class="error" role="alert">{{ wrong() }}</small>
      }
      @if (lost() && last(); as sent) {
        <button
          matButton
          type="button"
          [attr.aria-label]="'Try again: ' + label()"
          (click)="chosen.emit(sent)"
        >
          Try again
        </button>
      }
    </div>
    @if (file()) {
      @if (!unseen()) {
        <button matButton type="button" [attr.aria-label]="'View ' + label()" (click)="view.emit()">
          View
        </button>
      }
      @if (!fixed()) {
        <button
          matIconButton
          type="button"
          [attr.aria-label]="(more() ? 'Add another file: ' : 'Replace ') + label()"
          disabledInteractive
          [disabled]="reading()"
          (click)="reading() || chooser.click()"
        >
          <ui-icon [name]="more() ? 'plus' : 'pencil-simple'" />
        </button>
      }
    } @else {
      <button
        matButton="outlined"
        type="button"
        [attr.aria-label]="'Add ' + label()"
        disabledInteractive
        [disabled]="reading()"
        (click)="reading() || chooser.click()"
      >
        Add
      </button>
    }
    <input
      #chooser
      type="file"
      hidden
      [accept]="accepted()"
      [attr.aria-label]="label()"
      (change)="take(chooser)"
    />
  `,
  host: {
    role: 'group',
    tabindex: '-1',
    '[attr.aria-label]': "file() ? label() + ': ' + file() : null",
    '[class.done]': '!!file()',
    '[class.wrong]': '!!wrong()',
    '[attr.data-label]': 'label()',
  },
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 12px;
      padding: 10px 10px 10px 14px;
      min-block-size: 68px;
      background: var(--panel);
      border: 1px dashed var(--edge);
      border-radius: var(--round);
      --mat-button-outlined-container-height: 44px;
    }
    :host(.done) {
      border: 1px solid var(--line);
    }
    :host(.wrong) {
      border: 2px solid var(--error);
      padding: 9px 9px 9px 13px;
    }
    :host(.done) .kind {
      color: var(--ok);
    }
    .kind {
      color: var(--text-soft);
    }
    .text {
      display: grid;
      flex: 1 1 min-content;
      min-inline-size: 0;
    }
    small {
      overflow-wrap: anywhere;
    }
    .error {
      color: var(--error);
      font-weight: 600;
    }
    button {
      flex: none;
    }
    button + button {
      margin-inline-start: -8px;
    }
  `,
})
export class UploadComponent {
  readonly label = input.required<string>();
  /** In place of the formats and the size that are taken */
  readonly hint = input('');
  /** The name of the document on file. */
  readonly file = input('');
  /** Once accepted it can only be looked at. */
  readonly fixed = input(false, { transform: booleanAttribute });
  /** The next file joins this one, and doesn't replace it. */
  readonly more = input(false);
  /** There is nothing that could be shown of it. */
  readonly unseen = input(false, { transform: booleanAttribute });
  readonly error = input('');
  /** No answer came to the last file: it can be sent once more. */
  readonly lost = input(false);
  readonly mostMegabytes = input(Infinity);
  /** Of file names, where more is taken than pictures and PDF. */
  readonly endings = input<readonly string[]>();
  readonly chosen = output<ChosenFile>();
  readonly view = output<void>();

  private readonly files = inject(FilesService);
  private readonly screen = inject(DestroyRef);
  private readonly usual = this.files.usualEndings();
  protected readonly taken = computed(() => {
    const formats = formatsInWords(this.usual);
    return this.mostMegabytes() < Infinity
      ? `${formats}, up to ${this.mostMegabytes()} MB`
      : formats;
  });
  protected readonly accepted = computed(() =>
    (
      this.endings()?.map((ending) => `.${ending}`) ??
      this.usual.map((ending) => documentType(`.${ending}`))
    ).join(),
  );
  protected readonly reading = signal(false);
  protected readonly last = signal<ChosenFile | undefined>(undefined);
  private readonly refusal = signal('');
  protected readonly wrong = computed(() => this.refusal() || this.error());

  constructor() {
    const row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const injector = inject(Injector);
    const hasFocus = () => row.contains(document.activeElement);
    // Once there is a file, "Add" goes, and would take the focus with it
    effect(() => {
      if (!this.file() || !hasFocus()) return;
      afterNextRender(() => hasFocus() || row.focus(), { injector });
    });
  }

  protected async take(chooser: HTMLInputElement): Promise<void> {
    const file = chooser.files?.[0];
    if (!file) return;
    this.refusal.set('');
    this.reading.set(true);
    const outcome = await this.files.read(file, this.mostMegabytes(), this.endings());
    if (this.screen.destroyed) return;
    this.reading.set(false);
    chooser.value = ''; // so that the same file can be chosen again
    if (!outcome.ok) return this.refusal.set(outcome.messages.join(', '));
    this.last.set(outcome.value);
    this.chosen.emit(outcome.value);
  }
}
