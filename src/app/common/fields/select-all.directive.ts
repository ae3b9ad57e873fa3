import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects a field's whole text, so that typing replaces it. If a tap has caused this, the text stays selected when the
 * tap ends. Safari would deselect it.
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

  /** Called when a tap begins. If this tap then selects nothing, it places the caret as usual. */
  protected forgetTapSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepTapSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
