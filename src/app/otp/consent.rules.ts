import { ConsentProduct, ConsentRecord } from './consent-products';

/** Asks for a code. `offlineChosen`: the customer comes from the control for offline payments. */
export function generateBody(
  row: ConsentProduct,
  record: ConsentRecord,
  offlineChosen: boolean,
): object {
  const { firstName, lastName, email } = row.product.customer(record);
  const quote = quoteIn(row, record, row.name);
  if (row.request === 'named') {
    return { customerName: firstName + lastName, emailId: email, ...quote };
  }
  return {
    ...quote,
    srnumber: 'string',
    type: row.request ?? 'generateOtp',
    ruvivoOffline: row.ruvivoOffline?.(record, offlineChosen, false),
  };
}

export function validateBody(
  row: ConsentProduct,
  record: ConsentRecord,
  offlineChosen: boolean,
  code: string,
): object {
  return {
    message: code,
    ...quoteIn(row, record, row.nameAtCheck ?? row.name),
    ...(row.offlineStatus === 'afterotp' && { consent: record.offline === 'Yes' ? 'Yes' : 'No' }),
    ruvivoOffline: row.ruvivoOffline?.(record, offlineChosen, true),
  };
}

function quoteIn({ product }: ConsentProduct, record: ConsentRecord, name: string) {
  return {
    mobileNo: product.customer(record).mobile,
    product: name,
    quoteId: product.quoteId(record),
    requestType: 'string',
  };
}

/** Whether the customer has agreed to an offline payment along with the proposal. */
export function agreesOffline(row: ConsentProduct, record: ConsentRecord): boolean {
  return !!row.offlineStatus && record.declarations === 'Yes' && record.offline === 'Yes';
}

/** Where the customer goes on after the consent. */
export function nextScreen(row: ConsentProduct, record: ConsentRecord, signedIn: boolean): string {
  const { root, quoteId } = row.product;
  const summary = `${root}/${row.summary}`;
  if (agreesOffline(row, record)) {
    const id = encodeURIComponent(quoteId(record));
    return `${root}/thank-you?status=${row.offlineStatus}&quoteId=${id}`;
  }
  if (record.declarations === 'Yes' && record.offline === 'No') return summary;
  if (record.declarations === 'No' && row.paysOffline?.(record)) {
    return `${root}/${row.offlineScreen}`;
  }
  return row.customerLink && !signedIn
    ? `${summary}?quoteid=${encodeURIComponent(btoa(quoteId(record)))}`
    : summary;
}
