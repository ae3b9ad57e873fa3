/**
 * Disables the back buttons of browsers and phones, because only the back arrow in the app's header knows the previous
 * step of a sale. Call this before the router is created, so that this function's event listeners run first.
 */
export function disableBackButtons(): void {
  history.scrollRestoration = 'manual'; // so that an undone "back" doesn't scroll the page
  const addHistoryEntry = () => history.pushState(null, '', location.href);
  addHistoryEntry(); // so that "back" has an entry to return to within the app
  // Adds another entry, because Safari's "back" skips entries from before the first tap or key press, and would leave
  // the app.
  addEventListener('click', addHistoryEntry, { capture: true, once: true });
  // After a return from another website, `history.forward()` would reopen that website. A new entry removes the website
  // from the history.
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) addHistoryEntry();
  });
  addEventListener('popstate', (event) => {
    event.stopImmediatePropagation(); // otherwise the router would go back, too
    history.forward(); // instead of a new entry, which Safari would skip
  });

  if ('Capacitor' in window) {
    void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
  }
}
