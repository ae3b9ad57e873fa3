import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { accepted, Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { ThpPolicyModel } from './thp.model';
import { asSent } from './thp.product';
import { OwnReply, readSavedQuote } from './thp-replies';

const usual = usualCalls('Tessel');

@Injectable()
export class ThpserviceService extends ProductService<
  ThpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<ThpPolicyModel>
> {
  constructor() {
    const pages = inject(ModelDataService);
    super('THP_PATH', {
      ...usual,
      calculatePremium: {
        ...usual.calculatePremium,
        body: (record) => ({
          ...asSent({ ...record, insuredDetailsData: peopleToPrice(record) }),
          ...TO_PRICE,
        }),
        read: readHealthPremium,
      },
      saveProposer: {
        ...usual.saveProposer,
        body: (record) => ({ ...asSent(record), ...TO_SAVE }),
        read: readSavedProposal,
      },
      retrievequotedetails: {
        ...usual.retrievequotedetails,
        // An old link still opens.
        body: ({ quoteId }) => ({ quoteId, isSendlinkExpiry: false, sendlinkExpiry: false }),
        read: (reply: OwnReply) =>
          readSavedQuote(reply, {
            company: pages.getPageModel('employeegroupcompanyName'),
            code: pages.getPageModel('employeeCode'),
          }),
      },
      offlinePayments: {
        ...usual.offlinePayments,
        query: (change) => {
          const sent = Object.entries(usual.offlinePayments.query!(change)!);
          return Object.fromEntries(sent.map(([name, value]) => [name, value ?? '']));
        },
      },
      // The service that sends the codes takes this product for Devazu when it is asked about a consent.
      consentState: usualCalls('Devazu').consentState,
      getexpireyDate: { ...usualCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    });
  }

  /** Whether a policy of another company of the group is known. */
  verifyPreviousPolicy(policyNo: string): Observable<Outcome<boolean>> {
    return this.ask(
      {
        base: 'ZERUDIR_URL_PREFIX',
        path: 'DorventUATServices/getPolicyDetails',
        about: 'the policy',
        read: (reply: { newResDto?: { status?: string } }) =>
          accepted(reply.newResDto?.status === 'Success'),
      },
      { policyNo },
    );
  }
}
