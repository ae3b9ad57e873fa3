import { Routes } from '@angular/router';
import { ABOUT } from '../../../environments/insurer/accident';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { addressFields } from '../../common/people/address.form';
import { DocumentRow, FORM_ONLY } from '../../common/summary/documents.rules';
import { ADD_DOCUMENTS } from '../../common/summary/summary-settings';
import { AccidentSaleSettings, AGENT_PAYMENT_RULES } from './accident-sale-settings';
import { accidentRoutes } from './accident.routes';
import { AccidentInsured } from './accident.model';
import { isProposalFinished, missingDetailsScreen } from './accident.rules';
import { PersonalaccidentInsuranceService } from './personalaccident-insurance.service';
import { AccidentPlan, ACCIDENT_PLAN } from './accident-plan';
import {
  CalculatePremiumRequest,
  BANK_CAMPAIGN,
  INDIVIDUAL_ROOT,
  isIndividual,
} from './plan.model';
import { lacksAnswers, lacksIncomeProof, mustProveIncome, fillSavedGaps } from './plan.rules';
import { coverFacts, peopleFacts, proposerSummary } from './summary-facts';
import { incomeProofLimit, SUMS_INSURED } from './sums';

const INCOME_TAX_PROOF: DocumentRow = {
  fileType: 'Incometax Proof',
  label: 'Income tax return',
  hint: 'Add the latest tax return. It is needed for this sum insured',
};

/** The route table of a personal accident plan. */
export function planRoutes(plan: AccidentPlan): Routes {
  const { priceScreen } = plan.product;
  const routes = accidentRoutes(planSettings(plan), PersonalaccidentInsuranceService, [
    { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
    { path: priceScreen, loadComponent: () => import('./screens/cover-selection.component') },
    {
      path: 'insurer-details',
      loadComponent: () => import('./screens/insurer-details.component'),
    },
  ]);
  return [{ path: '', providers: [{ provide: ACCIDENT_PLAN, useValue: plan }], children: routes }];
}

function planSettings(plan: AccidentPlan): AccidentSaleSettings<CalculatePremiumRequest> {
  const { product } = plan;
  const { priceScreen } = product;
  return {
    product,
    landing: {
      about: ABOUT.accident,
      sums: SUMS_INSURED,
      key: 'getQuoteRequestSPB',
      documents: {
        Brochure: 'BrochurePA.pdf',
        'Customer information sheet': 'CIS-PA.pdf',
        'What accident insurance covers': 'CIS-Accident.pdf',
        'Policy terms and conditions': product.terms!,
        'Policy wording': 'CIS&PWINDIVIDUALPERSONALACCIDENTPOLICY.pdf',
      },
    },
    fillSavedGaps: fillSavedGaps,
    missingScreen: (record, seller, isChanged = false) => {
      const isDone = isProposalFinished(record);
      const maySetCovers = seller.mayOpen(`${product.root}/${priceScreen}`);
      if (!isDone && maySetCovers && lacksAnswers(plan, record)) return priceScreen;
      const peopleWithProof = record.insuredDetails.filter((one) => mustProveIncome(plan, one));
      const isProven = (one: AccidentInsured) => !lacksIncomeProof(plan, one);
      return isMissingForSome(peopleWithProof, isProven, isDone && !isChanged)
        ? 'insurer-details'
        : missingDetailsScreen(record, isChanged);
    },
    address: addressFields,
    requiredPaper: 'PAN or Form 60',
    rootOf: (record) => (isIndividual(record) ? INDIVIDUAL_ROOT : product.root),
    sections: (record) => [
      {
        heading: 'Cover',
        screen: priceScreen,
        facts: [
          ...coverFacts(record),
          ['Extra covers', (product.extraCovers?.(record) ?? []).join(', ')],
          ['Automatic renewal', record.autoRenewal ?? ''],
        ],
      },
      {
        heading: 'People',
        screen: 'insurer-details',
        also: [{ label: 'Add or remove', screen: 'get-quote' }],
        facts: peopleFacts(record),
      },
      { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummary(record) },
    ],
    documents: {
      ...FORM_ONLY,
      isAlwaysDigital: true,
      proposerDocuments: [INCOME_TAX_PROOF.fileType],
      // The signed form is taken only once the income is proven.
      rows: (record, onFile) => {
        const isProven = onFile.includes(INCOME_TAX_PROOF.fileType);
        if (!needsIncomeTaxProof(record) && !isProven) return FORM_ONLY.rows(record, onFile);
        return isProven
          ? [INCOME_TAX_PROOF, ...FORM_ONLY.rows(record, onFile)]
          : [INCOME_TAX_PROOF];
      },
    },
    hold: (record, onFile) =>
      needsIncomeTaxProof(record) && !onFile.includes(INCOME_TAX_PROOF.fileType)
        ? {
            reason: 'Please upload Income Tax Proof document',
            shortReason: 'Document missing',
            change: { ...ADD_DOCUMENTS, label: 'Add the document' },
          }
        : undefined,
    offlinePaymentRules: (record) =>
      product.offlineScreen && record.campaignCode !== BANK_CAMPAIGN
        ? AGENT_PAYMENT_RULES
        : undefined,
    offlinePaymentFields: { offlineConsent: 'Yes' },
  };
}

function needsIncomeTaxProof({ authenticationDetails, product }: CalculatePremiumRequest): boolean {
  return (product.sumInsured ?? 0) > incomeProofLimit(authenticationDetails.agentId);
}
