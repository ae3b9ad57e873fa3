/*
 * Maps Devazu's back-end calls to the shared product service: for each call, how a policy record
 * becomes the request and which reader turns the reply into typed data. The request bodies for
 * prices and for saving start from the same toDevazuRequest conversion and differ in the process
 * field added to it.
 */
import { Injectable } from '@angular/core';
import { readConfirmedUploadReply } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { getPeopleForPriceRequest } from '../shared/health-people';
import {
  HEALTH_NUMBER_FIELDS,
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { PRICE_PROCESS_FIELD, SAVE_PROCESS_FIELD } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { DevazuPolicyModel } from './devazu.model';
import { toDevazuRequest } from './devazu.product';
import { readSavedDevazuQuote } from './devazu-replies';

/**
 * Has no providedIn, so an injector must list this class as a provider before it can be injected.
 */
@Injectable()
export class DevazuService extends ProductService<
  DevazuPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<DevazuPolicyModel>
> {
  protected readonly serviceCalls = this.addDefaultCalls({
    name: 'Devazu',
    base: 'AB_PATH',
    numbers: HEALTH_NUMBER_FIELDS,
    calculatePremium: {
      body: (record) => {
        const request = toDevazuRequest(record);
        // The later entries win over the spread request, so the people prepared for pricing
        // replace the request's own insuredDetailsData.
        return {
          ...request,
          ...PRICE_PROCESS_FIELD,
          insuredDetailsData: getPeopleForPriceRequest(request),
        };
      },
      read: readHealthPremium,
    },
    saveProposer: {
      body: (record) => ({ ...toDevazuRequest(record), ...SAVE_PROCESS_FIELD }),
      read: readSavedProposal,
    },
    retrievequotedetails: {
      body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false }), // also finds quotes whose link has expired
      read: readSavedDevazuQuote,
    },
    uploadDocument: { read: readConfirmedUploadReply },
  });
}
