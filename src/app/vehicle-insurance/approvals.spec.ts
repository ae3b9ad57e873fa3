/*
 * Checks when a car quote counts as approved, when a correction goes to the insurer and when it
 * must not go twice. The tests drive the real ReferralService and play the server through
 * HttpTestingController, with fake timers for the waits. Most work is in openSummary, which opens
 * the summary once, answers its requests in order and reports the outcome and the number of
 * submissions. Repeated openings in a test share the service and the stored data, so the order of
 * the calls is part of each scenario; clearLastSaleStorage marks the start of another sale.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { acceptedOutcome, Outcome } from '../common/backend/outcome';
import { UploadFileData } from '../common/common.model';
import { clearLastSaleStorage } from '../common/session/clear-last-sale';
import { SellerService } from '../common/session/seller.service';
import { CAR_EDITION } from './car-insurance/edition';
import { QuoteReply, SavedMotorQuote } from './shared/motor-replies';
import { MotorRecord, newMotorRecord } from './shared/motor.model';
import { MOTOR_EDITION, MotorService } from './shared/motor.service';
import { ReferralService } from './shared/referral.service';
import { applySavedQuote } from './shared/saved-quote';

describe('a summary of a car that the insurer has approved', () => {
  // Builds a new record on each call, so that a test can change its copy freely. The known quote
  // and the server's reply both start from these values and therefore differ only where a test
  // makes them differ.
  const approvedCar = () => {
    const record = newMotorRecord();
    Object.assign(record, { quoteId: 'Q1' });
    Object.assign(record.vehicleDetails, { engineNumber: 'EN1', chassisNumber: 'CH1' });
    Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', previousPolicyNo: 'SA1' });
    Object.assign(record.proposerDetails, { addressOne: '14 Lake View Road', firstName: 'Arvind' });
    Object.assign(record.proposerDetails, { permanentAddress1: '14 Lake View Road' });
    return record;
  };
  const CONFIRMED = { vivodPolicyId: 'E1' };

  // Fields of QuoteReply that are given here go into the reply to retrieveQuotes, where they
  // replace the defaults.
  interface SummaryReplies extends QuoteReply {
    /** The reply to the request for the documents. Undefined if that request hangs. */
    documents?: object[];
    /** Types of the documents that the summary knows already. */
    onFile?: string[];
    /**
     * Undefined selects a default that requires a referral and a PAN card. Null is passed on as it
     * is.
     */
    policyDetail?: object;
    /** The insurer's reply when it receives the quote. Undefined if that request fails. */
    handOver?: object;
  }

  // The first argument after the quote's ID is what the browser knows, the second is the engine
  // number in the server's reply. Passing {} for the latter makes the reply lack this detail,
  // which is not the same as a changed one.
  function openSummary(
    known: MotorRecord,
    { engineNumber }: { engineNumber?: string },
    { documents, handOver, onFile = [], ...more }: SummaryReplies = {},
  ) {
    let found!: Outcome<SavedMotorQuote>;
    TestBed.inject(ReferralService)
      .loadQuoteAndSendReferral('Q1', known, onFile)
      .subscribe((outcome) => (found = outcome));
    const http = TestBed.inject(HttpTestingController);
    // Fails unless exactly one open request matches, so requests left over from an earlier opening
    // can break the next one.
    const answer = (call: string, reply: object) =>
      http.expectOne(({ url }) => url.includes(call)).flush(reply);
    const { proposerDetails, vehicleDetails } = approvedCar();
    const defaultPolicyDetail = {
      duzRefferalRequired: true,
      summaryPageDetails: { panCardEligibility: true },
    };
    // A destructuring default replaces only undefined. That is why a test can pass null to
    // simulate a reply without policy details.
    const { policyDetail = defaultPolicyDetail, ...told } = more;
    answer('retrieveQuotes', {
      ...{ quoteStatus: 'Q', VIVOD_STATUS: 'Approved' },
      request: { proposerDetails, vehicleDetails: { ...vehicleDetails, engineNumber } },
      response: { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } },
      ...told,
    });
    answer('DocumentAuthentication', { policyDetail });
    // An empty list is still a reply and means that no document is on file. Without a list the
    // request stays open, and the clock moves on by 3 seconds until the summary stops waiting for
    // it.
    if (documents) answer('DocumentDetails', { documents });
    else vi.advanceTimersByTime(3_000);
    // match accepts any number of requests, including none, and takes them off the controller's
    // list. Their number shows whether the quote was submitted, even where the submission then
    // fails.
    const handedOver = http.match(({ url }) => url.includes('saveMotorQuoteDetails'));
    for (const call of handedOver) {
      if (handOver) call.flush(handOver);
      else call.flush('', { status: 500, statusText: 'A fault' });
    }
    return {
      // Destructuring the result reads this getter at once. Tests that answer further requests
      // have to keep the whole object and read the outcome afterwards.
      get found() {
        return found; // a getter, because more requests may have to be answered first
      },
      handedOver: handedOver.length,
    };
  }

  // The fake clock has to be in place before the service starts a wait, or advancing it by 3
  // seconds would have no effect.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());
  beforeEach(() =>
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        MotorService,
        ReferralService,
        { provide: MOTOR_EDITION, useValue: CAR_EDITION },
      ],
    }),
  );

  // The nested matchers compare only the referral's answer and ignore its other fields and the
  // other parts of the quote.
  const answered = (answer: string) =>
    acceptedOutcome({
      parts: expect.objectContaining({ referral: expect.objectContaining({ answer }) }),
    });

  // The server still reports "Approved" at the second opening, but that approval was for EN1. With
  // EN2 the answer has to be empty.
  it('shows no approval after a correction that still lacks documents', () => {
    const record = approvedCar();
    expect(openSummary(record, { engineNumber: 'EN1' }).found).toEqual(answered('Approved'));
    record.vehicleDetails.engineNumber = 'EN2';
    expect(openSummary(record, { engineNumber: 'EN2' }).found).toEqual(answered(''));
  });

  // Neither row has a handOver reply. In the first, no document is known, so nothing is submitted;
  // in the second, the PAN card on file allows one submission, which fails with status 500. The
  // quote has to remain unsent in both cases.
  it.each<[string, SummaryReplies, number]>([
    ['its documents seem to be missing', {}, 0],
    ['the insurer can’t be reached', { onFile: ['Pan Card'] }, 1],
  ])('marks a corrected quote as unsent while %s', (_, told, expectedCount) => {
    const record = approvedCar();
    openSummary(record, { engineNumber: 'EN1' });
    record.vehicleDetails.engineNumber = 'EN2';
    record.referral.policyId = 'E1';
    const { found, handedOver } = openSummary(record, { engineNumber: 'EN2' }, told);
    expect(handedOver).toBe(expectedCount);
    expect(found.ok && found.value.parts.referral).toMatchObject({ isUnsent: true, answer: '' });
  });

  // The notification is taken from the controller but left unanswered. After 3 seconds the next
  // request has to appear, and the notification must not have been cancelled by the end of the
  // wait.
  it('continues after 3 seconds, while the request about the documents goes on', () => {
    const documents = [{ fileType: 'Pan Card' }];
    const open = { quoteStatus: 'A', VIVOD_STATUS: 'Under review' };
    openSummary(
      approvedCar(),
      { engineNumber: 'EN1' },
      { ...open, documents, vivodDetails: CONFIRMED },
    );
    const http = TestBed.inject(HttpTestingController);
    const notification = http.expectOne(({ url }) => url.includes('updateDocumentUpload'));
    vi.advanceTimersByTime(3_000);
    http.expectOne(({ url }) => url.includes('getAlertMessageReason'));
    expect(notification.cancelled).toBe(false);
  });

  // The confirmation with policy ID E1 arrives before the reload fails, so the failure must not
  // turn the quote back into an unsent one.
  it("knows that the insurer has received the quote, even if the quote can't be reloaded afterwards", async () => {
    const repliesWithoutStatus = { onFile: ['Pan Card'], VIVOD_STATUS: undefined };
    const seen = openSummary(
      approvedCar(),
      { engineNumber: 'EN1' },
      { ...repliesWithoutStatus, handOver: CONFIRMED },
    );
    const http = TestBed.inject(HttpTestingController);
    const answer = async (call: string, ...reply: Parameters<TestRequest['flush']>) => {
      http.expectOne(({ url }) => url.includes(call)).flush(...reply);
      // Lets pending promises settle, so that the request that follows this reply exists before
      // the next call looks for it.
      await vi.advanceTimersByTimeAsync(0);
    };
    await answer('updateDocumentUpload', '');
    await answer('retrieveQuotes', '', { status: 500, statusText: 'A fault' });
    await answer('getAlertMessageReason', []);
    // Read only now, because the outcome depends on the three replies above.
    const { found } = seen;
    expect(found.ok && found.value.parts.referral).toMatchObject({
      policyId: 'E1',
      isUnsent: false,
    });
  });

  // The middle one of three openings differs, first by a missing engine number in the reply, then
  // by "en 1" instead of "EN1". Neither may count as a correction, and nor may the return to
  // "EN1", hence three zeros.
  it.each([
    ['is missing in one reply', {}],
    ['is only written differently', { engineNumber: 'en 1' }],
  ])("doesn't submit the quote again if a detail %s", (_, told) => {
    const documents = [{ fileType: 'Pan Card' }];
    const handOverCounts = [{ engineNumber: 'EN1' }, told, { engineNumber: 'EN1' }].map((now) => {
      const known = approvedCar();
      Object.assign(known.vehicleDetails, now);
      return openSummary(known, now, { documents }).handedOver;
    });
    expect(handOverCounts).toEqual([0, 0, 0]);
  });

  // The opening with EN1 comes first so that there is an earlier state to compare EN3 with.
  it('submits a corrected quote to the insurer', () => {
    const documents = [{ fileType: 'Pan Card' }];
    openSummary(approvedCar(), { engineNumber: 'EN1' }, { documents });
    const corrected = approvedCar();
    corrected.vehicleDetails.engineNumber = 'EN3';
    expect(openSummary(corrected, { engineNumber: 'EN3' }, { documents }).handedOver).toBe(1);
  });

  // Satisfies the default policy details, which ask for a PAN card only.
  const PAN_CARD = [{ fileType: 'Pan Card' }];

  function corrected(): MotorRecord {
    const record = approvedCar();
    record.vehicleDetails.engineNumber = 'EN2';
    return record;
  }

  // Saves the record without opening the summary. The status code decides whether the server
  // accepted it: the table below uses 'S-0005' for a saved quote and an error text for a refused
  // one.
  function save(record: MotorRecord, StatusCode: string): void {
    TestBed.inject(ReferralService).saveProposer(record).subscribe();
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.includes('UpdateVehicleDetails'))
      .flush({ PREMIUMDETAILS: { Status: { StatusCode, Message: '-' }, DATA: { PREMIUM: 1 } } });
  }

  // Each row makes a correction in a different way, and the flag tells whether it still has to be
  // submitted. The refused one never reached the saved quote, so there the car is reopened with
  // EN1 and keeps its approval.
  it.each<[string, () => unknown, boolean]>([
    [
      'lacked a document',
      () => openSummary(corrected(), { engineNumber: 'EN2' }, { documents: [] }),
      true,
    ],
    [
      'could not be sent',
      () => openSummary(corrected(), { engineNumber: 'EN2' }, { documents: PAN_CARD }),
      true,
    ],
    ['was saved without a visit to the summary', () => save(corrected(), 'S-0005'), true],
    ['was refused', () => save(corrected(), 'The engine number is wrong'), false],
  ])('knows in the next sale whether to submit a correction that %s', (_, correct, isUnsent) => {
    openSummary(approvedCar(), { engineNumber: 'EN1' }, { documents: [] });
    correct();
    // From here on, only what outlives the storage of a sale can tell that EN2 was never
    // submitted.
    clearLastSaleStorage();
    const engineNumber = isUnsent ? 'EN2' : 'EN1';
    const reopened = isUnsent ? corrected() : approvedCar();
    const { found, handedOver } = openSummary(reopened, { engineNumber }, { documents: PAN_CARD });
    // The submission gets no confirmation in this opening either, so a correction counts as one
    // submission and is still unsent afterwards.
    expect(handedOver).toBe(isUnsent ? 1 : 0);
    expect(found.ok && found.value.parts.referral).toMatchObject({
      isUnsent,
      answer: isUnsent ? '' : 'Approved',
    });
  });

  // Undoing is tested before and after the sale's storage is cleared, since a remembered
  // correction could come back in either case. The second half submits EN2 with a confirmation and
  // expects no further submission in the next sale.
  it('forgets a correction that was undone or that the insurer has received', () => {
    const unchanged = () =>
      openSummary(approvedCar(), { engineNumber: 'EN1' }, { documents: [] }).found;
    unchanged();
    openSummary(corrected(), { engineNumber: 'EN2' }, { documents: [] });
    expect(unchanged()).toEqual(answered('Approved'));
    clearLastSaleStorage();
    expect(unchanged()).toEqual(answered('Approved'));

    const sent = { documents: PAN_CARD, handOver: CONFIRMED };
    openSummary(corrected(), { engineNumber: 'EN2' }, sent);
    vi.advanceTimersByTime(3_000); // ends the wait for the request about the documents
    // Takes the requests that are still open off the list. Otherwise the next opening could find
    // two requests for the same address, and expectOne would fail.
    TestBed.inject(HttpTestingController).match(() => true);
    clearLastSaleStorage();
    expect(openSummary(corrected(), { engineNumber: 'EN2' }, sent).handedOver).toBe(0);
  });

  // Here the quote needs a PAN card and a Form 60, but only the first is on file. Once both are
  // there, the quote is submitted only if the upload went through this browser's MotorService;
  // otherwise the count stays 0.
  it.each([
    ['sends a correction from another browser once its last document is added', true, 1],
    ['leaves a correction to another user who adds its last document', false, 0],
  ])('%s', (_, isAddedHere, expectedCount) => {
    const policyDetail = {
      duzRefferalRequired: true,
      summaryPageDetails: { panCardEligibility: true, from60Eligibility: true },
    };
    const waiting = openSummary(approvedCar(), {}, { documents: PAN_CARD, policyDetail });
    expect(waiting.found).toEqual(answered(''));
    if (isAddedHere) {
      const upload = { quoteId: 'Q1', fileType: 'Form 60', fileName: 'a.pdf', fileData: 'YQ==' };
      TestBed.inject(MotorService)
        .uploadDocument(upload as UploadFileData)
        .subscribe();
      TestBed.inject(HttpTestingController)
        .expectOne(({ url }) => url.includes('DocumentUpload'))
        .flush('Saved');
    }
    const documents = [...PAN_CARD, { fileType: 'Form 60' }];
    expect(openSummary(approvedCar(), {}, { documents, policyDetail }).handedOver).toBe(
      expectedCount,
    );
  });

  it('stays approved when an e-mail address is added, but not when it is changed', () => {
    const answers = ['', 'arvind@example.com', 'sunita@example.com'].map((emailId) => {
      const record = approvedCar();
      record.proposerDetails.emailId = emailId;
      // Replaces the whole default request, so the reply contains the same e-mail address as the
      // record.
      const request = {
        vehicleDetails: record.vehicleDetails,
        proposerDetails: { ...record.proposerDetails, strEmail: emailId },
      };
      const { found } = openSummary(record, {}, { documents: [], request });
      return found.ok && found.value.parts.referral?.answer;
    });
    expect(answers).toEqual(['Approved', 'Approved', '']);
  });

  it('stays approved when replies omit the PIN code of the registration address', () => {
    const record = approvedCar();
    record.vehicleDetails.carRegisteredCity = 'PUNE';
    record.proposerDetails.ResidenceAddressOne = '14 Lake View Road';
    // Copied before the PIN code is set, so the replies lack 411001 while the record has it.
    const { proposerDetails, vehicleDetails } = structuredClone(record);
    const request = {
      vehicleDetails,
      proposerDetails: { ...proposerDetails, ResidenceCity: 'PUNE' },
    };
    record.proposerDetails.ResidencePinCode = '411001';
    // Each visit applies the reply to the record, as a form would. Repeating this shows that the
    // approval also survives the changes that applySavedQuote makes.
    for (let visit = 0; visit < 3; visit++) {
      const { found } = openSummary(record, {}, { documents: [], request });
      expect(found).toEqual(answered('Approved'));
      if (found.ok) applySavedQuote(record, found.value, TestBed.inject(SellerService));
    }
  });

  // The confirmation holds two codes but no vivodPolicyId, and the reload after it fails. The
  // quote still has to count as sent, because a second submission would otherwise follow at the
  // next opening.
  it('is submitted only once, even if the confirmation has no policy number', () => {
    const documentResponse = { inwardCode: 'IN1', proposerCode: 'PR1' };
    const unanswered = { documents: PAN_CARD, VIVOD_STATUS: undefined };
    const record = approvedCar();
    const sent = openSummary(record, {}, { ...unanswered, handOver: { documentResponse } });
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.includes('retrieveQuotes'))
      .flush('', { status: 500, statusText: 'A fault' });
    if (!sent.found.ok) throw new Error(sent.found.messages.join());
    const { parts } = sent.found.value;
    expect(parts.referral).toMatchObject({ isUnsent: false });
    // The state of the review must survive when a form reloads the quote without it.
    for (const referral of [parts.referral, approvedCar().referral]) {
      // The first round keeps the referral state from the outcome, the second replaces it with
      // that of a new record. No round may submit the quote again.
      applySavedQuote(record, { parts: { ...parts, referral } }, TestBed.inject(SellerService));
      expect(openSummary(record, {}, unanswered).handedOver).toBe(0);
    }
  });

  // Null policy details and the hanging documents request leave only the reply to retrieveQuotes
  // to show that a referral is needed.
  it("knows by the quote's status that the insurer has to review it, if no other reply says so", () => {
    const repliesWithoutStatus = {
      policyDetail: null as never,
      quoteStatus: 'A',
      VIVOD_STATUS: 'Under review',
    };
    const { found } = openSummary(approvedCar(), { engineNumber: 'EN1' }, repliesWithoutStatus);
    expect(found.ok && found.value.parts.referral?.isNeeded).toBe(true);
  });
});
