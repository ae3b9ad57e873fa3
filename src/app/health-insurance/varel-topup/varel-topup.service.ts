import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { accepted, Outcome, refusalIn, refused, unreadable } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { GProposal, UploadFileData } from '../../common/common.model';
import { peopleToPrice } from '../shared/health-people';
import {
  HEALTH_NUMBERS,
  HealthPremium,
  PremiumReply,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
  SavedReply,
} from '../shared/health-replies';
import { TO_PRICE, TO_SAVE } from '../shared/health.model';
import { SavedQuote } from '../shared/saved-quote-replies';
import { EDITION, PRODUCT } from './edition';
import { VarelTopUpPolicyModel } from './varel-topup.model';
import { readSavedQuote } from './varel-topup-replies';

const DECLINED =
  'Your pre-existing medical condition, as confirmed by you, is outside the underwriting acceptance norms set for this product and hence you cannot proceed.';
const ANSWERED = 'Successfully Updated Medical Question Details';

@Injectable()
export class VarelTopupService extends ProductService<
  VarelTopUpPolicyModel,
  HealthPremium,
  SavedHealthProposal,
  SavedQuote<VarelTopUpPolicyModel>
> {
  private readonly product = inject(PRODUCT);
  private readonly edition = inject(EDITION);

  private readonly upload = {
    body: (upload: UploadFileData) => ({ ...this.edition.newUpload(upload), ...upload }),
  };

  protected readonly calls = this.table({
    name: 'VarelTopUp',
    base: 'VTP_PATH',
    numbers: HEALTH_NUMBERS,
    calculatePremium: {
      body: (record) => {
        const whole = this.sent(record);
        return {
          ...whole,
          // Some editions tell so that the health questions are answered.
          ...(record.process !== 'CalculatePremium' && TO_PRICE),
          insuredDetailsData: peopleToPrice(whole),
        };
      },
      read: (reply: PremiumReply, record) =>
        readPremium(this.edition.usualPrice?.(reply, record) ?? reply, record),
    },
    saveProposer: {
      body: (record) => ({ ...this.sent(record), ...TO_SAVE }),
      read: (reply: SavedReply, record) =>
        readSavedProposal(this.edition.usualPrice?.(reply, record) ?? reply),
    },
    retrievequotedetails: { read: readSavedQuote },
    uploadDocument: this.upload,
    consentState: usualCalls(this.product.consent.name ?? this.product.consent.key).consentState,
    // Devazu's back end knows the policies of both.
    getexpireyDate: { ...usualCalls('Devazu').getexpireyDate, base: 'AB_PATH' },
    more: {
      uploadDeclarations: {
        ...usualCalls('VarelTopUp').uploadDocument,
        ...this.upload,
        read: readDeclared,
      },
      updatepolicy: {
        path: '/Product/VarelTopUp/updateInsuredMedicalInfo',
        about: 'the answers',
        body: ({ insuredDetailsData, quoteId }: VarelTopUpPolicyModel) => ({
          quoteId,
          insuredDetailsData,
        }),
        read: readAnswered,
      },
    },
  });

  /** There the proposal follows the declarations, and so goes out only once these are recorded. */
  readonly forHandOver = {
    uploadDocument: (upload: UploadFileData) =>
      this.ask(this.calls.more.uploadDeclarations, upload),
    saveGProposerDetails: (proposal: GProposal) => this.saveGProposerDetails(proposal),
  };

  private sent(record: VarelTopUpPolicyModel) {
    return this.product.body!(record) as VarelTopUpPolicyModel;
  }

  /** The answers that a quote still lacks when it was sold along with another one. */
  updatepolicy(record: VarelTopUpPolicyModel): Observable<Outcome> {
    return this.ask(this.calls.more.updatepolicy, record);
  }
}

function readDeclared({ status }: { status?: string }): Outcome<string> {
  return status === 'Payment is pending with customer' ? accepted(status) : refusalIn(status);
}

/** The words count, too: the insurer may have taken the answers only to decline them. */
function readAnswered({ message, statusCode }: { message?: string; statusCode?: string }): Outcome {
  if (message === DECLINED) return refused(DECLINED);
  if (statusCode !== 'S-1004') return refusalIn(message, statusCode);
  return [undefined, ANSWERED].includes(message) ? accepted(undefined) : unreadable('the answers');
}

function readPremium(reply: PremiumReply, record: VarelTopUpPolicyModel): Outcome<HealthPremium> {
  const { QuoteId, Result } = reply.PREMIUMDETAILS;
  return !QuoteId && Result.message === DECLINED
    ? refused(DECLINED, '', 'declined')
    : readHealthPremium(reply, record);
}
