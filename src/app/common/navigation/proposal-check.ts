import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';

/**
 * Lets the consent page check whether the proposal is still as the summary showed it. After a reload, `isProposalUnchanged` is
 * missing, and the consent page returns to the summary.
 */
@Injectable({ providedIn: 'root' })
export class ProposalCheck {
  isProposalUnchanged?: () => Observable<Outcome<boolean>>;
}
