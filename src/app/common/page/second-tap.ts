/** The longest time between two quick taps, in milliseconds. */
export const SECOND_TAP_MS = 500;

/** The largest distance between two taps on the same spot, in pixels. */
const SECOND_TAP_PIXELS = 30;

/**
 * Ignores the second of two quick taps if the first one has opened a new screen or dialog, where the second one would
 * press a button by mistake. Elements that stay, such as the back arrow, react to both taps.
 */
export function blockAccidentalSecondTaps(): void {
  let lastClick: MouseEvent | undefined;
  let lastTitleOrDialog: Element | null;
  const blockIfSecondTap = (event: MouseEvent) => {
    if (!event.detail) return; // a click by keyboard or by a script
    // The title identifies the screen. An open dialog comes after the title in the document.
    const currentScreen = [...document.querySelectorAll('h1, [role=dialog]')].at(-1) ?? null;
    const isSecondTap =
      lastClick &&
      lastTitleOrDialog !== currentScreen &&
      event.target !== lastClick.target &&
      event.timeStamp - lastClick.timeStamp < SECOND_TAP_MS &&
      Math.hypot(event.clientX - lastClick.clientX, event.clientY - lastClick.clientY) <
        SECOND_TAP_PIXELS;
    if (isSecondTap) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else {
      lastClick = event;
      lastTitleOrDialog = currentScreen;
    }
  };
  addEventListener('click', blockIfSecondTap, { capture: true });
}
