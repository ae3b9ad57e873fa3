import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects the whole text of a field, so that typing replaces it. Also prevents Safari from deselecting the text at the
 * end of a tap.
 */
@Directive({
  selector: 'input[uiSelectAll]',
  exportAs: 'uiSelectAll',
  host: { '(mousedown)': 'forgetTapSelection()', '(mouseup)': 'keepSelectionAfterTap($event)' },
})
export class SelectAllDirective {
  private readonly inputElement = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private wasSelectedSinceTapStart = false;

  selectAll(): void {
    this.inputElement.select();
    this.wasSelectedSinceTapStart = true;
  }

  /** Called when a tap begins. If the field already has the focus, the tap then places the caret as usual. */
  protected forgetTapSelection(): void {
    this.wasSelectedSinceTapStart = false;
  }

  protected keepSelectionAfterTap(event: Event): void {
    if (this.wasSelectedSinceTapStart) event.preventDefault();
  }
}
