import { Routes } from '@angular/router';
import { ABOUT } from '../../../environments/insurer/accident';
import { isMissing } from '../../common/record/told';
import { addressFields } from '../../common/people/address.form';
import { DocumentRow, FORM_ONLY } from '../../common/summary/documents.rules';
import { ADD_DOCUMENTS } from '../../common/summary/summary-settings';
import { AccidentSale, AGENTS_WAYS } from './accident-sale';
import { accidentRoutes } from './accident.routes';
import { AccidentInsured } from './accident.model';
import { isFinished, missingDetails } from './accident.rules';
import { PersonalaccidentInsuranceService } from './personalaccident-insurance.service';
import { AccidentPlan, PLAN } from './plan';
import { CalculatePremiumRequest, CAMPAIGN, INDIVIDUAL_ROOT, isIndividual } from './plan.model';
import { lacksAnswers, lacksProof, provesIncome, settleSaved } from './plan.rules';
import { coverFacts, peopleFacts, whoBuys } from './summary-facts';
import { provenFrom, SUMS } from './sums';

const PROOF: DocumentRow = {
  fileType: 'Incometax Proof',
  label: 'Income tax return',
  hint: 'Add the latest tax return. It is needed for this sum insured',
};

/** The route table of a personal accident plan. */
export function planRoutes(plan: AccidentPlan): Routes {
  const { priceScreen } = plan.product;
  const routes = accidentRoutes(saleOf(plan), PersonalaccidentInsuranceService, [
    { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
    { path: priceScreen, loadComponent: () => import('./screens/cover-selection.component') },
    {
      path: 'insurer-details',
      loadComponent: () => import('./screens/insurer-details.component'),
    },
  ]);
  return [{ path: '', providers: [{ provide: PLAN, useValue: plan }], children: routes }];
}

function saleOf(plan: AccidentPlan): AccidentSale<CalculatePremiumRequest> {
  const { product } = plan;
  const { priceScreen } = product;
  return {
    product,
    landing: {
      about: ABOUT.accident,
      sums: SUMS,
      key: 'getQuoteRequestSPB',
      documents: {
        Brochure: 'BrochurePA.pdf',
        'Customer information sheet': 'CIS-PA.pdf',
        'What accident insurance covers': 'CIS-Accident.pdf',
        'Policy terms and conditions': product.terms!,
        'Policy wording': 'CIS&PWINDIVIDUALPERSONALACCIDENTPOLICY.pdf',
      },
    },
    settle: settleSaved,
    missingScreen: (record, seller, isChanged = false) => {
      const isDone = isFinished(record);
      const maySetCovers = seller.mayOpen(`${product.root}/${priceScreen}`);
      if (!isDone && maySetCovers && lacksAnswers(plan, record)) return priceScreen;
      const earners = record.insuredDetails.filter((one) => provesIncome(plan, one));
      const isProven = (one: AccidentInsured) => !lacksProof(plan, one);
      return isMissing(earners, isProven, isDone && !isChanged)
        ? 'insurer-details'
        : missingDetails(record, isChanged);
    },
    address: addressFields,
    neededPaper: 'PAN or Form 60',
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
      { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
    ],
    documents: {
      ...FORM_ONLY,
      staysDigital: true,
      personal: [PROOF.fileType],
      // The signed form is taken only once the income is proven.
      rows: (record, onFile) => {
        const isProven = onFile.includes(PROOF.fileType);
        if (!needsProof(record) && !isProven) return FORM_ONLY.rows(record, onFile);
        return isProven ? [PROOF, ...FORM_ONLY.rows(record, onFile)] : [PROOF];
      },
    },
    hold: (record, onFile) =>
      needsProof(record) && !onFile.includes(PROOF.fileType)
        ? {
            reason: 'Please upload Income Tax Proof document',
            brief: 'Document missing',
            change: { ...ADD_DOCUMENTS, label: 'Add the document' },
          }
        : undefined,
    offlineWays: (record) =>
      product.offlineScreen && record.campaignCode !== CAMPAIGN ? AGENTS_WAYS : undefined,
    paidOffline: { offlineConsent: 'Yes' },
  };
}

function needsProof({ authenticationDetails, product }: CalculatePremiumRequest): boolean {
  return (product.sumInsured ?? 0) > provenFrom(authenticationDetails.agentId);
}
