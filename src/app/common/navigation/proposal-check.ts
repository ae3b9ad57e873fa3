import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';

/** Lets the consent page check whether the proposal has changed since the summary. Set while the summary was open. */
@Injectable({ providedIn: 'root' })
export class ProposalCheck {
  isProposalUnchanged?: () => Observable<Outcome<boolean>>;
}
