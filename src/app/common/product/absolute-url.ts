/**
 * Where an outside page (the payment gateway, the KYC check) gives the customer back: a route under
 * the app's own base address, which also tells the live deployment from the one for tests.
 */
export function absoluteUrl(
  route: string,
  query: Record<string, string> = {},
  base = document.baseURI,
): string {
  const url = new URL(`.${route}`, base);
  url.search = new URLSearchParams(query).toString();
  return url.href;
}
