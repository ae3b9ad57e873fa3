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

/** What can be worked with. A number that is shown masked begins with "X". */
const ALLOWED_ENTRIES: Partial<Record<EntryKind, RegExp>> = {
  digits: /^X*\d*$/,
  amount: /^\d*\.?\d*$/,
};

/**
 * Gives the control what an entry means, and shows that once the field is left. While somebody types,
 * the field stays as they have it: no key is swallowed and nothing cut short, since what remains could
 * be another number.
 */
@Directive({
  selector: 'input[uiEntry]',
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: EntryDirective, multi: true },
    { provide: NG_VALIDATORS, useExisting: EntryDirective, multi: true },
  ],
  host: { '(change)': 'showNormalized()' },
})
export class EntryDirective extends DefaultValueAccessor implements Validator {
  readonly uiEntry = input.required<EntryKind>();
  /** How many characters it may have. */
  readonly maxLength = input(0);
  /** Shown in capitals: what is sent is what is seen. */
  readonly capitals = input(false);
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  override registerOnChange(change: (value: string) => object): void {
    super.registerOnChange((typed: string) => change(this.normalize(typed)));
  }

  validate({ value }: AbstractControl<string>): ValidationErrors | null {
    const readable = ALLOWED_ENTRIES[this.uiEntry()];
    if (!value) return null;
    if (readable && !readable.test(value)) return { entry: 'Use digits only' };
    const tooLong = this.maxLength() && value.length > this.maxLength();
    const what = readable ? 'digits' : 'characters';
    return tooLong ? { entry: `Use no more than ${this.maxLength()} ${what}` } : null;
  }

  protected showNormalized(): void {
    this.writeValue(this.normalize(this.field.value));
  }

  private normalize(typed: string): string {
    const entry = normalizeEntry(this.uiEntry(), typed);
    return this.capitals() ? entry.toUpperCase() : entry;
  }
}
