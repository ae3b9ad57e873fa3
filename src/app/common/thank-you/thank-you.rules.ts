import { ThankYouModel, YesNo } from '../common.model';
import { FamilyMember } from '../people/relations';
import { isProposer } from '../record-people/people';
import { ModelDataService } from '../session/model-data.service';
import { ConsentSettings, DeclarationsUpload } from './thank-you-settings';

/**
 * Returns whom the policy covers: "Sunita" or "Arvind's family". If the proposer isn't insured, names the first insured
 * person.
 */
export function getCoveredPeopleText(insured: readonly FamilyMember[]): string {
  const name = (insured.find(isProposer) ?? insured[0])?.firstName ?? '';
  return name && insured.length > 1 ? `${name}'s family` : name;
}

/**
 * Returns what the thank-you page has to send to the back end. The proposal is sent only if the customer has just
 * agreed to it.
 */
export function findRequestsDueAfterConsent(
  consent: ConsentSettings<never>,
  status: string | undefined,
  hasJustAgreed: boolean,
  documentUpload?: YesNo,
): { proposal: boolean; uploads: DeclarationsUpload[] } {
  const isProposalDue =
    hasJustAgreed && (documentUpload !== 'Yes' || !!consent.sendsProposalDespiteSignedForm);
  const isProposalReplacedByUpload =
    status === 'afterotp' && consent.declarationsUploadAfterOfflineConsent !== undefined;
  const uploads = [
    isProposalDue && isProposalReplacedByUpload && consent.declarationsUploadAfterOfflineConsent,
    status === 'offlinepayment' && consent.declarationsUploadAfterOfflinePayment,
  ];
  return {
    proposal: isProposalDue && !isProposalReplacedByUpload,
    uploads: uploads.filter((upload) => !!upload),
  };
}

/**
 * Whether the sale is over, so that its screens redirect to the thank-you page. A link that only shows a price doesn't
 * end the sale.
 */
export function isSaleOver({ status }: ThankYouModel): boolean {
  return status !== 'preQuoteSendLinkToCustomer' && status !== 'fromDeclaration';
}

/** Returns when the thank-you page was first opened. The time is stored, so that a reload doesn't change it. */
export function getOrStoreFirstThankYouVisitTime(pageModels: ModelDataService): Date {
  const time = pageModels.getPageModel('firstThankYouVisit') ?? JSON.stringify(new Date());
  pageModels.setPageModel('firstThankYouVisit', time);
  return new Date(JSON.parse(time) as string);
}

/**
 * Returns the link back to the website that opened the app, with the quote's ID added. Undefined if `callerUrl` isn't a
 * web address.
 */
export function createCallerReturnUrl(
  callerUrl: string | undefined,
  quoteId: string,
  agentId = '',
): string | undefined {
  if (!callerUrl || !isWebAddress(callerUrl)) return;
  return `${callerUrl}?quoteId=${encodeURIComponent(quoteId)}&AgentId=${encodeURIComponent(agentId)}`;
}

/** Whether the text is an http or https URL. Uses `new URL`, because iPhones before iOS 17 have no `URL.canParse`. */
function isWebAddress(text: string): boolean {
  try {
    return /^https?:$/.test(new URL(text).protocol);
  } catch {
    return false;
  }
}
