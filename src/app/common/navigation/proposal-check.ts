import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';

/** Lets the consent page check whether the proposal has changed since the summary. The summary sets the function. */
@Injectable({ providedIn: 'root' })
export class ProposalCheck {
  checkProposalUnchanged?: () => Observable<Outcome<boolean>>;
}
