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

/** VarelTopUp is sold in more than one edition, on the same screens. In this the editions differ. */
export interface TopUpEdition extends health.HealthSaleSettings<TopUpRecord> {
  /** A PAN or a Form 60, if not told otherwise. */
  requiredPaper?(record: TopUpRecord): RequiredPaper;
  familyRules: FamilyRules;
  newInsured(relation: string): TopUpRecord['insuredDetailsData'][number];
  /** Families may choose to have a sum insured for each person. */
  asksForCoverType?: true;
  /** Marks a quote with who sells it now. */
  setSeller(record: TopUpRecord, sellerService: SellerService): void;

  /** Where there is only one of something, it is shown and not asked for. */
  sumInsuredChoice: PricedChoice<TopUpRecord, number>;
  deductibleChoice: PricedChoice<TopUpRecord, number>;
  termChoice: PricedChoice<TopUpRecord, Term>;
  covers: readonly Cover<TopUpRecord>[];
  /** Explains the plan: the name of a PDF in assets/pdf. */
  brochureFile?: string;
  /** Brings an answer with a price into the usual form, where this edition gets it in another. */
  normalizePriceReply?(
    reply: PremiumReply | SavedReply,
    record: TopUpRecord,
  ): PremiumReply & SavedReply;
  /** What the back end wants with every previous insurer. */
  previousInsurerFields?: object;
  /** Without the code of their manager, a quote of the bank's staff doesn't go on. */
  requiresManagerCode: boolean;
  /** A quote is handed out only once all about it is told. */
  sharesOnlyCompleted: boolean;
  sharingSettings(
    record: TopUpRecord,
    backEnd: TopUpBackEnd,
  ): Pick<SharingSettings<TopUpRecord, HealthPremium>, 'document' | 'link'>;

  /** Customers declare on the proposer's page. Else they do on the summary. */
  asksDeclarationsWithProposer(record: TopUpRecord): boolean;
  /** What they declare besides the usual. */
  extraDeclarations(record: TopUpRecord): readonly string[];
  /** What follows a saved proposer. For a field of a component. */
  createNextAfterProposer(record: OpenRecord<TopUpRecord>): () => string | void;
  getProposalFields(
    record: TopUpRecord,
    call: ProposalCall,
    sellerService: SellerService,
  ): Partial<GProposal>;
  /** The states of a quote that need no declarations. */
  declaredStatuses: readonly string[];
  /** What a document or declaration says besides, unless told otherwise. */
  defaultUploadFields(
    upload: UploadFileData,
  ): Partial<Record<'offlineConsent' | 'offlinePayment', 'No'>>;
}

type Token<T> = InjectionToken<T>;

export const TOP_UP_PRODUCT = health.PRODUCT as Token<Product<TopUpRecord>>;
export const TOP_UP_EDITION = health.SALE_SETTINGS as Token<TopUpEdition>;
