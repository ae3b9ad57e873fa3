/*
 * Presses arrow keys in a filled code field and checks after each press which box has the focus
 * and that its digit is selected.
 */
import { TestBed } from '@angular/core/testing';
import { CodeBoxesComponent } from './code-boxes.component';

it('moves from digit to digit with the arrow keys', async () => {
  const boxes = TestBed.createComponent(CodeBoxesComponent);
  boxes.componentRef.setInput('value', '123456');
  await boxes.whenStable();
  const host = boxes.nativeElement as HTMLElement;
  // An element can take the focus only while it is in the document.
  document.body.append(host);
  const fields = [...host.querySelectorAll('input')];
  fields[5].focus();
  const press = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));

  // To the right of the last box there is none, so the focus stays at index 5.
  for (const [key, at] of [
    ['ArrowRight', 5],
    ['ArrowLeft', 4],
    ['ArrowLeft', 3],
    ['ArrowRight', 4],
  ] as const) {
    press(key);
    const { selectionStart, selectionEnd } = fields[at];
    expect([document.activeElement, selectionStart, selectionEnd]).toEqual([fields[at], 0, 1]);
  }
});
