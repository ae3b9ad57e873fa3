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
import { follow } from '../fields/control-state';
import { enable } from '../fields/enable';
import { opensFields } from '../fields/opens-fields';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { rule } from '../fields/validators';
import { IconComponent } from '../look/icon.component';
import { personFields } from '../people/identity.form';

export function identityNumberFields() {
  return {
    aadharNumber: textControl(
      rule((text) => /^(X{8}|\d{8})\d{4}$/.test(text), 'Enter the 12-digit Aadhaar number'),
    ),
    cKYCNumber: textControl(
      rule((text) => /^\d{14}$/.test(text), 'Enter the 14-digit CKYC number'),
    ),
  };
}

type Numbers = ReturnType<typeof identityNumberFields>;

/** Numbers that few customers have at hand. By the second one, the KYC register knows name and PAN. */
@Component({
  selector: 'ui-identity-numbers',
  imports: [IconComponent, MatButton, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    @if (verified()) {
      <p class="verified" role="status">
        <ui-icon name="check-circle-fill" />Name verified in the KYC register
      </p>
    }
    @if (shown()) {
      <div class="fields">
        @if (fields.aadharNumber; as aadhaar) {
          <ui-text label="Aadhaar number (optional)" only="digits" [max]="12" [control]="aadhaar" />
        }
        @if (!verified()) {
          <div class="ckyc">
            <ui-text
              label="CKYC number (optional)"
              hint="We use this number to find the name and PAN in the KYC register"
              only="digits"
              [max]="14"
              [control]="fields.cKYCNumber"
              (keydown.enter)="findTyped($event)"
            />
            <button matButton="outlined" type="button" [disabled]="!canCheck()" (click)="find()">
              Check
            </button>
          </div>
        }
      </div>
    } @else if (fields.aadharNumber || !verified()) {
      <button matButton type="button" (click)="ask()">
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
    controls: Omit<Numbers, 'aadharNumber'> &
      Partial<Pick<Numbers, 'aadharNumber'>> &
      ReturnType<typeof personFields>;
  }>();
  readonly verified = input.required<boolean>();
  /** Where the register isn't asked by itself after this page, it can be asked here for whoever has no number, too. */
  readonly needsNumber = input(true);
  readonly check = output<void>();

  private readonly open = opensFields();
  private readonly asked = signal(false);
  private found = '';
  private readonly aadharNumber = this.typed('aadharNumber');
  protected readonly cKYCNumber = this.typed('cKYCNumber');
  protected readonly shown = computed(
    () =>
      this.asked() ||
      !!this.aadharNumber() ||
      (!this.verified() && (!!this.cKYCNumber() || !this.needsNumber())),
  );
  protected readonly canCheck = computed(() => {
    const { length } = this.cKYCNumber();
    return length === 14 || (!length && !this.needsNumber());
  });

  constructor() {
    // The register may write its own numbers in another way, and nobody can correct them here.
    effect(() => {
      const { cKYCNumber } = this.form().controls;
      enable(cKYCNumber, !this.verified());
      untracked(() => this.keepFound(cKYCNumber));
    });
  }

  /** The number that the register has found is of whoever was looked for, and of nobody who is typed over them. */
  private keepFound(number: FormControl<string>): void {
    const { found } = this;
    if (this.verified()) {
      if (found && !number.value) number.setValue(found);
      this.found = number.value;
    } else if (found && number.value === found) {
      number.setValue('');
    }
  }

  protected ask(): void {
    this.open(() => this.asked.set(true));
  }

  /** As "Check". The page would be handed in otherwise, before it is filled in from there. */
  protected findTyped(event: Event): void {
    if (this.cKYCNumber().length !== 14) return;
    event.preventDefault();
    this.find();
  }

  /** The register has to know whom the number is said to belong to. */
  protected find(): void {
    const { firstName, dateOfBirth } = this.form().controls;
    const needed = [firstName, dateOfBirth];
    needed.forEach((control) => control.markAsTouched());
    if (!needed.some((control) => control.invalid)) this.check.emit();
  }

  private typed(name: 'aadharNumber' | 'cKYCNumber') {
    return follow(
      computed(() => this.form().controls[name] ?? textControl()),
      ({ value }) => value,
    );
  }
}
