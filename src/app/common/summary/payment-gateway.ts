import { assignKnownFields } from '../assign-to';
/** Leaves the app and opens the payment page. This submits a form, because that page needs a POST request. */
export function openPaymentGateway(url: string, formFields: Record<string, string>): void {
  const form = document.createElement('form');
  form.method = 'post';
  form.action = url;
  for (const [name, value] of Object.entries(formFields)) {
    const input = document.createElement('input');
    assignKnownFields(input, { type: 'hidden', name, value });
    form.append(input);
  }
  document.body.append(form);
  form.submit();
}
