/*
 * Merges a quote loaded from the back end into the record in memory, and finds the first form that
 * still needs work. The merge changes the record in place and then settles the loan answer and the
 * accident cover from the merged values. The search for an incomplete form only combines checks on
 * the contents sum, the bank answers and the premium.
 */
import { assignKnownFields } from '../../common/assign-to';
import { isYes } from '../../common/backend/reply-values';
import { fillGapsIfSameQuote } from '../../common/saved-quote/saved-quote';
import { SellerService } from '../../common/session/seller.service';
import { getAccidentCoverFlags } from '../shared/accident-covers';
import { hasFinishedPriceScreen } from '../shared/bank-questions';
import { findFirstIncompleteForm } from '../shared/missing-form';
import { lacksBankAnswers, needsBankEntryCorrection } from './bank.rules';
import type { SavedQuote } from './hemavara-replies';
import { HomePolicyDetails } from './hemavara.model';
import { getLowPremiumError, isContentsSumTooLow } from './quote.rules';
import { isSoldByRuvivoOrZozeza } from './seller.rules';

export function applySavedQuote(
  record: HomePolicyDetails,
  savedQuote: SavedQuote,
  sellerService: SellerService,
): void {
  // Read before the merge, because the merge can overwrite this answer and it is needed as a
  // fallback below.
  const { isLoanApplicable: currentLoanAnswer } = record;
  assignKnownFields(record, fillGapsIfSameQuote(record, savedQuote), {
    auth: sellerService.getSellingAgent(savedQuote.auth ?? savedQuote.agentdetails),
  });
  // Quotes from other sales channels may have the answer about a loan only in the building section or in
  // `isZozezaLoanApplicable`, perhaps as a text such as "Yes".
  const { homeShield } = record.homeProduct;
  const { isZozezaLoanApplicable, isLoanApplicable: savedLoanAnswer } = record;
  const hasLoan = [
    savedLoanAnswer,
    isZozezaLoanApplicable,
    homeShield?.hypothecatedBankFinance,
  ].some((answer) => isYes(answer));
  // A yes from any of the three places counts at once. A saved "No" counts only for a Ruvivo or
  // Zozeza sale whose price screen is finished; otherwise the answer from before the merge stays.
  const isLoanAnswered =
    hasLoan ||
    (savedLoanAnswer !== undefined &&
      isSoldByRuvivoOrZozeza(record) &&
      hasFinishedPriceScreen(record));
  record.isLoanApplicable = isLoanAnswered ? hasLoan : currentLoanAnswer;
  const { homeContent } = record.homeProduct;
  const insuredPeople = homeContent?.listPACoverEmployees;
  // A missing or empty list leaves the cover fields as they are.
  if (insuredPeople?.length) {
    assignKnownFields(homeContent!, {
      paCoverEmployees: 'yes',
      ...getAccidentCoverFlags(insuredPeople),
    });
  }
}

export function findFirstIncompleteScreen(
  record: HomePolicyDetails,
  sellerService: SellerService,
): string {
  return findFirstIncompleteForm(record, {
    contentsGetQuote: isContentsSumTooLow(record),
    // Customers with a link can't open the price screen, so it is never incomplete for them.
    selectPlan:
      !!sellerService.getAuthData() &&
      (lacksBankAnswers(record) ||
        needsBankEntryCorrection(record) ||
        !!getLowPremiumError(record)),
  });
}
