import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects the text of a field, so that typing replaces it. Safari would deselect it at the end of the tap that entered
 * the field.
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

  /** Called when a tap begins. If the field already had the focus, the tap places the caret as usual. */
  protected forgetTapSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepTapSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
