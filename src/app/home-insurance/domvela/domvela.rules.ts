import { assignKnownFields } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { fillGapsIfSameQuote } from '../../common/saved-quote/saved-quote';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { getAccidentCoverFlags } from '../shared/accident-covers';
import { hasFinishedPriceScreen } from '../shared/bank-questions';
import { findFirstIncompleteForm } from '../shared/missing-form';
import { syncProposerAddressWithHome } from '../shared/proposer.rules';
import { lacksBankOrManagerAnswers } from './bank.rules';
import { Domvela } from './domvela.model';
import { findProposerCkycNumber, SavedQuote } from './domvela-replies';
import { needsPan, getLowPremiumError, toRequestAuth } from './quote.rules';

/** The proposer counts as the owner, because Domvela doesn't ask who owns the home. */
const DEFAULT_OWNER = { proposerOwnerSame: 'Yes' } as const;

/**
 * Writes a saved quote into the record. Keeps the record's details that requests omit, because the saved quote lacks
 * them.
 */
export function applySavedQuote(
  record: Domvela,
  savedQuote: SavedQuote,
  sellerService: SellerService,
): void {
  const completedQuote = fillGapsIfSameQuote(record, savedQuote);
  const currentProduct = record.homeProduct;
  const { homeShield, homeContent } = completedQuote.homeProduct;
  const peopleInBuildingSection = homeShield?.listPAInsuredDetails;
  const peopleInContentsSection = homeContent?.listPACoverEmployees;
  const { kycDone, lgName, managerCode, panNumber } = record.proposer;
  const quoteSeller = savedQuote.auth ?? savedQuote.agentdetails;
  const asksAboutLoan = isAgentIdOfPartner(
    'ruvivo',
    (quoteSeller ?? sellerService.getAuthData())?.agentId,
  );
  const cKycNumber = findProposerCkycNumber(savedQuote, record);
  assignKnownFields(record, completedQuote, {
    auth: toRequestAuth(sellerService.getSellingAgent(quoteSeller)),
  });
  record.proposer = assignKnownFields(
    { kycDone, lgName, managerCode } as Domvela['proposer'],
    completedQuote.proposer,
    { cKycNumber },
    // If the PAN has changed, the record's `validatePan` is outdated, so only the saved quote's is used.
    completedQuote.proposer.panNumber !== panNumber && {
      validatePan: savedQuote.proposer.validatePan,
    },
  );
  record.homeProduct = {
    ...completedQuote.homeProduct,
    homeShield: homeShield && {
      ...DEFAULT_OWNER,
      ...homeShield,
      ...(!isYes(homeShield.isLoanApplicable) &&
        !(asksAboutLoan && hasFinishedPriceScreen(completedQuote)) && {
          isLoanApplicable: currentProduct.homeShield?.isLoanApplicable,
        }),
      ...(peopleInBuildingSection && {
        ...getAccidentCoverFlags(peopleInBuildingSection),
        paCoverInsured: peopleInBuildingSection.length ? 'yes' : 'no',
      }),
    },
    homeContent: homeContent && {
      ...DEFAULT_OWNER,
      ...homeContent,
      ...(peopleInContentsSection && {
        ...getAccidentCoverFlags(peopleInContentsSection),
        paCoverEmployees: peopleInContentsSection.length ? 'yes' : 'no',
      }),
    },
  };
}

/**
 * Updates the proposer's address if the proposer lives in the insured home. Also corrects `validatePan`, which forms
 * set to "Yes" for any PAN: a new PAN gets "No" until the insurer has verified it.
 */
export function updateAddressAndPanCheck(record: Domvela, recordBefore: Domvela): void {
  syncProposerAddressWithHome(record, recordBefore);
  const { panNumber, validatePan } = recordBefore.proposer;
  record.proposer.validatePan = record.proposer.panNumber === panNumber ? validatePan : 'No';
}

export function findFirstIncompleteScreen(record: Domvela, sellerService: SellerService): string {
  return findFirstIncompleteForm(record, {
    // Customers who open a link can't use the price screen, so its answers aren't required from them.
    selectPlan:
      !!sellerService.getAuthData() &&
      (lacksBankOrManagerAnswers(sellerService, record) || !!getLowPremiumError(record)),
    proposerDetails: !record.proposer.panNumber && needsPan(record),
  });
}
