import { Router } from '@angular/router';

/** Whether the screen that opens, or has just opened, is the one where somebody has reloaded the app. */
export function isReloaded({ currentNavigation, lastSuccessfulNavigation }: Router): boolean {
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const opening = currentNavigation() ?? lastSuccessfulNavigation();
  return load?.type === 'reload' && !opening?.previousNavigation;
}
