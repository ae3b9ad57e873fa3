import { Router } from '@angular/router';

/**
 * The navigation types that count as a reload. "back_forward" is one of them, because phones unload pages in the
 * background, and report this type when they load the page again.
 */
const RELOAD_TYPES: readonly NavigationTimingType[] = ['reload', 'back_forward'];

/** Whether the page was reloaded, and the user hasn't opened another screen since. */
export function wasPageJustReloaded({
  currentNavigation,
  lastSuccessfulNavigation,
}: Router): boolean {
  const [pageLoad] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const navigation = currentNavigation() ?? lastSuccessfulNavigation();
  return RELOAD_TYPES.includes(pageLoad?.type) && !navigation?.previousNavigation;
}
