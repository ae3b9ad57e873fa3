import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';

/**
 * For the page on which the customer agrees: whether the proposal is still what the summary before it has shown. A page
 * that was loaded anew doesn't know, and leads back there.
 */
@Injectable({ providedIn: 'root' })
export class ProposalCheck {
  isUnchanged?: () => Observable<Outcome<boolean>>;
}
