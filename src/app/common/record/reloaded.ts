import { Router } from '@angular/router';

/** Phones unload pages in the background. When the user comes back, the page loads again with the type "back_forward". */
const RELOAD_TYPES: readonly NavigationTimingType[] = ['reload', 'back_forward'];

/** Whether the current screen is the first one after a reload. */
export function isPageReloaded({ currentNavigation, lastSuccessfulNavigation }: Router): boolean {
  const [pageLoad] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const navigation = currentNavigation() ?? lastSuccessfulNavigation();
  return RELOAD_TYPES.includes(pageLoad?.type) && !navigation?.previousNavigation;
}
