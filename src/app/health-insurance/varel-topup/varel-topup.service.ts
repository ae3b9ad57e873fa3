import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../../common/backend/calls';
import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { reading, refusalIn, textIn, yesNo } from '../../common/backend/reply-values';
import { peopleToPrice } from '../shared/health-people';
import {
  HealthPremium,
  PremiumReply,
  readHealthPremium,
  readSavedProposal,
  SavedHealthProposal,
} from '../shared/health-replies';
import { HealthQuoteReply, readHealthQuote, SavedQuote } from '../shared/saved-quote';
import { PRODUCT } from './edition';
import { TopUpPremiumData, VarelTopUpPolicyModel } from './varel-topup.model';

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
    const sent = (record: VarelTopUpPolicyModel) => body!(record) as VarelTopUpPolicyModel;
    super('VTP_PATH', {
      ...usual,
      calculatePremium: {
        ...usual.calculatePremium,
        body: (record) => ({
          ...sent(record),
          // Some editions tell so that the health questions are answered.
          process: record.process === 'CalculatePremium' ? record.process : 'calculatePremium',
          insuredDetailsData: peopleToPrice(record),
        }),
        read: readPremium,
      },
      saveProposer: { ...usual.saveProposer, body: sent, read: readSavedProposal },
      retrievequotedetails: { ...usual.retrievequotedetails, read: readSavedQuote },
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

function readPremium(reply: PremiumReply, record: VarelTopUpPolicyModel): Outcome<HealthPremium> {
  const { QuoteId, Result } = reply.PREMIUMDETAILS;
  return !QuoteId && Result.message === DECLINED
    ? refused(DECLINED, '', 'declined')
    : readHealthPremium(reply, record);
}

/** Much as other health products write it, but for two names. */
function readSavedQuote({
  bankinfo,
  branchCode,
  calcalulatePremium,
  usertype,
  ...reply
}: Omit<HealthQuoteReply, 'calculatePremiumData'> & {
  calcalulatePremium?: HealthQuoteReply['calculatePremiumData'] & TopUpPremiumData;
  usertype?: string | null;
  bankinfo?: object | null;
  branchCode?: string | null;
}): Outcome<SavedQuote<VarelTopUpPolicyModel>> {
  const outcome = readHealthQuote<VarelTopUpPolicyModel>({
    ...reply,
    calculatePremiumData: calcalulatePremium,
  });
  if (!outcome.ok) return outcome;
  const { parts } = outcome.value;
  const [first] = parts.insuredDetailsData ?? [];
  return accepted({
    ...outcome.value,
    parts: {
      // Where the answer itself doesn't come back, the first person tells it.
      ...(first && { isPortablePolicy: yesNo(first.isInsuredOptingForPortability) }),
      ...parts,
      calculatePremiumData: reading(parts.calculatePremiumData, textIn, 'deductibleAmount'),
      ...(usertype && { usertype, isdirectCustomer: 'No' }),
      // A bank wants these of its employees with every price.
      ...(bankinfo && { bankinfo }),
      ...(branchCode && { branchCode }),
    },
  });
}
