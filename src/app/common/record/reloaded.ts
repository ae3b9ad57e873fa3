import { Router } from '@angular/router';

/** A phone drops a page that isn't looked at, and loads it again for whoever comes back: "back_forward". */
const RELOAD_TYPES: readonly NavigationTimingType[] = ['reload', 'back_forward'];

/** Whether the screen that opens, or has just opened, is the one where somebody has reloaded the app. */
export function isReloaded({ currentNavigation, lastSuccessfulNavigation }: Router): boolean {
  const [pageLoad] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const navigation = currentNavigation() ?? lastSuccessfulNavigation();
  return RELOAD_TYPES.includes(pageLoad?.type) && !navigation?.previousNavigation;
}
