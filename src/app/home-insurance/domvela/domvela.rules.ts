import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { partsFor } from '../../common/record/saved-quote';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { accidentChoices } from '../shared/accident';
import { isPastPlan } from '../shared/bank-questions';
import { missingForm } from '../shared/missing-form';
import { deriveHome } from '../shared/proposer.rules';
import { lacksBank } from './bank.rules';
import { Domvela } from './domvela.model';
import { ckycNoOf, SavedQuote } from './domvela-replies';
import { needsPan, premiumProblem, sellerOf } from './quote.rules';

/** No back end keeps whose home it is, and nobody asks. */
const UNASKED = { proposerOwnerSame: 'Yes' } as const;

/** Puts a saved quote into a record. What isn't sent with most requests stays as it is known here. */
export function takeSavedQuote(record: Domvela, told: SavedQuote, seller: SellerService): void {
  const saved = partsFor(record, told);
  const known = record.homeProduct;
  const { homeShield, homeContent } = saved.homeProduct;
  const insured = homeShield?.listPAInsuredDetails;
  const people = homeContent?.listPACoverEmployees;
  const { kycDone, lgName, managerCode, panNumber } = record.proposer;
  const maker = told.auth ?? told.agentdetails;
  const isAsked = isAgentOf('ruvivo', (maker ?? seller.auth())?.agentId);
  const cKycNumber = ckycNoOf(told, record);
  assignTo(record, saved, { auth: sellerOf(seller.agentFor(maker)) });
  record.proposer = assignTo(
    { kycDone, lgName, managerCode } as Domvela['proposer'],
    saved.proposer,
    { cKycNumber },
    // What is known of a PAN holds for no other.
    saved.proposer.panNumber !== panNumber && { validatePan: told.proposer.validatePan },
  );
  record.homeProduct = {
    ...saved.homeProduct,
    homeShield: homeShield && {
      ...UNASKED,
      ...homeShield,
      ...(!isYes(homeShield.isLoanApplicable) &&
        !(isAsked && isPastPlan(saved)) && {
          isLoanApplicable: known.homeShield?.isLoanApplicable,
        }),
      ...(insured && {
        ...accidentChoices(insured),
        paCoverInsured: insured.length ? 'yes' : 'no',
      }),
    },
    homeContent: homeContent && {
      ...UNASKED,
      ...homeContent,
      ...(people && { ...accidentChoices(people), paCoverEmployees: people.length ? 'yes' : 'no' }),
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
    selectPlan: !!seller.auth() && (lacksBank(seller, record) || !!premiumProblem(record)),
    proposerDetails: !record.proposer.panNumber && needsPan(record),
  });
}
