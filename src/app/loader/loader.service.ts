import { computed, Injectable, signal } from '@angular/core';

/** Counts the open requests. */
@Injectable({ providedIn: 'root' })
export class LoaderService {
  readonly requests = signal(0);
  readonly isLoading = computed(() => this.requests() > 0);
}
