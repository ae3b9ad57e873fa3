import { environment } from '../../../environments/environment';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY } from '../../common/summary/documents.rules';
import { OfflineWays, rulesAtBank } from '../../common/summary/offline-ways';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { enterFamily } from '../shared/first-price';
import { takeDates, takeHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { HealthSale } from '../shared/health-sale';
import { settleWellness } from '../shared/wellness';
import { TOP_UP_HEALTH } from './questions';
import { newTopUpInsured, VarelTopUpPolicyModel } from './varel-topup.model';

/** What the first form asks beside the usual. */
export interface CoverEntries {
  deductible: string;
  coverage: string;
}

/** Marks a new quote with who sells it. */
export function stampSeller(record: VarelTopUpPolicyModel, seller: SellerService): void {
  const { enableCallcenterProducts, enableVarelTopUp } = seller.flags();
  const { agentId } = seller.auth() ?? {};
  if (enableVarelTopUp) {
    const companies = Object.entries(environment.groupCompanies);
    Object.assign(record, {
      usertype: 'micrositeUser',
      isdirectCustomer: 'No',
      groupCompanyName: companies.find(([, code]) => code === agentId)?.[0],
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (enableCallcenterProducts || isAgentOf('ruvivo', agentId)) {
    record.usertype = enableCallcenterProducts ? 'CallCenterUser' : 'RUVIVOUser';
    record.isdirectCustomer = 'No';
    record.autoRenewal ??= 'Yes';
  }
}

export function isOfGroupCompany({ usertype }: VarelTopUpPolicyModel): boolean {
  return usertype === 'micrositeUser';
}

export function isOfBank({ usertype = '' }: VarelTopUpPolicyModel): boolean {
  return ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
}

export function enterFirstPrice(
  record: VarelTopUpPolicyModel,
  entries: PremiumFormEntries<CoverEntries>,
): void {
  const { deductible = '', coverage = FLOATER } = entries.own ?? {};
  enterFamily(record, entries, newTopUpInsured);
  Object.assign(record.calculatePremiumData, {
    sumInsured: entries.sumInsured,
    deductibleAmount: deductible,
    coverageType: entries.family.length > 1 ? coverage : INDIVIDUAL,
  });
}

/** Completes what follows from the choices. */
export function prepareForPrice(record: VarelTopUpPolicyModel): readonly string[] {
  record.calculatePremiumData.periodOfInsurance ||= '1';
  settleWellness(record);
  return [];
}

export function takePremium(record: VarelTopUpPolicyModel, premium: HealthPremium): void {
  takeHealthPremium(record, premium);
  takeDates(record);
}

function offlineWaysOf(
  { usertype }: VarelTopUpPolicyModel,
  seller: SellerService,
): OfflineWays | undefined {
  if (seller.isCustomer()) return undefined;
  const usual = { subline: 'Health', registry: 'PUBLIC_WEB_URL_PREFIX' } as const;
  const { CALL_CENTRE_PARTY_CODE, RUVIVO_PARTY_CODE } = environment;
  const atBank = rulesAtBank({ asksDeclarations: true });
  switch (usertype) {
    case 'RUVIVOUser': {
      const DirectDebitFromRUVIVO = atBank.Cheque;
      return {
        ...usual,
        partyCode: RUVIVO_PARTY_CODE,
        rules: { ...atBank, DirectDebitFromRUVIVO },
      };
    }
    case 'CallCenterUser': {
      const { Receipt, Cheque } = atBank;
      return { ...usual, partyCode: CALL_CENTRE_PARTY_CODE, rules: { Receipt, Cheque } };
    }
    default: {
      const way = { goesOn: true } as const;
      return {
        ...usual,
        partyCode: seller.auth()?.agentId ?? '',
        rules: { Receipt: way, Cheque: way },
      };
    }
  }
}

export const TOP_UP_SALE: HealthSale<VarelTopUpPolicyModel> = {
  health: TOP_UP_HEALTH,
  settlePeople: settleWellness,
  takePremium,
  documents: FORM_ONLY,
  start: (seller) => (seller.auth() ? 'varel-topup-premium-form' : 'insurer-details'),
  offlineWays: offlineWaysOf,
  isPaidAtBank: isOfBank,
  uploads: { offlinepayment: { offlineConsent: 'Yes' } },
};
