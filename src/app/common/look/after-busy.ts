/**
 * Use this to open a dialog after waiting. When it closes, a dialog returns the focus to the element that had it
 * before, and that must not be the busy overlay.
 */
export function runAfterBusyOverlay(callback: () => void): void {
  setTimeout(callback);
}
