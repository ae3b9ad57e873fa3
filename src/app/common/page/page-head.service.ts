import { Injectable, signal } from '@angular/core';
import { StepPosition } from '../product/screen-addresses';

export interface PageHead extends Partial<StepPosition> {
  product: string;
}

/** What the shell's header shows about the open page. Null on the home screen. */
@Injectable({ providedIn: 'root' })
export class PageHeadService {
  readonly pageHead = signal<PageHead | null>(null);
}
