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
import { ChosenFile, getFileFormatsText, getSafeMimeType } from './document';
import { FilesService } from './files.service';

/** A row for one document, which the user can add, view and replace. If a file is refused, the row says why. */
@Component({
  selector: 'ui-upload',
  imports: [IconComponent, MatButton, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-icon class="kind" [name]="fileName() ? 'check-circle-fill' : 'file-text'" />
    <div class="text">
      <strong>{{ label() }}</strong>
      <small class="soft" role="status">{{
        isReadingFile() ? 'Reading the file' : fileName() || hint() || defaultHint()
      }}</small>
      @if (errorText()) {
        <small class="error" role="alert">{{ errorText() }}</small>
      }
      @if (canResend() && lastChosenFile(); as sent) {
        <button
          matButton
          type="button"
          [attr.aria-label]="'Try again: ' + label()"
          (click)="fileChosen.emit(sent)"
        >
          Try again
        </button>
      }
    </div>
    @if (fileName()) {
      @if (!hidesViewButton()) {
        <button
          matButton
          type="button"
          [attr.aria-label]="'View ' + label()"
          (click)="viewClicked.emit()"
        >
          View
        </button>
      }
      @if (!isReadOnly()) {
        <button
          matIconButton
          type="button"
          [attr.aria-label]="(allowsSeveralFiles() ? 'Add another file: ' : 'Replace ') + label()"
          disabledInteractive
          [disabled]="isReadingFile()"
          (click)="isReadingFile() || chooser.click()"
        >
          <ui-icon [name]="allowsSeveralFiles() ? 'plus' : 'pencil-simple'" />
        </button>
      }
    } @else {
      <button
        matButton="outlined"
        type="button"
        [attr.aria-label]="'Add ' + label()"
        disabledInteractive
        [disabled]="isReadingFile()"
        (click)="isReadingFile() || chooser.click()"
      >
        Add
      </button>
    }
    <input
      #chooser
      type="file"
      hidden
      [accept]="acceptAttribute()"
      [attr.aria-label]="label()"
      (change)="readAndEmitFile(chooser)"
    />
  `,
  host: {
    role: 'group',
    tabindex: '-1',
    '[attr.aria-label]': "fileName() ? label() + ': ' + fileName() : null",
    '[class.done]': '!!fileName()',
    '[class.wrong]': '!!errorText()',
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
  /** Shown while there is no file. By default, the accepted formats and the maximum size. */
  readonly hint = input('');
  readonly fileName = input('');
  /** Whether the user can only view the document. Set this once it was accepted. */
  readonly isReadOnly = input(false, { transform: booleanAttribute });
  /** Whether the user can add more files. Otherwise, a new file replaces the current one. */
  readonly allowsSeveralFiles = input(false);
  /** Whether to hide the "View" button. Set this if the app can't open the document. */
  readonly hidesViewButton = input(false, { transform: booleanAttribute });
  readonly error = input('');
  /** Whether the user can send the last file again. Set this if its upload got no reply. */
  readonly canResend = input(false);
  readonly maxMegabytes = input(Infinity);
  /** By default, the extensions of pictures and PDFs. */
  readonly acceptedExtensions = input<readonly string[]>();
  readonly fileChosen = output<ChosenFile>();
  readonly viewClicked = output<void>();

  private readonly filesService = inject(FilesService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly defaultExtensions = this.filesService.getDefaultExtensions();
  protected readonly defaultHint = computed(() => {
    const formats = getFileFormatsText(this.defaultExtensions);
    return this.maxMegabytes() < Infinity ? `${formats}, up to ${this.maxMegabytes()} MB` : formats;
  });
  protected readonly acceptAttribute = computed(() =>
    (
      this.acceptedExtensions()?.map((extension) => `.${extension}`) ??
      this.defaultExtensions.map((defaultExtension) => getSafeMimeType(`.${defaultExtension}`))
    ).join(),
  );
  protected readonly isReadingFile = signal(false);
  protected readonly lastChosenFile = signal<ChosenFile | undefined>(undefined);
  private readonly fileReadError = signal('');
  protected readonly errorText = computed(() => this.fileReadError() || this.error());

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const injector = inject(Injector);
    const hasFocus = () => element.contains(document.activeElement);
    // Keeps the focus in this row, because the "Add" button disappears once there is a file.
    effect(() => {
      if (!this.fileName() || !hasFocus()) return;
      afterNextRender(() => hasFocus() || element.focus(), { injector });
    });
  }

  protected async readAndEmitFile(fileInput: HTMLInputElement): Promise<void> {
    const file = fileInput.files?.[0];
    if (!file) return;
    this.fileReadError.set('');
    this.isReadingFile.set(true);
    const outcome = await this.filesService.readChosenFile(
      file,
      this.maxMegabytes(),
      this.acceptedExtensions(),
    );
    if (this.destroyRef.destroyed) return;
    this.isReadingFile.set(false);
    fileInput.value = ''; // so that the same file can be chosen again
    if (!outcome.ok) return this.fileReadError.set(outcome.messages.join(', '));
    this.lastChosenFile.set(outcome.value);
    this.fileChosen.emit(outcome.value);
  }
}
