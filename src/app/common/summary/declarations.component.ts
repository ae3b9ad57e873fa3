import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  signal,
} from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { DECLARATIONS } from '../../../environments/insurer/declarations';
import { assignKnownFields } from '../assign-to';
import { MessageComponent } from '../look/message.component';
import { scrollToAndFocusField } from '../look/scroll-to-and-focus';
import { TermsToReadComponent } from './terms.component';

const MISSING_DECLARATIONS_TEXT = 'Please agree to our declaration, terms & conditions';

/** Checkboxes for the declarations that have to be accepted before the customer agrees to a proposal. */
@Component({
  selector: 'ui-declarations',
  imports: [MatCheckbox, MessageComponent, TermsToReadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showsDeclarationError() && !areAllDeclarationsTicked()) {
      <ui-message kind="error">{{ missingDeclarationsText }}</ui-message>
    }
    <mat-checkbox
      [checked]="declarationTicks()[0]"
      (change)="setDeclarationTick(0, $event.checked)"
    >
      {{ isCustomer() ? declarationTexts.truth : declarationTexts.truthBySeller }}
    </mat-checkbox>
    <mat-checkbox
      [checked]="declarationTicks()[1]"
      (change)="setDeclarationTick(1, $event.checked)"
    >
      {{ isCustomer() ? declarationTexts.terms : declarationTexts.termsBySeller }}<br />{{
        documentsToReadText()
      }}
    </mat-checkbox>
    <!-- These buttons are outside the label, because a tap on the label ticks the box. -->
    <ui-terms-to-read [termsFileName]="termsFileName()" [annexFilesByName]="annexFilesByName()" />
    @for (text of extraDeclarations(); track text) {
      <mat-checkbox
        [checked]="declarationTicks()[$index + 2]"
        (change)="setDeclarationTick($index + 2, $event.checked)"
      >
        {{ text }}
      </mat-checkbox>
    }
  `,
  styles: `
    :host,
    mat-checkbox {
      display: block;
    }
    ui-terms-to-read {
      padding-block: 8px;
    }
    ui-message {
      margin-block-end: 8px;
    }
  `,
})
export class DeclarationsComponent {
  readonly declarationTicks = model<readonly boolean[]>([]);
  /** Declarations that this product needs in addition to the two usual ones. */
  readonly extraDeclarations = input<readonly string[]>([]);
  readonly termsFileName = input.required<string>();
  /** Names and PDF files of the documents that the customer accepts in addition to the policy terms. */
  readonly annexFilesByName = input<Readonly<Record<string, string>>>();
  readonly isCustomer = input(false);

  private readonly injector = inject(Injector);
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly declarationTexts = DECLARATIONS;
  protected readonly missingDeclarationsText = MISSING_DECLARATIONS_TEXT;
  protected readonly showsDeclarationError = signal(false);
  protected readonly documentsToReadText = computed(() =>
    ['The policy terms', ...Object.keys(this.annexFilesByName() ?? {})].join(' and the '),
  );
  readonly areAllDeclarationsTicked = computed(
    () =>
      this.declarationTicks().filter((isTicked) => isTicked).length ===
      2 + this.extraDeclarations().length,
  );

  /**
   * Returns an error if a declaration isn't ticked. Call this in a request's `prepareAndValidate`: after an error, the request
   * isn't sent. The error has no text, because this component shows the message itself.
   */
  getAndShowDeclarationErrors(): string[] {
    if (this.areAllDeclarationsTicked()) return [];
    this.showMissingDeclarations();
    return [''];
  }

  showMissingDeclarations(): void {
    this.showsDeclarationError.set(true);
    afterNextRender(() => void scrollToAndFocusField(this.hostElement, 'input:not(:checked)'), {
      injector: this.injector,
    });
  }

  protected setDeclarationTick(index: number, isTicked: boolean): void {
    this.declarationTicks.update((ticks) => assignKnownFields([...ticks], { [index]: isTicked }));
  }
}
