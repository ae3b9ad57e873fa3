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

type Model = VarelTopUpPolicyModel;
type BackEnd = health.HealthBackEnd<Model>;

/** VarelTopUp is sold in more than one edition, on the same screens. In this the editions differ. */
export interface Edition extends health.HealthSaleSettings<Model> {
  /** A PAN or a Form 60, if not told otherwise. */
  requiredPaper?(record: Model): RequiredPaper;
  family: FamilyRules;
  newMember(relation: string): Model['insuredDetailsData'][number];
  /** Families may choose to have a sum insured for each person. */
  asksCoverType?: true;
  /** Marks a quote with who sells it now. */
  setSeller(record: Model, seller: SellerService): void;

  /** Where there is only one of something, it is shown and not asked for. */
  sum: PricedChoice<Model, number>;
  deductible: PricedChoice<Model, number>;
  term: PricedChoice<Model, Term>;
  covers: readonly Cover<Model>[];
  /** Explains the plan: the name of a PDF in assets/pdf. */
  brochure?: string;
  /** Brings an answer with a price into the usual form, where this edition gets it in another. */
  normalizePriceReply?(reply: PremiumReply | SavedReply, record: Model): PremiumReply & SavedReply;
  /** What the back end wants with every previous insurer. */
  previousInsurer?: object;
  /** Without the code of their manager, a quote of the bank's staff doesn't go on. */
  needsManager: boolean;
  /** A quote is handed out only once all about it is told. */
  sharesOnlyCompleted: boolean;
  sharing(
    record: Model,
    backEnd: BackEnd,
  ): Pick<SharingSettings<Model, HealthPremium>, 'document' | 'link'>;

  /** Customers declare on the proposer's page. Else they do on the summary. */
  declaresWithProposer(record: Model): boolean;
  /** What they declare besides the usual. */
  declarations(record: Model): readonly string[];
  /** What follows a saved proposer. For a field of a component. */
  nextAfterProposer(record: OpenRecord<Model>): () => string | void;
  proposal(record: Model, call: ProposalCall, seller: SellerService): Partial<GProposal>;
  /** The states of a quote that need no declarations. */
  declaredStatuses: readonly string[];
  /** What a document or declaration says besides, unless told otherwise. */
  uploadDefaults(
    upload: UploadFileData,
  ): Partial<Record<'offlineConsent' | 'offlinePayment', 'No'>>;
}

type Token<T> = InjectionToken<T>;

export const PRODUCT = health.PRODUCT as Token<Product<Model>>;
export const EDITION = health.SALE_SETTINGS as Token<Edition>;
