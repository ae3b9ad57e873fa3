/**
 * Returns the full URL of a route, to which an outside page, such as the payment gateway, sends the customer back. It
 * starts with the app's own base address, so that the test deployment doesn't lead to the live one.
 */
export function toAbsoluteUrl(
  route: string,
  query: Record<string, string> = {},
  base = document.baseURI,
): string {
  const url = new URL(`.${route}`, base);
  url.search = new URLSearchParams(query).toString();
  return url.href;
}
