/**
 * For a dialog that opens as the waiting ends. It gives the focus back to what has it when it opens, and
 * until a moment later that is the cover.
 */
export function runAfterBusyOverlay(callback: () => void): void {
  setTimeout(callback);
}
