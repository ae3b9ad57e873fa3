/**
 * Returns the full URL of a route, for outside pages that send the customer back to the app, such as the payment
 * gateway. It starts with the address of this deployment, so that a test doesn't continue in the live app.
 */
export function toAbsoluteUrl(
  route: string,
  query: Record<string, string> = {},
  baseUrl = document.baseURI,
): string {
  const url = new URL(`.${route}`, baseUrl);
  url.search = new URLSearchParams(query).toString();
  return url.href;
}
