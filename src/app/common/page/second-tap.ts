/** Milliseconds within which the second of two quick taps may come. */
export const SECOND_TAP = 500;

/** Pixels between two taps of one finger on one spot. */
const SPOT = 30;

/**
 * The second of two quick taps was meant for the screen before: on a new one it presses nothing. What
 * stays, as the back arrow does, can be pressed again at once.
 */
export function ignoreSecondTaps(): void {
  let last: MouseEvent | undefined;
  let screen: Element | null;
  const ignoreSecond = (event: MouseEvent) => {
    if (!event.detail) return; // by keyboard, or by a script
    const title = document.querySelector('h1'); // each screen has one of its own
    const isSecond =
      last &&
      screen !== title &&
      event.target !== last.target &&
      event.timeStamp - last.timeStamp < SECOND_TAP &&
      Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < SPOT;
    if (isSecond) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      last = event;
      screen = title;
    }
  };
  addEventListener('click', ignoreSecond, { capture: true });
}
