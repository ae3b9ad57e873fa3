import { Injectable, signal } from '@angular/core';
import { StepPosition } from '../product/screen-addresses';

export interface PageHead extends Partial<StepPosition> {
  product: string;
}

/** Tells the app's header which product, step and back arrow to show. `pageHead` is null on the home screen. */
@Injectable({ providedIn: 'root' })
export class PageHeadService {
  readonly pageHead = signal<PageHead | null>(null);
}
