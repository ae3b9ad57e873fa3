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
import { SavedQuote } from '../shared/saved-quote';
import { DevazuPolicyModel } from './devazu.model';
import { readSavedQuote } from './saved-quote';

const usual = usualCalls('Devazu');

@Injectable()
export class DevazuService extends ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
> {
  constructor() {
    super('AB_PATH', {
      ...usual,
      calculatePremium: {
        ...usual.calculatePremium,
        // A record whose proposer was saved before still asks for that.
        body: (record) => ({
          ...record,
          process: 'calculatePremium',
          insuredDetailsData: peopleToPrice(record),
        }),
        read: readHealthPremium,
      },
      saveProposer: { ...usual.saveProposer, read: readSavedProposal },
      retrievequotedetails: {
        ...usual.retrievequotedetails,
        body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false }), // an old link still opens
        read: readSavedQuote,
      },
    });
  }
}
