/** Milliseconds within which the second of two quick taps may come. */
export const SECOND_TAP_MS = 500;

/** Pixels between two taps of one finger on one spot. */
const SECOND_TAP_PIXELS = 30;

/**
 * The second of two quick taps was meant for the screen or dialog before: on a new one it presses
 * nothing. What stays, as the back arrow does, can be pressed again at once.
 */
export function ignoreSecondTaps(): void {
  let last: MouseEvent | undefined;
  let screen: Element | null;
  const ignoreSecond = (event: MouseEvent) => {
    if (!event.detail) return; // by keyboard, or by a script
    // Each screen has a title of its own, and a dialog stands behind it.
    const newest = [...document.querySelectorAll('h1, [role=dialog]')].at(-1) ?? null;
    const isSecond =
      last &&
      screen !== newest &&
      event.target !== last.target &&
      event.timeStamp - last.timeStamp < SECOND_TAP_MS &&
      Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < SECOND_TAP_PIXELS;
    if (isSecond) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      last = event;
      screen = newest;
    }
  };
  addEventListener('click', ignoreSecond, { capture: true });
}
