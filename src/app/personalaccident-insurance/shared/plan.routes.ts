/*
 * Turns a plan into its routes and the sale settings that the shared accident routes work with.
 * The settings are closures over the plan, so each check combines the plan's options with the
 * record it is given. They decide which screen a reopened quote still needs, what the summary
 * shows, and whether a missing tax return holds up the sale. The document list and the sale hold
 * use the same test for the tax return, so they must keep agreeing.
 */
import { Routes } from '@angular/router';
import { ABOUT } from '../../../environments/insurer/accident';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { createFullAddressControls } from '../../common/people/address.form';
import { DocumentRow, FORM_ONLY_RULES } from '../../common/summary/documents.rules';
import { ADD_DOCUMENTS_LINK } from '../../common/summary/summary-settings';
import { AccidentSaleSettings, AGENT_PAYMENT_RULES } from './accident-sale-settings';
import { createAccidentRoutes } from './accident.routes';
import { AccidentInsured } from './accident.model';
import { hasProposerAddress, findIncompleteDetailsScreen } from './accident.rules';
import { PersonalaccidentInsuranceService } from './personalaccident-insurance.service';
import { AccidentPlan, ACCIDENT_PLAN } from './accident-plan';
import {
  CalculatePremiumRequest,
  BANK_CAMPAIGN_CODE,
  INDIVIDUAL_PLAN_ROOT,
  isIndividualPlan,
} from './plan.model';
import {
  isPriceScreenIncomplete,
  lacksIncomeProof,
  needsIncomeProof,
  addOmittedQuoteFields,
} from './plan.rules';
import { getCoverFacts, getInsuredPeopleFacts, getProposerSummaryFacts } from './summary-facts';
import { getMaxSumWithoutTaxReturn, SUMS_INSURED } from './sums';

/**
 * `fileType` is compared with the types of the documents on file, so a changed text would make an
 * uploaded return look missing. `label` and `hint` aren't used in that comparison.
 */
const INCOME_TAX_PROOF: DocumentRow = {
  fileType: 'Incometax Proof',
  label: 'Income tax return',
  hint: 'Add the latest tax return. It is needed for this sum insured',
};

export function createPlanRoutes(plan: AccidentPlan): Routes {
  const { priceScreen } = plan.product;
  const routes = createAccidentRoutes(
    createPlanSaleSettings(plan),
    PersonalaccidentInsuranceService,
    [
      { path: 'get-quote', loadComponent: () => import('./screens/get-quote.component') },
      { path: priceScreen, loadComponent: () => import('./screens/cover-selection.component') },
      {
        path: 'insurer-details',
        loadComponent: () => import('./screens/insurer-details.component'),
      },
    ],
  );
  // The parent route has an empty path, so it adds nothing to the address. It exists to provide
  // the plan, which all child screens can then inject as `ACCIDENT_PLAN`.
  return [{ path: '', providers: [{ provide: ACCIDENT_PLAN, useValue: plan }], children: routes }];
}

