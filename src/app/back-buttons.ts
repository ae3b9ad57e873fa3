/**
 * Makes the back buttons of browser and phone do nothing, because only the arrow in the header knows the way back
 * through a sale. Call this before anything injects the router.
 */
export function disableBackButtons(): void {
  history.scrollRestoration = 'manual'; // so that an undone "back" doesn't scroll the page
  const addHistoryEntry = () => history.pushState(null, '', location.href);
  addHistoryEntry(); // so that "back" has an entry to return to within the app
  // Safari skips entries that were added before the first tap or key press, so that "back" would leave the app.
  addEventListener('click', addHistoryEntry, { capture: true, once: true });
  // When the user comes back from another page, `history.forward()` would reopen that page. A new entry removes it.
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
