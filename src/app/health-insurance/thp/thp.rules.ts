import { inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { rupees } from '../../common/fields/money';
import { NeededPaper } from '../../common/proposal/tax-papers.component';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { isPaid } from '../../common/record/paid';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { DOCUMENTS_BY_ZONE } from '../../common/summary/documents.rules';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { enterFamily } from '../shared/first-price';
import { takeDates, takeHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { lacksManager } from '../shared/health-rules';
import { HealthSale } from '../shared/health-sale';
import { offlineWaysOf } from '../shared/offline-ways';
import { buysOneYear, choosePlan, paysInParts } from '../shared/price-choices';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { sectionsOf } from './policy-summary/sections';
import { settleCovers, TESSEL_HEALTH } from './questions';
import { withKnownBands } from './readings';
import { GROUP_EDITION, isEmployee, newTesselInsured, ThpPolicyModel } from './thp.model';
import { THP } from './thp.product';

/** The edition that was chosen at home. For a field of a component. */
export function chosenEdition(): string {
  const product = inject(ModelDataService).getPageModel('selectedProduct');
  return product === 'thpGroup' ? GROUP_EDITION : 'THP1';
}

/** Marks a new quote with who sells it, and in which edition. */
export function stampSeller(
  record: ThpPolicyModel,
  seller: SellerService,
  { employeeCode, employeegroupcompanyName }: Record<string, string | undefined>,
  campaignCode: string,
): void {
  assignTo(record, { campaignCode, ruvivoDetails: {} });
  if (seller.flags().enableThp && seller.isPartner()) {
    assignTo(record, {
      isdirectCustomer: 'No',
      userType: 'MicroSiteUser',
      empGroupCompanyName: employeegroupcompanyName,
      employeeCode,
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (isAgentOf('ruvivo', seller.auth()?.agentId)) {
    assignTo(record, { isdirectCustomer: 'No', userType: 'ruvivoUser' });
  }
  record.startsWithHospitalCash = seller.isPartner() && record.isdirectCustomer === 'No';
}

/** What only this first form asks. */
export interface TesselEntries {
  coverage: string;
  /** Of the buyer, until the proposer's page asks for the whole name. */
  lastName?: string;
}

export function enterFirstPrice(
  record: ThpPolicyModel,
  entries: PremiumFormEntries & { own?: TesselEntries },
): void {
  const { family, own, plan, sumInsured } = entries;
  const data = record.calculatePremiumData;
  enterFamily(record, entries, newTesselInsured);
  if (plan !== data.planType) choosePlan(record, plan);
  data.sumInsured = sumInsured;
  data.coverageType = family.length > 1 ? (own?.coverage ?? FLOATER) : INDIVIDUAL;
  const { proposerDetailsData: proposer } = record;
  if (!proposer.dateOfBirth && own?.lastName !== undefined) proposer.lastName = own.lastName.trim();
}

/** Completes what follows from the choices. */
export function prepareForPrice(record: ThpPolicyModel): readonly string[] {
  const data = record.calculatePremiumData;
  data.periodOfInsurance ||= '1';
  if (buysOneYear(record)) data.periodOfInsurance = '1';
  data.isInstallmentSelected = paysInParts(record) ? 'Yes' : 'No';
  return [];
}

export function takePrice(record: ThpPolicyModel, premium: HealthPremium): void {
  takeHealthPremium(record, premium);
  takeDates(record);
}

/** Above this premium the tax office wants a PAN. */
const MOST_WITHOUT_PAN = 50000;
export const PAN_NEEDED = `The premium is above ${rupees(MOST_WITHOUT_PAN)}, so a PAN is needed`;

export function neededPaper(record: ThpPolicyModel): NeededPaper {
  if (THP.premium(record) > MOST_WITHOUT_PAN) return 'PAN';
  return record.campaignCode === GROUP_EDITION ? 'none' : 'PAN or Form 60';
}

/** The price may have risen since the proposer was saved. */
export function lacksPan(record: ThpPolicyModel): boolean {
  const { address1, panNumber } = record.proposerDetailsData;
  return !!address1 && !panNumber && neededPaper(record) === 'PAN' && !isPaid(record);
}

/** How severe an illness is may not come back. The next save needs it, too. */
const keepBands: HealthSale<ThpPolicyModel>['takeSavedQuote'] = (record, quote, seller) => {
  const { insuredDetailsData: known, quoteId } = record;
  takeSavedQuote(record, quote, seller);
  if (record.quoteId !== quoteId) return;
  record.insuredDetailsData = record.insuredDetailsData.map((one) => withKnownBands(one, known));
};

/** A quote is saved with its first price, before that page has asked on what the price rests. */
function lacksGrounds(record: ThpPolicyModel): boolean {
  const { calculatePremiumData, employeeCode, otherInsurancePolicyNumber } = record;
  const { isKVCustomer, isKVEmployee } = calculatePremiumData;
  return (
    isEmployee(record) || // their number goes out from there, too
    lacksManager(THP, record) ||
    (isKVEmployee === 'Yes' && !employeeCode) ||
    (isKVCustomer === 'Yes' && !otherInsurancePolicyNumber)
  );
}

/** What is saved from now on has to be complete, whatever was finished. */
const settlePeople: HealthSale<ThpPolicyModel>['settlePeople'] = (record, before) => {
  settleCovers(record, before);
  delete record.isFinishedAsSaved;
};

const BY_THEN = { offlineConsent: 'Yes' } as const;

export const TESSEL_SALE: HealthSale<ThpPolicyModel> = {
  health: TESSEL_HEALTH,
  people: { asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'] },
  settlePeople,
  takePrice,
  takeSavedQuote: keepBands,
  sections: sectionsOf,
  documents: DOCUMENTS_BY_ZONE,
  campaignCode: chosenEdition,
  start: (_, record) => (lacksGrounds(record) ? 'thp-premium-form' : 'insurer-details'),
  missingScreen: (record) => (lacksPan(record) ? 'proposer-details' : ''),
  offlineWays: (record, seller) => offlineWaysOf(record, seller, 'PUBLIC_WEB_URL_PREFIX'),
  isPaidAtBank: (_, seller) => seller.isOf('ruvivo'),
  uploads: { approved: BY_THEN, afterotp: BY_THEN },
  endsWithBenefits: true,
};
