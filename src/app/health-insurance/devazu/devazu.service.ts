import { Injectable } from '@angular/core';
import { readConfirmedUpload } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HEALTH_NUMBERS,
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel } from './devazu.model';
import { asSent } from './devazu.product';
import { readSavedQuote } from './devazu-replies';

@Injectable()
export class DevazuService extends ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
> {
  protected readonly calls = this.table({
    name: 'Devazu',
    base: 'AB_PATH',
    numbers: HEALTH_NUMBERS,
    calculatePremium: {
      body: (record) => {
        const sent = asSent(record);
        return { ...sent, ...TO_PRICE, insuredDetailsData: peopleToPrice(sent) };
      },
      read: readHealthPremium,
    },
    saveProposer: {
      body: (record) => ({ ...asSent(record), ...TO_SAVE }),
      read: readSavedProposal,
    },
    retrievequotedetails: {
      body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false }), // an old link still opens
      read: readSavedQuote,
    },
    uploadDocument: { read: readConfirmedUpload },
  });
}
