import { ThankYouModel, YesNo } from '../common.model';
import { FamilyMember } from '../people/relations';
import { isProposer } from '../record-people/people';
import { ModelDataService } from '../session/model-data.service';
import { ConsentSettings, DeclarationsUpload } from './thank-you-settings';

/** "Sunita", or "Arvind's family". Whoever buys may not be one of them. */
export function coveredPeopleText(insured: readonly FamilyMember[]): string {
  const name = (insured.find(isProposer) ?? insured[0])?.firstName ?? '';
  return name && insured.length > 1 ? `${name}'s family` : name;
}

/** What is left to send. `hasAgreed`: the customer has just agreed to a complete proposal. */
export function findDueRequests(
  consent: ConsentSettings<never>,
  status: string | undefined,
  hasAgreed: boolean,
  documentUpload?: YesNo,
): { proposal: boolean; uploads: DeclarationsUpload[] } {
  const isProposalDue = hasAgreed && (documentUpload !== 'Yes' || !!consent.sendsEvenIfUploaded);
  const isReplaced = status === 'afterotp' && consent.uploadAfterOfflineConsent !== undefined;
  const uploads = [
    isProposalDue && isReplaced && consent.uploadAfterOfflineConsent,
    status === 'offlinepayment' && consent.uploadAfterOfflinePayment,
  ];
  return { proposal: isProposalDue && !isReplaced, uploads: uploads.filter((upload) => !!upload) };
}

/** The other screens send people back here while this is kept: not after a mere link to a price. */
export function endsSale({ status }: ThankYouModel): boolean {
  return status !== 'preQuoteSendLinkToCustomer' && status !== 'fromDeclaration';
}

/** The time of the first visit: a reload does not change it. It is stored as the JSON of a JSON text. */
export function firstVisitTime(pageModels: ModelDataService): Date {
  const time = pageModels.getPageModel('firstThankYouVisit') ?? JSON.stringify(new Date());
  pageModels.setPageModel('firstThankYouVisit', time);
  return new Date(JSON.parse(time) as string);
}

/** Back to whoever opened the app from outside; undefined when that is no web address. */
export function callerReturnUrl(
  callerUrl: string | undefined,
  quoteId: string,
  agentId = '',
): string | undefined {
  if (!callerUrl || !isWebAddress(callerUrl)) return;
  return `${callerUrl}?quoteId=${encodeURIComponent(quoteId)}&AgentId=${encodeURIComponent(agentId)}`;
}

/** iPhones before iOS 17 have no `URL.canParse`. */
function isWebAddress(text: string): boolean {
  try {
    return /^https?:$/.test(new URL(text).protocol);
  } catch {
    return false;
  }
}
