import { NavigationEnd, Router } from '@angular/router';

/**
 * The back buttons of browser and phone leave the screen as it is: only the arrow in the header knows
 * the way back through a sale.
 */
export function switchOffBackButtons(router: Router): void {
  let address = location.href;
  router.events.subscribe((event) => {
    if (event instanceof NavigationEnd) address = location.href;
  });
  history.pushState(null, '', address); // so that there is a step to take back
  const stay = (event: Event) => {
    event.stopImmediatePropagation(); // the router would go back
    history.pushState(null, '', address);
  };
  addEventListener('popstate', stay, { capture: true });

  if ('Capacitor' in window) {
    void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
  }
}
