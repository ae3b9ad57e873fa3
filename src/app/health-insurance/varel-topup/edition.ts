import { InjectionToken } from '@angular/core';
import type { RequiredPaper } from '../../common/proposal/tax-papers.component';
import { GProposal, UploadFileData } from '../../common/common.model';
import { Cover, PricedChoice, Term } from '../../common/quote/priced-choice';
import { SharingSettings } from '../../common/quote/sharing';
import { OpenRecord } from '../../common/record/open-record';
import { Product } from '../../common/product/product';
import { SellerService } from '../../common/session/seller.service';
import { ProposalCall } from '../../common/summary/summary-settings';
import { HealthPremium, PremiumReply, SavedReply } from '../shared/health-replies';
import * as health from '../shared/health-sale-settings';
import { FamilyRules } from './family';
import { VarelTopUpPolicyModel } from './varel-topup.model';

type TopUpRecord = VarelTopUpPolicyModel;
type TopUpBackEnd = health.HealthBackEnd<TopUpRecord>;

/** The differences between the editions of VarelTopUp, which share their screens. */
export interface TopUpEdition extends health.HealthSaleSettings<TopUpRecord> {
  /** Which tax document the proposer has to provide. By default, a PAN or a Form 60. */
  requiredPaper?(record: TopUpRecord): RequiredPaper;
  familyRules: FamilyRules;
  newInsured(relation: string): TopUpRecord['insuredDetailsData'][number];
  /** Whether families can choose a separate sum insured for each person. */
  asksForCoverType?: true;
  setSeller(record: TopUpRecord, sellerService: SellerService): void;

  /** The screens don't ask for this choice, or for the next two, if there is only one option. */
  sumInsuredChoice: PricedChoice<TopUpRecord, number>;
  deductibleChoice: PricedChoice<TopUpRecord, number>;
  termChoice: PricedChoice<TopUpRecord, Term>;
  covers: readonly Cover<TopUpRecord>[];
  /** The name of a PDF in assets/pdf that explains the plan. */
  brochureFile?: string;
  /** Converts a price reply to the usual format. Set if this edition gets another one. */
  normalizePriceReply?(
    reply: PremiumReply | SavedReply,
    record: TopUpRecord,
  ): PremiumReply & SavedReply;
  /** Additional fields that the back end requires for each previous insurer. */
  previousInsurerFields?: object;
  /** Whether the bank's staff need the manager's code to continue. */
  requiresManagerCode: boolean;
  /** Whether a quote can be shared only when the price screen is completed. */
  sharesOnlyCompleted: boolean;
  sharingSettings(
    record: TopUpRecord,
    backEnd: TopUpBackEnd,
  ): Pick<SharingSettings<TopUpRecord, HealthPremium>, 'document' | 'link'>;

  /** Whether customers declare on the proposer's page, and not on the summary. */
  asksDeclarationsWithProposer(record: TopUpRecord): boolean;
  /** Additional declarations that other health products don't have. */
  extraDeclarations(record: TopUpRecord): readonly string[];
  /** Returns the step after the proposer is saved. Called in a field initializer. */
  createNextAfterProposer(record: OpenRecord<TopUpRecord>): () => string | void;
  getProposalFields(
    record: TopUpRecord,
    call: ProposalCall,
    sellerService: SellerService,
  ): Partial<GProposal>;
  /** The statuses of quotes that need no more declarations. */
  declaredStatuses: readonly string[];
  /** Default fields for the upload of a document or declaration. */
  defaultUploadFields(
    upload: UploadFileData,
  ): Partial<Record<'offlineConsent' | 'offlinePayment', 'No'>>;
}

type Token<T> = InjectionToken<T>;

export const TOP_UP_PRODUCT = health.PRODUCT as Token<Product<TopUpRecord>>;
export const TOP_UP_EDITION = health.SALE_SETTINGS as Token<TopUpEdition>;
