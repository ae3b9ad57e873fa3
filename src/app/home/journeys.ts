/** Page models of all journeys. */
const KEYS = `
  getQuotePremiumDetails quoteId preminumResponse getQuoteRequest sumInsured selectedPreminum
  medicalQuestionOne1 medicalQuestionTwo1 medicalQuestionThree1 medicalQuestionFour1
  medicalQuestionFive1 medicalQuestionSix1 insuredPreviousLength lifeDetails otpVerified
  saveProposalRequest finalPreminum perviousInsurers user userLoginAuth fromSearchPage
  isIncometax addressproofuploaded

  devazuPolicyModel VarelTopUpPolicyModel kinfoldPolicyModel brevolaModel thpPolicyModel
  selectedProduct homePolicyDetails domvela travoraModel devududModel

  getQuoteResponse calculatePremiumRequest getQuoteRequestSPB calculatePreminumResponse eg ttd he
  getQuoteResponseSPB intialFlow occupationList getQuoteResponseEMI Repayo

  carInsuranceModel carModelOtherInfo twInsuranceModel twModelOtherInfo summarySearchRes VivodDtls
  VivodDtlsTW restrictSaveMotorQuoteCall restrictSaveMotorQuoteCallTW cancelledPolicy

  transactionTime thankyouModel sendProposalForm status`
  .trim()
  .split(/\s+/);

/** The next customer's journey starts with nothing of the last one. The seller stays signed in. */
export function forgetJourneys(): void {
  // Drafts are found by their prefix because their full names aren't fixed. The names are
  // collected before anything is removed, since removing entries while walking through the storage
  // by index would skip some.
  const drafts = Object.keys(sessionStorage).filter((key) => key.startsWith('draft '));
  // Anything that is neither listed in `KEYS` nor a draft stays, so a new page model has to be
  // added to the list to be forgotten. Removing a key that isn't stored does nothing.
  for (const key of [...KEYS, ...drafts]) sessionStorage.removeItem(key);
}
