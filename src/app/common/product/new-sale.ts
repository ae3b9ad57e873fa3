/** The flags of a new sale: nobody has agreed, signed or paid. */
export const NEW_SALE_FLAGS = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
  isOfflinePaymentDone: 'No',
  offlineConsent: 'No',
  offline: 'No',
} as const;
