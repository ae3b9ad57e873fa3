import { Directive, ElementRef, inject, input } from '@angular/core';
import {
  AbstractControl,
  DefaultValueAccessor,
  NG_VALIDATORS,
  NG_VALUE_ACCESSOR,
  ValidationErrors,
  Validator,
} from '@angular/forms';
import { EntryKind, readEntry } from './entry';

/** What can be worked with. A number that is shown masked begins with "X". */
const READABLE: Partial<Record<EntryKind, RegExp>> = { digits: /^X*\d*$/, amount: /^\d*\.?\d*$/ };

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
  host: { '(change)': 'settle()' },
})
export class EntryDirective extends DefaultValueAccessor implements Validator {
  readonly uiEntry = input.required<EntryKind>();
  /** How many characters it may have. */
  readonly most = input(0);
  /** Shown in capitals: what is sent is what is seen. */
  readonly capitals = input(false);
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  override registerOnChange(change: (value: string) => object): void {
    super.registerOnChange((typed: string) => change(this.read(typed)));
  }

  validate({ value }: AbstractControl<string>): ValidationErrors | null {
    const readable = READABLE[this.uiEntry()];
    if (!value) return null;
    if (readable && !readable.test(value)) return { entry: 'Use digits only' };
    const tooLong = this.most() && value.length > this.most();
    const what = readable ? 'digits' : 'characters';
    return tooLong ? { entry: `Use no more than ${this.most()} ${what}` } : null;
  }

  protected settle(): void {
    this.writeValue(this.read(this.field.value));
  }

  private read(typed: string): string {
    const entry = readEntry(this.uiEntry(), typed);
    return this.capitals() ? entry.toUpperCase() : entry;
  }
}
