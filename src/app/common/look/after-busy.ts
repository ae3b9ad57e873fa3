/**
 * Runs the callback after the busy overlay has closed. Use this to open a dialog. Otherwise, the dialog would return
 * the focus to the overlay when it closes, and not to the page.
 */
export function runAfterBusyOverlay(callback: () => void): void {
  setTimeout(callback);
}
