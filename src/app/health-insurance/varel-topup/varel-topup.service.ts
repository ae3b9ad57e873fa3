import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { readUpload } from '../../common/backend/product-replies';
import { ProductService } from '../../common/backend/product.service';
import { needed, refusalIn } from '../../common/backend/reply-values';
import { UploadFileData } from '../../common/common.model';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  PremiumReply,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { HEALTH_NUMBERS, TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { EDITION, PRODUCT } from './edition';
import { VarelTopUpPolicyModel } from './varel-topup.model';
import { readSavedQuote } from './varel-topup-replies';

const usual = usualCalls('VarelTopUp');

const DECLINED =
  'Your pre-existing medical condition, as confirmed by you, is outside the underwriting acceptance norms set for this product and hence you cannot proceed.';

@Injectable()
export class VarelTopupService extends ProductService<
  VarelTopUpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<VarelTopUpPolicyModel>
> {
  constructor() {
    const { body, consent } = inject(PRODUCT);
    const { newUpload, usualPrice = (reply: PremiumReply) => reply } = inject(EDITION);
    const sent = (record: VarelTopUpPolicyModel) => body!(record) as VarelTopUpPolicyModel;
    super('VTP_PATH', {
      ...usual,
      numbers: HEALTH_NUMBERS,
      calculatePremium: {
        ...usual.calculatePremium,
        body: (record) => {
          const whole = sent(record);
          return {
            ...whole,
            // Some editions tell so that the health questions are answered.
            ...(record.process !== 'CalculatePremium' && TO_PRICE),
            insuredDetailsData: peopleToPrice(whole),
          };
        },
        read: (reply: PremiumReply, record) => readPremium(usualPrice(reply), record),
      },
      saveProposer: {
        ...usual.saveProposer,
        body: (record) => ({ ...sent(record), ...TO_SAVE }),
        read: readSavedProposal,
      },
      retrievequotedetails: { ...usual.retrievequotedetails, read: readSavedQuote },
      uploadDocument: {
        ...usual.uploadDocument,
        body: (upload) => ({ ...newUpload, ...upload }),
        read: readDeclared,
      },
      consentState: usualCalls(consent.name ?? consent.key).consentState,
      // Devazu's back end knows the policies of both.
      getexpireyDate: { ...usualCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    });
  }

  /** The answers that a quote still lacks when it was sold along with another one. */
  updatepolicy(record: VarelTopUpPolicyModel): Observable<Outcome> {
    return this.ask(
      {
        path: '/Product/VarelTopUp/updateInsuredMedicalInfo',
        about: 'the answers',
        body: ({ insuredDetailsData, quoteId }) => ({ quoteId, insuredDetailsData }),
        read: ({ message, statusCode }: { message?: string; statusCode?: string }) =>
          statusCode === 'S-1004' ? accepted(undefined) : refusalIn(message, statusCode),
      },
      record,
    );
  }
}

/** The proposal follows the declarations, and so only once these are recorded. */
function readDeclared(
  reply: Parameters<typeof readUpload>[0],
  upload: UploadFileData,
): Outcome<string> {
  const isRecorded = upload.fileData || reply?.status === 'Payment is pending with customer';
  return isRecorded ? readUpload(reply, upload) : refusalIn(needed(reply).status);
}

function readPremium(reply: PremiumReply, record: VarelTopUpPolicyModel): Outcome<HealthPremium> {
  const { QuoteId, Result } = reply.PREMIUMDETAILS;
  return !QuoteId && Result.message === DECLINED
    ? refused(DECLINED, '', 'declined')
    : readHealthPremium(reply, record);
}
