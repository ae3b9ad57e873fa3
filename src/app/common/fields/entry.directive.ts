import { Directive, ElementRef, inject, input } from '@angular/core';
import {
  AbstractControl,
  DefaultValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import { EntryKind, normalizeEntry } from './entry';

/** The characters that are allowed in a numeric entry. A masked number begins with "X", as in "XXXXXX4321". */
const ENTRY_PATTERNS: Partial<Record<EntryKind, RegExp>> = {
  digits: /^X*\d*$/,
  amount: /^\d*\.?\d*$/,
};

/**
 * Converts an entry to its standard form: for "+91 98220 14321", the control gets "9822014321". The field shows the
 * converted entry once the user has left it. Extra characters cause an error instead of being cut off, because the rest
 * could pass for another number.
 */
@Directive({
  selector: 'input[uiEntry]',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: EntryDirective, multi: true },
    { provide: NG_VALIDATORS, useExisting: EntryDirective, multi: true },
  ],
  host: { '(change)': 'showNormalizedEntry()' },
})
export class EntryDirective extends DefaultValueAccessor implements Validator {
  readonly uiEntry = input.required<EntryKind>();
  /** 0 means no limit. */
  readonly maxLength = input(0);
  readonly isUppercase = input(false);
  private readonly inputElement = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  override registerOnChange(onChange: (value: string) => object): void {
    super.registerOnChange((typedText: string) => onChange(this.normalizeTypedText(typedText)));
  }

  validate({ value }: AbstractControl<string>): ValidationErrors | null {
    const allowedPattern = ENTRY_PATTERNS[this.uiEntry()];
    if (!value) return null;
    if (allowedPattern && !allowedPattern.test(value)) return { entry: 'Use digits only' };
    const isTooLong = this.maxLength() && value.length > this.maxLength();
    const characterKind = allowedPattern ? 'digits' : 'characters';
    return isTooLong ? { entry: `Use no more than ${this.maxLength()} ${characterKind}` } : null;
  }

  protected showNormalizedEntry(): void {
    this.writeValue(this.normalizeTypedText(this.inputElement.value));
  }

  private normalizeTypedText(typedText: string): string {
    const entry = normalizeEntry(this.uiEntry(), typedText);
    return this.isUppercase() ? entry.toUpperCase() : entry;
  }
}
