import { inject, Injectable } from '@angular/core';
import { map, Observable, of, switchMap } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { findQuote } from '../../common/backend/find-quote';
import { accepted, isUnanswered, Outcome } from '../../common/backend/outcome';
import { readConfirmedUpload } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { named } from '../../common/backend/reply-values';
import { ModelDataService } from '../../common/session/model-data.service';
import { withKey } from '../../common/session/seller.service';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { HEALTH_NUMBERS, TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { GROUP_EDITION, ThpPolicyModel } from './thp.model';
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
      numbers: { ...HEALTH_NUMBERS, ...named('voluntaryCoPaymentPercentage') },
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
      uploadDocument: { ...usual.uploadDocument, read: readConfirmedUpload },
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

  /**
   * For a quote of which only the number is known. The saved quote doesn't tell its edition, but a search finds it
   * in its own alone. Without an answer nobody knows: it would be sold as the wrong product.
   */
  retrieveWithEdition(quoteId: string): Observable<Outcome<SavedQuote<ThpPolicyModel>>> {
    return this.retrievequotedetails(quoteId).pipe(
      switchMap((saved) => {
        if (!saved.ok || saved.value.parts.campaignCode) return of(saved);
        const { agent, parts } = saved.value;
        const wanted = { authenticationData: withKey(agent), campaignCode: GROUP_EDITION, quoteId };
        return findQuote(this, wanted).pipe(
          map((found) => {
            if (!found.ok) return isUnanswered(found) ? found : saved;
            const edition = found.value && { campaignCode: GROUP_EDITION };
            return accepted({ agent, parts: { ...parts, ...edition } });
          }),
        );
      }),
    );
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
