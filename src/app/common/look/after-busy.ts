/**
 * Runs the callback after the busy overlay has closed. Use this to open a dialog, because a closing dialog returns the
 * focus to the element that had it before, and that must not be the overlay.
 */
export function runAfterBusyOverlay(callback: () => void): void {
  setTimeout(callback);
}
