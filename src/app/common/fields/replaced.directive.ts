import { Directive, ElementRef, inject } from '@angular/core';

/** An entry that typing replaces. Safari drops its selection at the end of the tap that entered the field. */
@Directive({
  selector: 'input[uiReplaced]',
  exportAs: 'uiReplaced',
  host: { '(mousedown)': 'begin()', '(mouseup)': 'end($event)' },
})
export class ReplacedDirective {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private isSelectedByTap = false;

  select(): void {
    this.field.select();
    this.isSelectedByTap = true;
  }

  /** Another tap places the cursor. */
  protected begin(): void {
    this.isSelectedByTap = false;
  }

  protected end(event: Event): void {
    if (this.isSelectedByTap) event.preventDefault();
  }
}
