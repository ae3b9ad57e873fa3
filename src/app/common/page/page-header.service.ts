import { Injectable, signal } from '@angular/core';
import { StepPosition } from '../product/screen-addresses';

export interface PageHeader extends Partial<StepPosition> {
  product: string;
}

/** Tells the app's header which product, step and back arrow to show. `pageHeader` is null on the home screen. */
@Injectable({ providedIn: 'root' })
export class PageHeaderService {
  readonly pageHeader = signal<PageHeader | null>(null);
}
