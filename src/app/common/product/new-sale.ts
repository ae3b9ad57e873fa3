/** The flags of a new sale, in which the customer hasn't agreed, signed or paid yet. */
export const NEW_SALE_FLAGS = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
  isOfflinePaymentDone: 'No',
  offlineConsent: 'No',
  offline: 'No',
} as const;
