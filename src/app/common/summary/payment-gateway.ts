import { assignTo } from '../assign-to';
/** Leaves the app for the page on which the premium is paid. */
export function openPaymentGateway(action: string, values: Record<string, string>): void {
  const form = document.createElement('form');
  form.method = 'post';
  form.action = action;
  for (const [name, value] of Object.entries(values)) {
    const field = document.createElement('input');
    assignTo(field, { type: 'hidden', name, value });
    form.append(field);
  }
  document.body.append(form);
  form.submit();
}
