import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EventType, Router } from '@angular/router';
import { filter, map } from 'rxjs';

/**
 * For each router event, whether a screen is loading after it. False while guards run, because a guard may be waiting
 * for the user's answer.
 */
const IS_LOADING_AFTER: Partial<Record<EventType, boolean>> = {
  [EventType.NavigationStart]: true,
  [EventType.GuardsCheckStart]: false,
  [EventType.GuardsCheckEnd]: true,
  [EventType.NavigationEnd]: false,
  [EventType.NavigationCancel]: false,
  [EventType.NavigationError]: false,
};

@Injectable({ providedIn: 'root' })
export class LoaderService {
  readonly pendingRequestCount = signal(0);
  private readonly isScreenLoading = toSignal(
    inject(Router).events.pipe(
      map(({ type }) => IS_LOADING_AFTER[type]),
      filter((isLoading) => isLoading !== undefined),
    ),
  );
  readonly isLoading = computed(() => this.pendingRequestCount() > 0 || !!this.isScreenLoading());
}
