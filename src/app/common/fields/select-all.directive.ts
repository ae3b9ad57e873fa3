import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Selects the whole text of a field, so that typing replaces it. Also prevents Safari from deselecting the text at the
 * end of a tap.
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

  /** Called when a tap begins, so that a tap in a focused field places the caret as usual. */
  protected forgetTapSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepTapSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
