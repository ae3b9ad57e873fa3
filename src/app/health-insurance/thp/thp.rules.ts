import { inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { rupees } from '../../common/fields/money';
import { isPaid } from '../../common/product/paid';
import { RequiredPaper } from '../../common/proposal/tax-papers.component';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { DOCUMENTS_BY_ZONE } from '../../common/summary/documents.rules';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { enterFamily } from '../shared/first-price';
import { takeHealthPremium, updatePolicyDates } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { lacksManager } from '../shared/health-rules';
import { HealthSaleSettings } from '../shared/health-sale-settings';
import { offlinePaymentRulesOf } from '../shared/offline-payment-rules';
import { choosePlan, isLimitedToOneYear, paysInParts } from '../shared/price-choices';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { sectionsOf } from './policy-summary/sections';
import { deriveCovers, TESSEL_HEALTH } from './questions';
import { withPreviousBands } from './readings';
import { GROUP_EDITION, isBoughtByEmployee, newTesselInsured, ThpPolicyModel } from './thp.model';
import { THP } from './thp.product';

/** The edition that was chosen at home. For a field of a component. */
export function chosenEdition(): string {
  const product = inject(ModelDataService).getPageModel('selectedProduct');
  return product === 'thpGroup' ? GROUP_EDITION : 'THP1';
}

/** Marks a new quote with who sells it, and in which edition. */
export function setSeller(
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
  if (isLimitedToOneYear(record)) data.periodOfInsurance = '1';
  data.isInstallmentSelected = paysInParts(record) ? 'Yes' : 'No';
  return [];
}

export function takePrice(record: ThpPolicyModel, premium: HealthPremium): void {
  takeHealthPremium(record, premium);
  updatePolicyDates(record);
}

/** Above this premium the tax office wants a PAN. */
const MAX_PREMIUM_WITHOUT_PAN = 50000;
export const PAN_NEEDED_MESSAGE = `The premium is above ${rupees(MAX_PREMIUM_WITHOUT_PAN)}, so a PAN is needed`;

export function requiredPaper(record: ThpPolicyModel): RequiredPaper {
  if (THP.premium(record) > MAX_PREMIUM_WITHOUT_PAN) return 'PAN';
  return record.campaignCode === GROUP_EDITION ? 'none' : 'PAN or Form 60';
}

/** The price may have risen since the proposer was saved. */
export function lacksPan(record: ThpPolicyModel): boolean {
  const { address1, panNumber } = record.proposerDetailsData;
  return !!address1 && !panNumber && requiredPaper(record) === 'PAN' && !isPaid(record);
}

/** How severe an illness is may not come back. The next save needs it, too. */
const takeQuoteWithBands: HealthSaleSettings<ThpPolicyModel>['takeSavedQuote'] = (
  record,
  quote,
  seller,
) => {
  const { insuredDetailsData: peopleBefore, quoteId } = record;
  takeSavedQuote(record, quote, seller);
  if (record.quoteId !== quoteId) return;
  record.insuredDetailsData = record.insuredDetailsData.map((one) =>
    withPreviousBands(one, peopleBefore),
  );
};

/** A quote is saved with its first price, before that page has asked on what the price rests. */
function lacksPriceDetails(record: ThpPolicyModel): boolean {
  const { calculatePremiumData, employeeCode, otherInsurancePolicyNumber } = record;
  const { isKVCustomer, isKVEmployee } = calculatePremiumData;
  return (
    isBoughtByEmployee(record) || // their number goes out from there, too
    lacksManager(THP, record) ||
    (isKVEmployee === 'Yes' && !employeeCode) ||
    (isKVCustomer === 'Yes' && !otherInsurancePolicyNumber)
  );
}

/** What is saved from now on has to be complete, whatever was finished. */
const deriveFromPeople: HealthSaleSettings<ThpPolicyModel>['deriveFromPeople'] = (
  record,
  before,
) => {
  deriveCovers(record, before);
  delete record.isFinishedAsSaved;
};

const CONSENT_GIVEN = { offlineConsent: 'Yes' } as const;

export const TESSEL_SALE_SETTINGS: HealthSaleSettings<ThpPolicyModel> = {
  health: TESSEL_HEALTH,
  insuredSettings: { asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'] },
  deriveFromPeople,
  takePrice,
  takeSavedQuote: takeQuoteWithBands,
  sections: sectionsOf,
  documents: DOCUMENTS_BY_ZONE,
  campaignCode: chosenEdition,
  startScreen: (_, record) => (lacksPriceDetails(record) ? 'thp-premium-form' : 'insurer-details'),
  missingScreen: (record) => (lacksPan(record) ? 'proposer-details' : ''),
  offlinePaymentRules: (record, seller) =>
    offlinePaymentRulesOf(record, seller, 'PUBLIC_WEB_URL_PREFIX'),
  isPaidAtBank: (_, seller) => seller.isAgentOf('ruvivo'),
  consentSettings: { uploadAfterProposal: CONSENT_GIVEN, afterotp: CONSENT_GIVEN },
  showsBenefitsAtEnd: true,
};
