import { ThankYouModel, YesNo } from '../common.model';
import { Named } from '../people/relations';
import { isSelf } from '../record/who';
import { ModelDataService } from '../session/model-data.service';
import { ConsentSettings, Declarations } from './thank-you-settings';

/** "Sunita", or "Arvind's family". Whoever buys may not be one of them. */
export function coveredIn(insured: readonly Named[]): string {
  const name = (insured.find(isSelf) ?? insured[0])?.firstName ?? '';
  return name && insured.length > 1 ? `${name}'s family` : name;
}

/** What is left to send. `agreed`: the customer has just agreed to a complete proposal. */
export function dutiesOf(
  consent: ConsentSettings<never>,
  status: string | undefined,
  agreed: boolean,
  documentUpload?: YesNo,
): { proposal: boolean; uploads: Declarations[] } {
  const due = agreed && (documentUpload !== 'Yes' || !!consent.evenIfUploaded);
  const inPlace = status === 'afterotp' && consent.afterotp !== undefined;
  const uploads = [
    due && inPlace && consent.afterotp,
    status === 'offlinepayment' && consent.offlinepayment,
  ];
  return { proposal: due && !inPlace, uploads: uploads.filter((upload) => !!upload) };
}

/** The other screens send people back here while this is kept: not after a mere link to a price. */
export function isKept({ status }: ThankYouModel): boolean {
  return status !== 'preQuoteSendLinkToCustomer' && status !== 'fromDeclaration';
}

/** The time of the first visit: a reload does not change it. It is stored as the JSON of a JSON text. */
export function firstVisit(pages: ModelDataService): Date {
  const time = pages.getPageModel('transactionTime') ?? JSON.stringify(new Date());
  pages.setPageModel('transactionTime', time);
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
