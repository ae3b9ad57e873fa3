/*
 * Collects contact details, a question and an optional rating, and sends them through the enquiry
 * service. The question field follows the last chat question until the user edits it. Signals hold
 * the rating, the sending state and the error texts beside the form group. A success is announced
 * in a toast, after which the form is emptied and the parent is told; a failure keeps the entries
 * and shows the messages above the button.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import {
  FormGroupDirective,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  Validators,
} from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatFormFieldModule } from '@angular/material/form-field';
import { MatInputModule } from '@angular/material/input';
import { MatSnackBar, MatSnackBarConfig } from '@angular/material/snack-bar';
import { FORM_FIELD_DEFAULTS } from '../common/fields/form-field-defaults';
import { TextComponent } from '../common/fields/text.component';
import { emailValidator, mobileNumberValidator } from '../common/fields/validators';
import { MessageComponent } from '../common/look/message.component';
import { RatingComponent } from './rating.component';
import { ServiceService } from './service.service';

const TOAST_OPTIONS: MatSnackBarConfig = { duration: 6000, verticalPosition: 'top' };

/** A form in which users send a question and their contact details to the insurer's staff. */
@Component({
  selector: 'app-enquiry-form',
  imports: [
    MatButton,
    MatFormFieldModule,
    MatInputModule,
    MessageComponent,
    RatingComponent,
    ReactiveFormsModule,
    TextComponent,
  ],
  providers: [FORM_FIELD_DEFAULTS],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form
      class="stack"
      #entries="ngForm"
      [formGroup]="enquiryForm"
      (ngSubmit)="submitForm(entries)"
    >
      <ui-text label="Name" autocomplete="name" [control]="enquiryForm.controls.name" />
      <ui-text
        label="Mobile number"
        type="tel"
        autocomplete="tel-national"
        [maxLength]="10"
        [control]="enquiryForm.controls.mobileNumber"
      />
      <ui-text
        label="E-mail (optional)"
        type="email"
        autocomplete="email"
        [control]="enquiryForm.controls.emailId"
      />
      <mat-form-field>
        <mat-label>Your question</mat-label>
        <textarea matInput rows="4" formControlName="question"></textarea>
        <mat-error>Enter your question</mat-error>
      </mat-form-field>
      <app-rating label="How do you like this app? (optional)" [(value)]="rating" />
      @for (problem of errorTexts(); track problem) {
        <ui-message kind="error">{{ problem }}</ui-message>
      }
      <button matButton="filled" [disabled]="isSending()">
        {{ isSending() ? 'Sending' : 'Send the enquiry' }}
      </button>
    </form>
  `,
})
export class EnquiryFormComponent {
  /** The user's last question in the chat, which prefills the question field. */
  readonly lastChatQuestion = input('');
  /**
   * Emitted only after a successful sending, and only if the form is still on the page.
   */
  readonly enquirySent = output<void>();

  private readonly enquiryService = inject(ServiceService);
  private readonly snackBar = inject(MatSnackBar);
  private readonly destroyRef = inject(DestroyRef);
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * The non-nullable builder makes a reset return each control to its empty string instead of
   * null. The e-mail address has no required validator, in keeping with its label.
   */
  protected readonly enquiryForm = inject(NonNullableFormBuilder).group({
    name: ['', Validators.required],
    mobileNumber: ['', [Validators.required, mobileNumberValidator]],
    emailId: ['', emailValidator],
    question: ['', Validators.required],
  });
  protected readonly rating = signal(0);
  protected readonly isSending = signal(false);
  protected readonly errorTexts = signal<readonly string[]>([]);

  constructor() {
    const { question } = this.enquiryForm.controls;
    // Runs again whenever the chat question changes. Setting a value in code leaves the control
    // pristine, so a newer chat question can replace an older one, but text that the user has
    // typed is not overwritten. After a reset the control is pristine again, and the next change
    // fills it.
    effect(() => {
      const lastQuestion = this.lastChatQuestion();
      if (question.pristine) question.setValue(lastQuestion);
    });
  }

  protected submitForm(formDirective: FormGroupDirective): void {
    // Complements the disabled button, so that a second submit event during a request doesn't send
    // the enquiry twice.
    if (this.isSending()) return;
    this.errorTexts.set([]);
    if (this.enquiryForm.invalid) {
      // Marks untouched fields too, since error texts normally appear only for fields that the
      // user has visited.
      this.enquiryForm.markAllAsTouched();
      // Moves the focus to the first invalid field in page order. The selector names the element
      // types because Angular also puts the ng-invalid class on the form element itself.
      this.hostElement.querySelector<HTMLElement>('input.ng-invalid, textarea.ng-invalid')?.focus();
      return;
    }
    this.isSending.set(true);
    // The subscription is deliberately not tied to the component's life, so that the user still
    // gets the toast after closing the form during the request.
    this.enquiryService
      .saveUser({ ...this.enquiryForm.getRawValue(), rating: this.rating() })
      .subscribe((outcome) => {
        if (outcome.ok) this.snackBar.open('Your enquiry was sent', 'OK', TOAST_OPTIONS);
        // The toast has to come before this check and the rest after it: the component's state no
        // longer matters once it is destroyed, and emitting from a destroyed output throws an
        // error.
        if (this.destroyRef.destroyed) return;
        this.isSending.set(false);
        if (!outcome.ok) return this.errorTexts.set(outcome.messages);
        // Resetting through the directive also clears its submitted state. Resetting only the
        // group would leave that state set, and the emptied required fields could show errors at
        // once.
        formDirective.resetForm();
        // The rating isn't part of the form group, so the reset above doesn't reach it.
        this.rating.set(0);
        this.enquirySent.emit();
      });
  }
}
