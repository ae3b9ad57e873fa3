import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { withKnownParts } from '../../common/saved-quote/saved-quote';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { accidentFlags } from '../shared/accident-covers';
import { hasLeftPriceScreen } from '../shared/bank-questions';
import { missingForm } from '../shared/missing-form';
import { deriveHome } from '../shared/proposer.rules';
import { lacksBankAnswers } from './bank.rules';
import { Domvela } from './domvela.model';
import { findCkycNumber, SavedQuote } from './domvela-replies';
import { needsPan, premiumProblem, withSharedAgentId } from './quote.rules';

/** No back end keeps whose home it is, and nobody asks. */
const DEFAULT_OWNER = { proposerOwnerSame: 'Yes' } as const;

/** Puts a saved quote into a record. What isn't sent with most requests stays as it is known here. */
export function takeSavedQuote(record: Domvela, quote: SavedQuote, seller: SellerService): void {
  const saved = withKnownParts(record, quote);
  const currentProduct = record.homeProduct;
  const { homeShield, homeContent } = saved.homeProduct;
  const buildingPeople = homeShield?.listPAInsuredDetails;
  const contentsPeople = homeContent?.listPACoverEmployees;
  const { kycDone, lgName, managerCode, panNumber } = record.proposer;
  const quoteSeller = quote.auth ?? quote.agentdetails;
  const asksAboutLoan = isAgentOf('ruvivo', (quoteSeller ?? seller.auth())?.agentId);
  const cKycNumber = findCkycNumber(quote, record);
  assignTo(record, saved, { auth: withSharedAgentId(seller.agentFor(quoteSeller)) });
  record.proposer = assignTo(
    { kycDone, lgName, managerCode } as Domvela['proposer'],
    saved.proposer,
    { cKycNumber },
    // What is known of a PAN holds for no other.
    saved.proposer.panNumber !== panNumber && { validatePan: quote.proposer.validatePan },
  );
  record.homeProduct = {
    ...saved.homeProduct,
    homeShield: homeShield && {
      ...DEFAULT_OWNER,
      ...homeShield,
      ...(!isYes(homeShield.isLoanApplicable) &&
        !(asksAboutLoan && hasLeftPriceScreen(saved)) && {
          isLoanApplicable: currentProduct.homeShield?.isLoanApplicable,
        }),
      ...(buildingPeople && {
        ...accidentFlags(buildingPeople),
        paCoverInsured: buildingPeople.length ? 'yes' : 'no',
      }),
    },
    homeContent: homeContent && {
      ...DEFAULT_OWNER,
      ...homeContent,
      ...(contentsPeople && {
        ...accidentFlags(contentsPeople),
        paCoverEmployees: contentsPeople.length ? 'yes' : 'no',
      }),
    },
  };
}

/** Forms say "Yes" of any PAN. Here it stands for one that the insurer knows as verified, and holds for no other. */
export function derive(record: Domvela, before: Domvela): void {
  deriveHome(record, before);
  const { panNumber, validatePan } = before.proposer;
  record.proposer.validatePan = record.proposer.panNumber === panNumber ? validatePan : 'No';
}

/** The first screen that a saved quote still needs; '' when it is complete. */
export function missingScreen(record: Domvela, seller: SellerService): string {
  return missingForm(record, {
    // Customers with a link can't open the screen with the price.
    selectPlan: !!seller.auth() && (lacksBankAnswers(seller, record) || !!premiumProblem(record)),
    proposerDetails: !record.proposer.panNumber && needsPan(record),
  });
}
