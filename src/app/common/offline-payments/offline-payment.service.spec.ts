/*
 * Checks who records a cheque and whether a declaration upload follows, for several sets of
 * payment rules. Each case records a payment through the real service with a fake back end, then
 * sends the pending requests as if the premium were paid.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { acceptedOutcome } from '../backend/outcome';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { PaymentTypeRules } from '../summary/offline-payment-rules';
import { PendingRequestsService } from '../summary/pending-requests.service';
import { OfflinePaymentService } from './offline-payment.service';
import { OfflinePaymentRecord, OfflinePaymentSettings } from './offline-settings';
import { PaymentEntries } from './offline.rules';

/**
 * Has just the members that this path needs; the cast hides the rest from the type check.
 */
const PRODUCT = {
  recordKey: 'quote',
  consent: { key: 'Q' },
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  premium: () => 500,
} as unknown as Product<OfflinePaymentRecord>;

// The columns are the rules for cheques, the expected recorder and the expected number of uploads.
// The second and fourth cases show that `sendsDeclarationsAtOnce` leads to one upload with either
// recorder.
it.each<[PaymentTypeRules, 'bank' | 'insurer', number]>([
  [{ returnsToSummary: true }, 'insurer', 0],
  [{ sendsDeclarationsAtOnce: true }, 'insurer', 1],
  [{ isRecordedByBank: true, needsDeclarations: true }, 'bank', 0],
  [{ isRecordedByBank: true, sendsDeclarationsAtOnce: true }, 'bank', 1],
])('a cheque with %j is recorded by the %s', async (rules, recorder, uploads) => {
  // Pending requests left by an earlier case could change the number of uploads.
  sessionStorage.clear();
  const recordedBy: string[] = [];
  const uploadDocument = vi.fn(() => of(acceptedOutcome('')));
  const settings = {
    backEnd: {
      offlinePayments: () => (recordedBy.push('insurer'), of(acceptedOutcome(true))),
      ruvivoOfflinePayments: () => (recordedBy.push('bank'), of(acceptedOutcome(undefined))),
      uploadDocument,
    },
    offlinePaymentRules: {
      partyCode: 'P1',
      subline: 'Home',
      rulesByType: { Receipt: {}, Cheque: rules },
    },
    policyStartDate: () => '01/03/2026',
    // Keeps proposal requests out, so that an upload is the one possible follow-up.
    needsProposalAfterPayment: () => false,
  } as unknown as OfflinePaymentSettings<OfflinePaymentRecord>;
  const entries = { Cheque: { amount: '500', chequeNumber: '123456' } } as PaymentEntries;

  const service = TestBed.inject(OfflinePaymentService);
  const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));
  service.recordPayment(currentSale, settings, 'Cheque', entries).subscribe();
  await TestBed.inject(PendingRequestsService).sendDueRequests(currentSale, settings.backEnd, {
    isPaid: true,
  });
  expect(uploadDocument).toHaveBeenCalledTimes(uploads);
  expect(recordedBy).toEqual([recorder]);
});
