/*
 * Checks that the overlay takes the focus and gives it back when destroyed, and that it reports a
 * slow connection per request, not by total waiting time.
 */
import { TestBed } from '@angular/core/testing';
import { BusyComponent } from './busy.component';

it.each([
  ['the button', false],
  ['its row, if the button is gone', true],
])('returns the focus to %s', async (_, hasGone) => {
  // The tabindex lets the section take the focus from script when the button is gone.
  document.body.innerHTML = '<section tabindex="-1"><p><button>Add</button></p></section>';
  const button = document.querySelector('button')!;
  button.focus();
  const cover = TestBed.createComponent(BusyComponent);
  document.body.append(cover.nativeElement as HTMLElement);
  await cover.whenStable();
  expect(document.activeElement).toBe(cover.nativeElement);
  if (hasGone) button.remove();
  cover.destroy();
  expect(document.activeElement).toBe(hasGone ? document.querySelector('section') : button);
});

it('says that the connection is slow when one request takes long', async () => {
  vi.useFakeTimers();
  const cover = TestBed.createComponent(BusyComponent);
  const said: string[] = [];
  // A new text restarts the count, so 9 s and 9 s stay quiet. The repeated text does not, so 9 + 1
  // = 10 s bring the message.
  for (const [text, seconds] of [
    ['Saving', 9],
    ['Getting the price', 9],
    ['Getting the price', 1],
  ] as const) {
    cover.componentRef.setInput('text', text);
    cover.detectChanges();
    vi.advanceTimersByTime(seconds * 1000);
    cover.detectChanges();
    said.push((cover.nativeElement as HTMLElement).textContent);
  }
  vi.useRealTimers();
  expect(said.map((one) => one.includes('Your connection is slow'))).toEqual([false, false, true]);
});
