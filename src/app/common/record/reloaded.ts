import { Router } from '@angular/router';

/** "back_forward" counts as a reload, because phones unload pages in the background and then load them in this way. */
const RELOAD_TYPES: readonly NavigationTimingType[] = ['reload', 'back_forward'];

/** Whether the page was reloaded, and the user hasn't opened another screen since. */
export function isPageReloaded({ currentNavigation, lastSuccessfulNavigation }: Router): boolean {
  const [pageLoad] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const navigation = currentNavigation() ?? lastSuccessfulNavigation();
  return RELOAD_TYPES.includes(pageLoad?.type) && !navigation?.previousNavigation;
}
