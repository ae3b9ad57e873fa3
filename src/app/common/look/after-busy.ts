/**
 * Runs the callback after the busy overlay has closed. Use this to open a dialog. Otherwise, the closing dialog would
 * return the focus to the overlay, and not to the page.
 */
export function runAfterBusyOverlay(callback: () => void): void {
  setTimeout(callback);
}
