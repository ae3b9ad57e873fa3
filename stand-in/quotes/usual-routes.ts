/*
 * Builds the table that maps a method and path to the handler for one product, binding the product
 * or the name of the agent's field only to the handlers that take them.
 */
import { Routes } from '../core';
import { consentRoutes } from './consent';
import { getDocument, getExpiryDate, listDocuments, printProposal, upload } from './documents';
import { bankPayment, statusChange } from './payments';
import { Product } from './quote';
import { AuthKey, search } from './search';

/** Returns the routes that most products share. A product can replace them or add its own. */
export function usualRoutes<R>(product: Product<R>, services: string, authKey: AuthKey): Routes {
  const root = `${services}/Product/${product.name}`;
  // The consent routes are spread last, so they would replace an entry above that has the same
  // key. `StatusChange` lies under `Admin` and not under `root`.
  return {
    [`POST ${root}/getAgentPendingQuotes`]: search(product, authKey),
    [`POST ${root}/SendMailPrintPolicy`]: printProposal(authKey),
    [`POST ${root}/getExpiryDate`]: getExpiryDate,
    [`POST ${root}/DocumentUpload`]: upload(product),
    [`GET ${root}/DocumentDetails`]: listDocuments(product),
    [`GET ${root}/GetDocument`]: getDocument,
    [`POST ${root}/RUVIVOPaymentService`]: bankPayment,
    [`POST ${services}/Admin/${product.name}/StatusChange`]: statusChange,
    ...consentRoutes(product),
  };
}
