import { assignTo } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { withKnownParts } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { accidentFlags } from '../shared/accident-covers';
import { hasLeftPriceScreen } from '../shared/bank-questions';
import { missingForm } from '../shared/missing-form';
import { hasInvalidBankRow, lacksBankAnswers } from './bank.rules';
import type { SavedQuote } from './hemavara-replies';
import { HomePolicyDetails } from './hemavara.model';
import { isContentsSumTooLow, premiumProblem } from './quote.rules';
import { isSoldByLender } from './seller.rules';

/** Puts a saved quote into a record. */
export function takeSavedQuote(
  record: HomePolicyDetails,
  saved: SavedQuote,
  seller: SellerService,
): void {
  const { isLoanApplicable } = record;
  assignTo(record, withKnownParts(record, saved), {
    auth: seller.agentFor(saved.auth ?? saved.agentdetails),
  });
  // Other channels may tell a loan only with the building, or as Zozeza's. A "No" may come as a text.
  const { homeShield } = record.homeProduct;
  const { isZozezaLoanApplicable, isLoanApplicable: savedAnswer } = record;
  const hasLoan = [savedAnswer, isZozezaLoanApplicable, homeShield?.hypothecatedBankFinance].some(
    (one) => isYes(one),
  );
  const isAnswer =
    hasLoan || (savedAnswer !== undefined && isSoldByLender(record) && hasLeftPriceScreen(record));
  record.isLoanApplicable = isAnswer ? hasLoan : isLoanApplicable;
  const { homeContent } = record.homeProduct;
  const people = homeContent?.listPACoverEmployees;
  if (people?.length) {
    assignTo(homeContent!, { paCoverEmployees: 'yes', ...accidentFlags(people) });
  }
}

/** The first screen that a saved quote still needs; '' when it is complete. */
export function missingScreen(record: HomePolicyDetails, seller: SellerService): string {
  return missingForm(record, {
    contentsGetQuote: isContentsSumTooLow(record),
    // Customers with a link can't open the screen with the price.
    selectPlan:
      !!seller.auth() &&
      (lacksBankAnswers(record) || hasInvalidBankRow(record) || !!premiumProblem(record)),
  });
}
