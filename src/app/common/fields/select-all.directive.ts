import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects a field's whole text, so that typing replaces it. Keeps the text selected at the end of a tap, when Safari
 * would deselect it.
 */
@Directive({
  selector: 'input[uiSelectAll]',
  exportAs: 'uiSelectAll',
  host: { '(mousedown)': 'forgetTapSelection()', '(mouseup)': 'keepTapSelection($event)' },
})
export class SelectAllDirective {
  private readonly inputElement = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private isSelectedByTap = false;

  selectAll(): void {
    this.inputElement.select();
    this.isSelectedByTap = true;
  }

  /** Resets the flag when a tap begins, so that a tap that selects nothing places the caret as usual. */
  protected forgetTapSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepTapSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
