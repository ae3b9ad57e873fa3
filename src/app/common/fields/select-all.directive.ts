import { Directive, ElementRef, inject } from '@angular/core';

/** An entry that typing replaces. Safari drops its selection at the end of the tap that entered the field. */
@Directive({
  selector: 'input[uiSelectAll]',
  exportAs: 'uiSelectAll',
  host: { '(mousedown)': 'forgetSelection()', '(mouseup)': 'keepSelection($event)' },
})
export class SelectAllDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private isSelectedByTap = false;

  selectAll(): void {
    this.field.select();
    this.isSelectedByTap = true;
  }

  /** Another tap places the cursor. */
  protected forgetSelection(): void {
    this.isSelectedByTap = false;
  }

  protected keepSelection(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
