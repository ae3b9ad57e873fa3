import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';

/**
 * The back buttons of browser and phone leave the screen as it is: only the arrow in the header knows
 * the way back through a sale. To be called before anything asks for the router.
 */
export function switchOffBackButtons(): void {
  let address = location.href;
  history.pushState(null, '', address); // so that there is a step to take back
  addEventListener('popstate', (event) => {
    event.stopImmediatePropagation(); // the router listens too, and would go back
    history.pushState(null, '', address);
  });
  inject(Router).events.subscribe((event) => {
    if (event instanceof NavigationEnd) address = location.href;
  });

  if ('Capacitor' in window) {
    void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
  }
}
