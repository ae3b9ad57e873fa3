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
  private wasSelectedDuringTap = false;

  selectAll(): void {
    this.inputElement.select();
    this.wasSelectedDuringTap = true;
  }

  /** Called when a tap begins, so that a tap in a focused field places the caret as usual. */
  protected forgetTapSelection(): void {
    this.wasSelectedDuringTap = false;
  }

  protected keepSelectionAfterTap(event: Event): void {
    if (this.wasSelectedDuringTap) event.preventDefault();
  }
}
