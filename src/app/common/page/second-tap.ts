/** Milliseconds within which the second of two quick taps may come. */
export const SECOND_TAP_MS = 500;

/** Pixels between two taps of one finger on one spot. */
const SECOND_TAP_PIXELS = 30;

/**
 * The second of two quick taps was meant for the screen or dialog before: on a new one it presses
 * nothing. What stays, as the back arrow does, can be pressed again at once.
 */
export function ignoreSecondTaps(): void {
  let lastClick: MouseEvent | undefined;
  let lastScreen: Element | null;
  const blockSecondTap = (event: MouseEvent) => {
    if (!event.detail) return; // by keyboard, or by a script
    // Each screen has a title of its own, and a dialog stands behind it.
    const currentScreen = [...document.querySelectorAll('h1, [role=dialog]')].at(-1) ?? null;
    const isSecondTap =
      lastClick &&
      lastScreen !== currentScreen &&
      event.target !== lastClick.target &&
      event.timeStamp - lastClick.timeStamp < SECOND_TAP_MS &&
      Math.hypot(event.clientX - lastClick.clientX, event.clientY - lastClick.clientY) <
        SECOND_TAP_PIXELS;
    if (isSecondTap) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      lastClick = event;
      lastScreen = currentScreen;
    }
  };
  addEventListener('click', blockSecondTap, { capture: true });
}