function createPlanSaleSettings(plan: AccidentPlan): AccidentSaleSettings<CalculatePremiumRequest> {
  const { product } = plan;
  const { priceScreen } = product;
  return {
    product,
    landingSettings: {
      introText: ABOUT.accident,
      sumInsuredOptions: SUMS_INSURED,
      pageModelKey: 'getQuoteRequestSPB',
      documentFileNames: {
        Brochure: 'BrochurePA.pdf',
        'Customer information sheet': 'CIS-PA.pdf',
        'What accident insurance covers': 'CIS-Accident.pdf',
        'Policy terms and conditions': product.terms!,
        'Policy wording': 'CIS&PWINDIVIDUALPERSONALACCIDENTPOLICY.pdf',
      },
    },
    addOmittedQuoteFields,
    // The order of the checks follows the order of the screens: price first, then income proofs,
    // then the other details. The price screen is only considered while the proposer has no
    // address and the seller may open that screen, so a finished proposal isn't sent back to it.
    findFirstIncompleteScreen: (record, seller, isQuoteChanged = false) => {
      const isProposalFinished = hasProposerAddress(record);
      const canSetCovers = seller.canOpenAddress(`${product.root}/${priceScreen}`);
      if (!isProposalFinished && canSetCovers && isPriceScreenIncomplete(plan, record))
        return priceScreen;
      // Only people above the limit are checked for a proof. A death cover of 2500000 needs none,
      // 2500001 does, and an unknown one counts as 0. If the plan doesn't ask for proofs, the list
      // is empty.
      const peopleNeedingProof = record.insuredDetails.filter((insured) =>
        needsIncomeProof(plan, insured),
      );
      // A file name or a flag also counts as proof, since a saved quote may come back without the
      // file itself.
      const hasProof = (person: AccidentInsured) => !lacksIncomeProof(plan, person);
      return isEntryMissingForSome(
        peopleNeedingProof,
        hasProof,
        isProposalFinished && !isQuoteChanged,
      )
        ? 'insurer-details'
        : findIncompleteDetailsScreen(record, isQuoteChanged);
    },
    createAddressControls: createFullAddressControls,
    requiredPaper: 'PAN or Form 60',
    // The record decides, not the plan of the current route: a saved `productName` comes first,
    // and the campaign code counts only if there is no such name.
    getPlanRoot: (record) => (isIndividualPlan(record) ? INDIVIDUAL_PLAN_ROOT : product.root),
    summarySections: (record) => [
      {
        heading: 'Cover',
        screen: priceScreen,
        facts: [
          ...getCoverFacts(record),
          ['Extra covers', (product.extraCovers?.(record) ?? []).join(', ')],
          ['Automatic renewal', record.autoRenewal ?? ''],
        ],
      },
      {
        heading: 'People',
        screen: 'insurer-details',
        extraLinks: [{ label: 'Add or remove', screen: 'get-quote' }],
        facts: getInsuredPeopleFacts(record),
      },
      { heading: 'Proposer', screen: 'proposer-details', facts: getProposerSummaryFacts(record) },
    ],
    documentRules: {
      ...FORM_ONLY_RULES,
      reportsDigitalConsent: true,
      proposerDocumentTypes: [INCOME_TAX_PROOF.fileType],
      // The signed form can be added only after the income tax return.
      listDocumentRows: (record, documentTypesOnFile) => {
        // There are three cases. If the return is neither needed nor on file, only the usual rows
        // appear. If it is needed but absent, it is the only row. Once it is on file, it comes
        // before the usual rows.
        const hasTaxReturn = documentTypesOnFile.includes(INCOME_TAX_PROOF.fileType);
        if (!needsIncomeTaxReturn(record) && !hasTaxReturn)
          return FORM_ONLY_RULES.listDocumentRows(record, documentTypesOnFile);
        // A return that is on file stays listed even if a lower sum insured no longer requires it.
        return hasTaxReturn
          ? [INCOME_TAX_PROOF, ...FORM_ONLY_RULES.listDocumentRows(record, documentTypesOnFile)]
          : [INCOME_TAX_PROOF];
      },
    },
    // The hold ends as soon as the return is on file or the sum insured drops to the agent's limit
    // or below.
    findSaleHold: (record, documentTypesOnFile) =>
      needsIncomeTaxReturn(record) && !documentTypesOnFile.includes(INCOME_TAX_PROOF.fileType)
        ? {
            reason: 'Please upload Income Tax Proof document',
            shortReason: 'Document missing',
            changeLink: { ...ADD_DOCUMENTS_LINK, label: 'Add the document' },
          }
        : undefined,
    // Offline payment needs both a plan with a screen for it and a sale outside the bank campaign.
    getOfflinePaymentRules: (record) =>
      product.offlinePaymentScreen && record.campaignCode !== BANK_CAMPAIGN_CODE
        ? AGENT_PAYMENT_RULES
        : undefined,
    offlinePaymentFields: { offlineConsent: 'Yes' },
  };
}

/**
 * The limit itself is still allowed: if the agent's limit were 1000000, a sum of 1000000 would
 * need no return, but 1000001 would. A missing sum counts as 0 and needs none.
 */
function needsIncomeTaxReturn({
  authenticationDetails,
  product,
}: CalculatePremiumRequest): boolean {
  return (product.sumInsured ?? 0) > getMaxSumWithoutTaxReturn(authenticationDetails.agentId);
}
