import { inject } from '@angular/core';
import { assignKnownFields } from '../../common/assign-to';
import { formatRupees } from '../../common/fields/money';
import { isPaid } from '../../common/product/paid';
import { RequiredTaxDocument } from '../../common/proposal/tax-papers.component';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { REFERRAL_ZONE_DOCUMENT_RULES } from '../../common/summary/documents.rules';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { applyFamilyCityAndContact } from '../shared/first-price';
import { applyChosenTermDates, applyHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { lacksRequiredManagerCode } from '../shared/health-rules';
import { HealthSaleSettings } from '../shared/health-sale-settings';
import { createOfflinePaymentRules } from '../shared/offline-payment-rules';
import {
  changePlanAndDependentFields,
  isTermLimitedToOneYear,
  paysInInstalments,
} from '../shared/price-choices';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { createTesselSummarySections } from './policy-summary/sections';
import { TESSEL_HEALTH, updateRequiredCovers } from './questions';
import { withPreviousReadings } from './readings';
import {
  GROUP_CAMPAIGN_CODE,
  isBoughtByGroupEmployee,
  newTesselInsured,
  ThpPolicyModel,
} from './thp.model';
import { THP } from './thp.product';

/**
 * Returns the campaign code of the Tessel edition that was chosen on the home page. Call this in a field initializer.
 */
export function getTesselCampaignCode(): string {
  const selectedProduct = inject(ModelDataService).getPageModel('selectedProduct');
  return selectedProduct === 'thpGroup' ? GROUP_CAMPAIGN_CODE : 'THP1';
}

export function setSellerAndCampaignCode(
  record: ThpPolicyModel,
  sellerService: SellerService,
  { employeeCode, employeegroupcompanyName }: Record<string, string | undefined>,
  campaignCode: string,
): void {
  assignKnownFields(record, { campaignCode, ruvivoDetails: {} });
  if (sellerService.getSellerFlags().enableThp && sellerService.isPartnerUser()) {
    assignKnownFields(record, {
      isdirectCustomer: 'No',
      userType: 'MicroSiteUser',
      empGroupCompanyName: employeegroupcompanyName,
      employeeCode,
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (isAgentIdOfPartner('ruvivo', sellerService.getAuthData()?.agentId)) {
    assignKnownFields(record, { isdirectCustomer: 'No', userType: 'ruvivoUser' });
  }
  record.startsWithHospitalCash = sellerService.isPartnerUser() && record.isdirectCustomer === 'No';
}

export interface TesselEntries {
  coverage: string;
  /** The proposer's last name. Undefined if the proposer's own form already has the full name. */
  lastName?: string;
}

export function applyFirstFormEntries(
  record: ThpPolicyModel,
  entries: PremiumFormEntries & { own?: TesselEntries },
): void {
  const { family, own: tesselEntries, plan, sumInsured } = entries;
  const premiumData = record.calculatePremiumData;
  applyFamilyCityAndContact(record, entries, newTesselInsured);
  if (plan !== premiumData.planType) changePlanAndDependentFields(record, plan);
  premiumData.sumInsured = sumInsured;
  premiumData.coverageType = family.length > 1 ? (tesselEntries?.coverage ?? FLOATER) : INDIVIDUAL;
  const { proposerDetailsData: proposer } = record;
  if (!proposer.dateOfBirth && tesselEntries?.lastName !== undefined)
    proposer.lastName = tesselEntries.lastName.trim();
}

export function setTermAndInstalmentFields(record: ThpPolicyModel): void {
  const premiumData = record.calculatePremiumData;
  premiumData.periodOfInsurance ||= '1';
  if (isTermLimitedToOneYear(record)) premiumData.periodOfInsurance = '1';
  premiumData.isInstallmentSelected = paysInInstalments(record) ? 'Yes' : 'No';
}

export function applyTesselPriceAndDates(record: ThpPolicyModel, premium: HealthPremium): void {
  applyHealthPremium(record, premium);
  applyChosenTermDates(record);
}

/** Above this premium, the tax office requires a PAN. */
const MAX_PREMIUM_WITHOUT_PAN = 50000;
export const PAN_NEEDED_MESSAGE = `The premium is above ${formatRupees(MAX_PREMIUM_WITHOUT_PAN)}, so a PAN is needed`;

export function getRequiredTaxDocument(record: ThpPolicyModel): RequiredTaxDocument {
  if (THP.premium(record) > MAX_PREMIUM_WITHOUT_PAN) return 'PAN';
  return record.campaignCode === GROUP_CAMPAIGN_CODE ? 'none' : 'PAN or Form 60';
}

/** Whether the proposer was saved without a PAN, but now needs one because the price has risen. */
export function needsPanForSavedProposer(record: ThpPolicyModel): boolean {
  const { address1, panNumber } = record.proposerDetailsData;
  return !!address1 && !panNumber && getRequiredTaxDocument(record) === 'PAN' && !isPaid(record);
}

/**
 * Writes a saved quote into the record. If the record already had this quote, it keeps health readings that the saved
 * quote omits, because the next save needs them.
 */
const applySavedQuoteWithReadings: HealthSaleSettings<ThpPolicyModel>['applySavedQuote'] = (
  record,
  savedQuote,
  seller,
) => {
  const { insuredDetailsData: peopleBefore, quoteId } = record;
  applySavedQuote(record, savedQuote, seller);
  if (record.quoteId !== quoteId) return;
  record.insuredDetailsData = record.insuredDetailsData.map((insured) =>
    withPreviousReadings(insured, peopleBefore),
  );
};

/** Whether the quote may lack details from the price screen. New quotes are saved before this screen opens. */
function mayLackPriceScreenDetails(record: ThpPolicyModel): boolean {
  const { calculatePremiumData, employeeCode, otherInsurancePolicyNumber } = record;
  const { isKVCustomer, isKVEmployee } = calculatePremiumData;
  return (
    isBoughtByGroupEmployee(record) || // the price screen also sends the employee code
    lacksRequiredManagerCode(THP, record) ||
    (isKVEmployee === 'Yes' && !employeeCode) ||
    (isKVCustomer === 'Yes' && !otherInsurancePolicyNumber)
  );
}

/**
 * Updates fields that depend on the insured people, such as required covers. After a change, the quote needs all health
 * readings, even if it was saved without them.
 */
const updateFieldsFromPeople: HealthSaleSettings<ThpPolicyModel>['updateFieldsFromPeople'] = (
  record,
  recordBefore,
) => {
  updateRequiredCovers(record, recordBefore);
  delete record.isFinishedAsSaved;
};

const OFFLINE_CONSENT_FIELDS = { offlineConsent: 'Yes' } as const;

export const TESSEL_SALE_SETTINGS: HealthSaleSettings<ThpPolicyModel> = {
  healthQuestions: TESSEL_HEALTH,
  insuredSettings: { askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'] },
  updateFieldsFromPeople,
  applyPrice: applyTesselPriceAndDates,
  applySavedQuote: applySavedQuoteWithReadings,
  summarySections: createTesselSummarySections,
  documentRules: REFERRAL_ZONE_DOCUMENT_RULES,
  getCampaignCode: getTesselCampaignCode,
  getStartScreen: (_, record) =>
    mayLackPriceScreenDetails(record) ? 'thp-premium-form' : 'insurer-details',
  findIncompleteProductScreen: (record) =>
    needsPanForSavedProposer(record) ? 'proposer-details' : '',
  offlinePaymentRules: (record, seller) =>
    createOfflinePaymentRules(record, seller, 'PUBLIC_WEB_URL_PREFIX'),
  isPaidAtBank: (_, seller) => seller.isAgentOf('ruvivo'),
  consentSettings: {
    declarationsUploadAfterProposal: OFFLINE_CONSENT_FIELDS,
    declarationsUploadAfterOfflineConsent: OFFLINE_CONSENT_FIELDS,
  },
  showsBenefitsAfterSale: true,
};
