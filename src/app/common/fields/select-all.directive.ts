import { Directive, ElementRef, inject } from '@angular/core';

/** An entry that typing replaces. Safari drops its selection at the end of the tap that entered the field. */
@Directive({
  selector: 'input[uiSelectAll]',
  exportAs: 'uiSelectAll',
  host: { '(mousedown)': 'forgetTapSelection()', '(mouseup)': 'keepTapSelection($event)' },
})
export class SelectAllDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private isSelectedByTap = false;

  selectAll(): void {
    this.field.select();
    this.isSelectedByTap = true;
  }

  /** Another tap places the cursor. */
  protected forgetTapSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepTapSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
