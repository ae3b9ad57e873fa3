import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { Backend, ProductService } from '../../common/backend/product.service';
import {
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { DevazuPolicyModel } from './devazu.model';
import { readSavedQuote, SavedQuote } from './saved-quote';

const BACKEND: Backend<HealthPremium, SavedHealthProposal, SavedQuote> = {
  base: 'AB_PATH',
  name: 'Devazu',
  isSendlinkExpiry: false,
  readPremium: readHealthPremium,
  readSaved: readSavedProposal,
  readQuote: readSavedQuote,
};

@Injectable({ providedIn: 'root' })
export class DevazuService extends ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote
> {
  constructor() {
    super(BACKEND);
  }

  /** A record whose proposer was saved before still asks for that. */
  override calculatePremium(record: DevazuPolicyModel): Observable<Outcome<HealthPremium>> {
    return super.calculatePremium({ ...record, process: 'calculatePremium' });
  }
}
