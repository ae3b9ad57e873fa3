import { InjectionToken } from '@angular/core';
import type { RequiredTaxDocument } from '../../common/proposal/tax-papers.component';
import { GProposal, UploadFileData } from '../../common/common.model';
import { Cover, PricedChoice, Term } from '../../common/quote/priced-choice';
import { SharingSettings } from '../../common/quote/sharing';
import { CurrentSale } from '../../common/record/current-sale';
import { Product } from '../../common/product/product';
import { SellerService } from '../../common/session/seller.service';
import { ProposalCall } from '../../common/summary/summary-settings';
import { HealthPremium, PremiumReply, SavedReply } from '../shared/health-replies';
import * as health from '../shared/health-sale-settings';
import { FamilyRules } from './family';
import { VarelTopUpPolicyModel } from './varel-topup.model';

type TopUpRecord = VarelTopUpPolicyModel;
type TopUpBackEnd = health.HealthBackEnd<TopUpRecord>;

/** The settings that differ between VarelTopUp's editions for different sellers, which use the same screens. */
export interface TopUpEdition extends health.HealthSaleSettings<TopUpRecord> {
  /** By default, a PAN or a Form 60 is required. */
  getRequiredTaxDocument?(record: TopUpRecord): RequiredTaxDocument;
  familyRules: FamilyRules;
  createInsured(relation: string): TopUpRecord['insuredDetailsData'][number];
  /** Whether families can choose a separate sum insured for each person. */
  asksForCoverType?: true;
  setSeller(record: TopUpRecord, sellerService: SellerService): void;

  sumInsuredChoice: PricedChoice<TopUpRecord, number>;
  deductibleChoice: PricedChoice<TopUpRecord, number>;
  termChoice: PricedChoice<TopUpRecord, Term>;
  covers: readonly Cover<TopUpRecord>[];
  /** The name of a PDF in assets/pdf that explains the plan. */
  brochureFile?: string;
  /** Set if this edition gets price replies in another format than other health products. */
  normalizePriceReply?(
    reply: PremiumReply | SavedReply,
    record: TopUpRecord,
  ): PremiumReply & SavedReply;
  /** Additional fields that the back end requires for each previous insurer. */
  previousInsurerFields?: object;
  requiresManagerCode: boolean;
  /** Whether the form on the price screen has to be complete before the quote is shared. */
  sharesOnlyCompleted: boolean;
  createSharingSettings(
    record: TopUpRecord,
    backEnd: TopUpBackEnd,
  ): Pick<SharingSettings<TopUpRecord, HealthPremium>, 'document' | 'link'>;

  /** Whether the customer accepts the declarations on the proposer's page, not on the summary. */
  asksDeclarationsWithProposer(record: TopUpRecord): boolean;
  getExtraDeclarations(record: TopUpRecord): readonly string[];
  /**
   * Returns a function that chooses the page after the proposer is saved. Called in a field initializer, so it can use
   * `inject`.
   */
  createNextStepAfterProposer(currentSale: CurrentSale<TopUpRecord>): () => string | void;
  getProposalFields(
    record: TopUpRecord,
    call: ProposalCall,
    sellerService: SellerService,
  ): Partial<GProposal>;
  /** Statuses of saved quotes for which the customer needn't accept the declarations, such as "B" for a paid quote. */
  statusesWithoutDeclarations: readonly string[];
  getDefaultUploadFields(
    upload: UploadFileData,
  ): Partial<Record<'offlineConsent' | 'offlinePayment', 'No'>>;
}

type Token<T> = InjectionToken<T>;

export const TOP_UP_PRODUCT = health.PRODUCT as Token<Product<TopUpRecord>>;
export const TOP_UP_EDITION = health.SALE_SETTINGS as Token<TopUpEdition>;
