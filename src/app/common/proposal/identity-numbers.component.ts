import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { FormControl } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { createFormSignal } from '../fields/control-state';
import { injectShowAndFocusField } from '../fields/open-and-focus';
import { setEnabled } from '../fields/set-enabled';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { createValidator } from '../fields/validators';
import { IconComponent } from '../look/icon.component';
import { createNameAndBirthDateControls } from '../people/identity.form';

export function createIdentityNumberControls() {
  return {
    aadharNumber: textControl(
      createValidator(
        (text) => /^(X{8}|\d{8})\d{4}$/.test(text),
        'Enter the 12-digit Aadhaar number',
      ),
    ),
    cKYCNumber: textControl(
      createValidator((text) => /^\d{14}$/.test(text), 'Enter the 14-digit CKYC number'),
    ),
  };
}

type NumberControls = ReturnType<typeof createIdentityNumberControls>;

/**
 * Fields for the Aadhaar and CKYC numbers. They are hidden at first, because few customers have these numbers at hand.
 * With the CKYC number, the KYC register provides the name and PAN.
 */
@Component({
  selector: 'ui-identity-numbers',
  imports: [IconComponent, MatButton, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @if (isKycVerified()) {
      <p class="verified" role="status">
        <ui-icon name="check-circle-fill" />Name verified in the KYC register
      </p>
    }
    @if (showsNumberFields()) {
      <div class="fields">
        @if (fields.aadharNumber; as aadhaar) {
          <ui-text
            label="Aadhaar number (optional)"
            format="digits"
            [maxLength]="12"
            [control]="aadhaar"
          />
        }
        @if (!isKycVerified()) {
          <div class="ckyc">
            <ui-text
              label="CKYC number (optional)"
              hint="We use this number to find the name and PAN in the KYC register"
              format="digits"
              [maxLength]="14"
              [control]="fields.cKYCNumber"
              (keydown.enter)="requestKycCheckOnEnter($event)"
            />
            <button
              matButton="outlined"
              type="button"
              [disabled]="!canRequestKycCheck()"
              (click)="requestKycCheck()"
            >
              Check
            </button>
          </div>
        }
      </div>
    } @else if (fields.aadharNumber || !isKycVerified()) {
      <button matButton type="button" (click)="openNumberFields()">
        <ui-icon matButtonIcon name="plus" />Add
        {{ fields.aadharNumber ? 'Aadhaar or CKYC number' : 'CKYC number' }}
      </button>
    }
  `,
  host: { class: 'stack' },
  styles: `
    .verified {
      display: flex;
      gap: 8px;
      color: var(--ok);
      font-weight: 600;
    }
    .ckyc {
      display: flex;
      align-items: start;
      gap: 12px;
    }
    .ckyc ui-text {
      flex: 1;
    }
    .ckyc button {
      --mat-button-outlined-container-height: 60px;
    }
    :host > button {
      margin-block: -8px;
    }
  `,
})
export class IdentityNumbersComponent {
  readonly form = input.required<{
    controls: Omit<NumberControls, 'aadharNumber'> &
      Partial<Pick<NumberControls, 'aadharNumber'>> &
      ReturnType<typeof createNameAndBirthDateControls>;
  }>();
  readonly isKycVerified = input.required<boolean>();
  /**
   * Whether the "Check" button needs a CKYC number. If not, it can also search by name and date of birth. Set this to
   * false if the product's KYC check is optional, because no later page then offers that search.
   */
  readonly needsCkycNumberForCheck = input(true);
  readonly kycCheckRequested = output<void>();

  private readonly showAndFocusField = injectShowAndFocusField();
  private readonly hasOpenedNumberFields = signal(false);
  private verifiedCkycNumber = '';
  private readonly aadharNumber = this.createNumberSignal('aadharNumber');
  protected readonly cKYCNumber = this.createNumberSignal('cKYCNumber');
  protected readonly showsNumberFields = computed(
    () =>
      this.hasOpenedNumberFields() ||
      !!this.aadharNumber() ||
      (!this.isKycVerified() && (!!this.cKYCNumber() || !this.needsCkycNumberForCheck())),
  );
  protected readonly canRequestKycCheck = computed(() => {
    const { length } = this.cKYCNumber();
    return length === 14 || (!length && !this.needsCkycNumberForCheck());
  });

  constructor() {
    // Disable the CKYC number of a verified proposer. It comes from the KYC register, and the user couldn't correct it
    // if it failed the validators.
    effect(() => {
      const { cKYCNumber } = this.form().controls;
      setEnabled(cKYCNumber, !this.isKycVerified());
      untracked(() => this.restoreOrClearCkycNumber(cKYCNumber));
    });
  }

  /**
   * Clears the verified CKYC number when the proposer is no longer verified, because the form may now be about another
   * person. Restores the number when the proposer is verified again.
   */
  private restoreOrClearCkycNumber(numberControl: FormControl<string>): void {
    const { verifiedCkycNumber } = this;
    if (this.isKycVerified()) {
      if (verifiedCkycNumber && !numberControl.value) numberControl.setValue(verifiedCkycNumber);
      this.verifiedCkycNumber = numberControl.value;
    } else if (verifiedCkycNumber && numberControl.value === verifiedCkycNumber) {
      numberControl.setValue('');
    }
  }

  protected openNumberFields(): void {
    this.showAndFocusField(() => this.hasOpenedNumberFields.set(true));
  }

  /** Makes Enter search the KYC register instead of submitting the page, if the CKYC number is complete. */
  protected requestKycCheckOnEnter(event: Event): void {
    if (this.cKYCNumber().length !== 14) return;
    event.preventDefault();
    this.requestKycCheck();
  }

  protected requestKycCheck(): void {
    const { firstName, dateOfBirth } = this.form().controls;
    const requiredControls = [firstName, dateOfBirth];
    requiredControls.forEach((control) => control.markAsTouched());
    if (!requiredControls.some((control) => control.invalid)) this.kycCheckRequested.emit();
  }

  private createNumberSignal(field: 'aadharNumber' | 'cKYCNumber') {
    return createFormSignal(
      computed(() => this.form().controls[field] ?? textControl()),
      ({ value }) => value,
    );
  }
}
