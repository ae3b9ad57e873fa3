import { ThankYouModel, YesNo } from '../common.model';
import { FamilyMember } from '../people/relations';
import { isSelf } from '../record-people/people';
import { ModelDataService } from '../session/model-data.service';
import { ConsentSettings, DeclarationsUpload } from './thank-you-settings';

/** "Sunita", or "Arvind's family". Whoever buys may not be one of them. */
export function insuredInWords(insured: readonly FamilyMember[]): string {
  const name = (insured.find(isSelf) ?? insured[0])?.firstName ?? '';
  return name && insured.length > 1 ? `${name}'s family` : name;
}

/** What is left to send. `isAgreed`: the customer has just agreed to a complete proposal. */
export function dueRequests(
  consent: ConsentSettings<never>,
  status: string | undefined,
  isAgreed: boolean,
  documentUpload?: YesNo,
): { proposal: boolean; uploads: DeclarationsUpload[] } {
  const due = isAgreed && (documentUpload !== 'Yes' || !!consent.evenIfUploaded);
  const isReplaced = status === 'afterotp' && consent.afterotp !== undefined;
  const uploads = [
    due && isReplaced && consent.afterotp,
    status === 'offlinepayment' && consent.offlinepayment,
  ];
  return { proposal: due && !isReplaced, uploads: uploads.filter((upload) => !!upload) };
}

/** The other screens send people back here while this is kept: not after a mere link to a price. */
export function endsSale({ status }: ThankYouModel): boolean {
  return status !== 'preQuoteSendLinkToCustomer' && status !== 'fromDeclaration';
}

/** The time of the first visit: a reload does not change it. It is stored as the JSON of a JSON text. */
export function firstVisitTime(pageModels: ModelDataService): Date {
  const time = pageModels.getPageModel('transactionTime') ?? JSON.stringify(new Date());
  pageModels.setPageModel('transactionTime', time);
  return new Date(JSON.parse(time) as string);
}

/** Back to whoever opened the app from outside; undefined when that is no web address. */
export function callerAddress(
  caller: string | undefined,
  quoteId: string,
  agentId = '',
): string | undefined {
  if (!caller || !isWebAddress(caller)) return;
  return `${caller}?quoteId=${encodeURIComponent(quoteId)}&AgentId=${encodeURIComponent(agentId)}`;
}

/** iPhones before iOS 17 have no `URL.canParse`. */
function isWebAddress(text: string): boolean {
  try {
    return /^https?:$/.test(new URL(text).protocol);
  } catch {
    return false;
  }
}
