import { Injectable } from '@angular/core';
import { usualCalls } from '../../common/backend/calls';
import { ProductService } from '../../common/backend/product.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel } from './devazu.model';
import { DEVAZU } from './devazu.product';
import { readSavedQuote } from './devazu-replies';

const usual = usualCalls('Devazu');

@Injectable()
export class DevazuService extends ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
> {
  constructor() {
    const sent = DEVAZU.body as (record: DevazuPolicyModel) => DevazuPolicyModel;
    super('AB_PATH', {
      ...usual,
      calculatePremium: {
        ...usual.calculatePremium,
        // A record whose proposer was saved before still asks for that.
        body: (record) => ({
          ...sent(record),
          process: 'calculatePremium',
          insuredDetailsData: peopleToPrice(sent(record)),
        }),
        read: readHealthPremium,
      },
      saveProposer: { ...usual.saveProposer, body: sent, read: readSavedProposal },
      retrievequotedetails: {
        ...usual.retrievequotedetails,
        body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false }), // an old link still opens
        read: readSavedQuote,
      },
    });
  }
}
