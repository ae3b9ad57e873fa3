/**
 * Returns the full URL of a route, for outside pages that send the customer back to the app, such as the payment
 * gateway. The URL starts with the address of this deployment, so that a test payment doesn't return to the live app.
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
