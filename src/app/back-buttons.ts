/**
 * The back buttons of browser and phone leave the screen as it is: only the arrow in the header knows
 * the way back through a sale. To be called before anything asks for the router.
 */
export function disableBackButtons(): void {
  history.scrollRestoration = 'manual'; // of the step to take back, too
  const addHistoryEntry = () => history.pushState(null, '', location.href);
  addHistoryEntry(); // so that there is a step to take back
  // Safari passes over steps that were added before any tap or key, and would leave the app.
  addEventListener('click', addHistoryEntry, { capture: true, once: true });
  // Whoever comes back from another page has that one ahead, and must not be sent there again.
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted) addHistoryEntry();
  });
  addEventListener('popstate', (event) => {
    event.stopImmediatePropagation(); // the router listens too, and would go back
    history.forward(); // a new step in place of this one would be passed over, too
  });

  if ('Capacitor' in window) {
    void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
  }
}
