import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { partsFor } from '../../common/record/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { accidentChoices } from '../shared/accident';
import { isPastPlan } from '../shared/bank-questions';
import { missingForm } from '../shared/missing-form';
import { hasWrongRow, lacksBank } from './bank.rules';
import type { SavedPolicy } from './hemavara-replies';
import { HomePolicyDetails } from './hemavara.model';
import { hasTooLittle, premiumProblem } from './quote.rules';
import { sellsForLender } from './seller.rules';

/** Puts a saved quote into a record. */
export function takeSavedQuote(
  record: HomePolicyDetails,
  saved: SavedPolicy,
  seller: SellerService,
): void {
  const { isLoanApplicable } = record;
  assignTo(record, partsFor(record, saved), {
    auth: seller.agentFor(saved.auth ?? saved.agentdetails),
  });
  // Other channels may tell a loan only with the building, or as Zozeza's. A "No" may come as a text.
  const { homeShield } = record.homeProduct;
  const { isZozezaLoanApplicable, isLoanApplicable: told } = record;
  const hasLoan = [told, isZozezaLoanApplicable, homeShield?.hypothecatedBankFinance].some((one) =>
    isYes(one),
  );
  const isAnswer = hasLoan || (told !== undefined && sellsForLender(record) && isPastPlan(record));
  record.isLoanApplicable = isAnswer ? hasLoan : isLoanApplicable;
  const { homeContent } = record.homeProduct;
  const people = homeContent?.listPACoverEmployees;
  if (people?.length) {
    assignTo(homeContent!, { paCoverEmployees: 'yes', ...accidentChoices(people) });
  }
}

/** The first screen that a saved quote still needs; '' when it is complete. */
export function missingScreen(record: HomePolicyDetails, seller: SellerService): string {
  return missingForm(record, {
    contentsGetQuote: hasTooLittle(record),
    // Customers with a link can't open the screen with the price.
    selectPlan:
      !!seller.auth() && (lacksBank(record) || hasWrongRow(record) || !!premiumProblem(record)),
  });
}
