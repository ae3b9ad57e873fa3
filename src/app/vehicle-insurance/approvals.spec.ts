import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  TestRequest,
} from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { accepted, Outcome } from '../common/backend/outcome';
import { UploadFileData } from '../common/common.model';
import { clearLastSale } from '../common/session/clear-last-sale';
import { SellerService } from '../common/session/seller.service';
import { CAR_EDITION } from './car-insurance/edition';
import { QuoteReply, SavedMotorQuote } from './shared/motor-replies';
import { MotorRecord, newMotorRecord } from './shared/motor.model';
import { MOTOR_EDITION, MotorService } from './shared/motor.service';
import { ReferralService } from './shared/referral.service';
import { applySavedQuote } from './shared/saved-quote';

describe('a summary of a car that the insurer has approved', () => {
  const here = () => {
    const record = newMotorRecord();
    Object.assign(record, { quoteId: 'Q1' });
    Object.assign(record.vehicleDetails, { engineNumber: 'EN1', chassisNumber: 'CH1' });
    Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', previousPolicyNo: 'SA1' });
    Object.assign(record.proposerDetails, { addressOne: '14 Lake View Road', firstName: 'Arvind' });
    Object.assign(record.proposerDetails, { permanentAddress1: '14 Lake View Road' });
    return record;
  };
  const HANDED_OVER = { vivodPolicyId: 'E1' };

  interface Look extends QuoteReply {
    /** As their list is answered, or nothing while that hangs. */
    documents?: object[];
    /** The types of those that the summary knows of. */
    onFile?: string[];
    policyDetail?: object;
    /** How the insurer answers once it gets the quote, or nothing while that fails. */
    handOver?: object;
  }

  function look(
    known: MotorRecord,
    { engineNumber }: { engineNumber?: string },
    { documents, handOver, onFile = [], ...more }: Look = {},
  ) {
    let found!: Outcome<SavedMotorQuote>;
    TestBed.inject(ReferralService)
      .loadQuoteWithReferral('Q1', known, onFile)
      .subscribe((outcome) => (found = outcome));
    const http = TestBed.inject(HttpTestingController);
    const answer = (call: string, reply: object) =>
      http.expectOne(({ url }) => url.includes(call)).flush(reply);
    const { proposerDetails, vehicleDetails } = here();
    const wanted = { duzRefferalRequired: true, summaryPageDetails: { panCardEligibility: true } };
    const { policyDetail = wanted, ...told } = more;
    answer('retrieveQuotes', {
      ...{ quoteStatus: 'Q', VIVOD_STATUS: 'Approved' },
      request: { proposerDetails, vehicleDetails: { ...vehicleDetails, engineNumber } },
      response: { PREMIUMDETAILS: { DATA: { PREMIUM: 1 } } },
      ...told,
    });
    answer('DocumentAuthentication', { policyDetail });
    if (documents) answer('DocumentDetails', { documents });
    else vi.advanceTimersByTime(3_000);
    const handedOver = http.match(({ url }) => url.includes('saveMotorQuoteDetails'));
    for (const call of handedOver) {
      if (handOver) call.flush(handOver);
      else call.flush('', { status: 500, statusText: 'A fault' });
    }
    return {
      get found() {
        return found; // more may have to be answered first
      },
      handedOver: handedOver.length,
    };
  }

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

  const answered = (answer: string) =>
    accepted({ parts: expect.objectContaining({ referral: expect.objectContaining({ answer }) }) });

  it('takes that for no answer to a corrected one, which waits for its documents', () => {
    const record = here();
    expect(look(record, { engineNumber: 'EN1' }).found).toEqual(answered('Approved'));
    record.vehicleDetails.engineNumber = 'EN2';
    expect(look(record, { engineNumber: 'EN2' }).found).toEqual(answered(''));
  });

  it.each<[string, Look, number]>([
    ['its documents are missing, as far as anybody knows', {}, 0],
    ['nobody answers', { onFile: ['Pan Card'] }, 1],
  ])('says of a corrected one that it is not sent while %s', (_, told, times) => {
    const record = here();
    look(record, { engineNumber: 'EN1' });
    record.vehicleDetails.engineNumber = 'EN2';
    record.referral.policyId = 'E1';
    const { found, handedOver } = look(record, { engineNumber: 'EN2' }, told);
    expect(handedOver).toBe(times);
    expect(found.ok && found.value.parts.referral).toMatchObject({ isUnsent: true, answer: '' });
  });

  it('waits but briefly for the insurer to hear of the documents, which it does all the same', () => {
    const documents = [{ fileType: 'Pan Card' }];
    const open = { quoteStatus: 'A', VIVOD_STATUS: 'Under review' };
    look(here(), { engineNumber: 'EN1' }, { ...open, documents, vivodDetails: HANDED_OVER });
    const http = TestBed.inject(HttpTestingController);
    const news = http.expectOne(({ url }) => url.includes('updateDocumentUpload'));
    vi.advanceTimersByTime(3_000);
    http.expectOne(({ url }) => url.includes('getAlertMessageReason'));
    expect(news.cancelled).toBe(false);
  });

  it('knows that the insurer has got it, also where the quote can not be read after that', async () => {
    const untold = { onFile: ['Pan Card'], VIVOD_STATUS: undefined };
    const seen = look(here(), { engineNumber: 'EN1' }, { ...untold, handOver: HANDED_OVER });
    const http = TestBed.inject(HttpTestingController);
    const answer = async (call: string, ...reply: Parameters<TestRequest['flush']>) => {
      http.expectOne(({ url }) => url.includes(call)).flush(...reply);
      await vi.advanceTimersByTimeAsync(0);
    };
    await answer('updateDocumentUpload', '');
    await answer('retrieveQuotes', '', { status: 500, statusText: 'A fault' });
    await answer('getAlertMessageReason', []);
    const { found } = seen;
    expect(found.ok && found.value.parts.referral).toMatchObject({
      policyId: 'E1',
      isUnsent: false,
    });
  });

  it.each([
    ['a reply has only left out for once', {}],
    ['is only written in another way', { engineNumber: 'en 1' }],
  ])('hands nothing over again that %s', (_, told) => {
    const documents = [{ fileType: 'Pan Card' }];
    const looks = [{ engineNumber: 'EN1' }, told, { engineNumber: 'EN1' }].map((now) => {
      const known = here();
      Object.assign(known.vehicleDetails, now);
      return look(known, now, { documents }).handedOver;
    });
    expect(looks).toEqual([0, 0, 0]);
  });

  it('hands a corrected one over', () => {
    const documents = [{ fileType: 'Pan Card' }];
    look(here(), { engineNumber: 'EN1' }, { documents });
    const corrected = here();
    corrected.vehicleDetails.engineNumber = 'EN3';
    expect(look(corrected, { engineNumber: 'EN3' }, { documents }).handedOver).toBe(1);
  });

  const PAN_CARD = [{ fileType: 'Pan Card' }];

  function corrected(): MotorRecord {
    const record = here();
    record.vehicleDetails.engineNumber = 'EN2';
    return record;
  }

  function save(record: MotorRecord, StatusCode: string): void {
    TestBed.inject(ReferralService).saveProposer(record).subscribe();
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.includes('UpdateVehicleDetails'))
      .flush({ PREMIUMDETAILS: { Status: { StatusCode, Message: '-' }, DATA: { PREMIUM: 1 } } });
  }

  it.each<[string, () => unknown, boolean]>([
    [
      'lacked a document',
      () => look(corrected(), { engineNumber: 'EN2' }, { documents: [] }),
      true,
    ],
    [
      'could not be sent',
      () => look(corrected(), { engineNumber: 'EN2' }, { documents: PAN_CARD }),
      true,
    ],
    ['was saved, but not shown again', () => save(corrected(), 'S-0005'), true],
    ['was refused', () => save(corrected(), 'The engine number is wrong'), false],
  ])('remembers at the next sale a correction that %s', (_, correct, isUnsent) => {
    look(here(), { engineNumber: 'EN1' }, { documents: [] });
    correct();
    clearLastSale();
    const engineNumber = isUnsent ? 'EN2' : 'EN1';
    const reopened = isUnsent ? corrected() : here();
    const { found, handedOver } = look(reopened, { engineNumber }, { documents: PAN_CARD });
    expect(handedOver).toBe(isUnsent ? 1 : 0);
    expect(found.ok && found.value.parts.referral).toMatchObject({
      isUnsent,
      answer: isUnsent ? '' : 'Approved',
    });
  });

  it('forgets a correction that was taken back, or that the insurer has got', () => {
    const unchanged = () => look(here(), { engineNumber: 'EN1' }, { documents: [] }).found;
    unchanged();
    look(corrected(), { engineNumber: 'EN2' }, { documents: [] });
    expect(unchanged()).toEqual(answered('Approved'));
    clearLastSale();
    expect(unchanged()).toEqual(answered('Approved'));

    const sent = { documents: PAN_CARD, handOver: HANDED_OVER };
    look(corrected(), { engineNumber: 'EN2' }, sent);
    vi.advanceTimersByTime(3_000); // the insurer hears of the documents
    TestBed.inject(HttpTestingController).match(() => true);
    clearLastSale();
    expect(look(corrected(), { engineNumber: 'EN2' }, sent).handedOver).toBe(0);
  });

  it.each([
    ['sends a correction from another browser once its last document is added', true, 1],
    ['leaves it to another user who adds the last document', false, 0],
  ])('%s', (_, isAddedHere, times) => {
    const policyDetail = {
      duzRefferalRequired: true,
      summaryPageDetails: { panCardEligibility: true, from60Eligibility: true },
    };
    const waiting = look(here(), {}, { documents: PAN_CARD, policyDetail });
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
    expect(look(here(), {}, { documents, policyDetail }).handedOver).toBe(times);
  });

  it('is still approved with an added e-mail address, but not with another one', () => {
    const answers = ['', 'arvind@example.com', 'sunita@example.com'].map((emailId) => {
      const record = here();
      record.proposerDetails.emailId = emailId;
      const request = {
        vehicleDetails: record.vehicleDetails,
        proposerDetails: { ...record.proposerDetails, strEmail: emailId },
      };
      const { found } = look(record, {}, { documents: [], request });
      return found.ok && found.value.parts.referral?.answer;
    });
    expect(answers).toEqual(['Approved', 'Approved', '']);
  });

  it('is still approved when replies omit the PIN code of the registration address', () => {
    const record = here();
    record.vehicleDetails.carRegisteredCity = 'PUNE';
    record.proposerDetails.ResidenceAddressOne = '14 Lake View Road';
    const { proposerDetails, vehicleDetails } = structuredClone(record);
    const request = {
      vehicleDetails,
      proposerDetails: { ...proposerDetails, ResidenceCity: 'PUNE' },
    };
    record.proposerDetails.ResidencePinCode = '411001';
    for (let visit = 0; visit < 3; visit++) {
      const { found } = look(record, {}, { documents: [], request });
      expect(found).toEqual(answered('Approved'));
      if (found.ok) applySavedQuote(record, found.value, TestBed.inject(SellerService));
    }
  });

  it('is sent once, though the confirmation has no policy number', () => {
    const documentResponse = { inwardCode: 'IN1', proposerCode: 'PR1' };
    const unanswered = { documents: PAN_CARD, VIVOD_STATUS: undefined };
    const record = here();
    const sent = look(record, {}, { ...unanswered, handOver: { documentResponse } });
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.includes('retrieveQuotes'))
      .flush('', { status: 500, statusText: 'A fault' });
    if (!sent.found.ok) throw new Error(sent.found.messages.join());
    const { parts } = sent.found.value;
    expect(parts.referral).toMatchObject({ isUnsent: false });
    // The saved quote that a form reads doesn't tell it.
    for (const referral of [parts.referral, here().referral]) {
      applySavedQuote(record, { parts: { ...parts, referral } }, TestBed.inject(SellerService));
      expect(look(record, {}, unanswered).handedOver).toBe(0);
    }
  });

  it('knows by its status that it still has to be authorised, where nothing else tells it', () => {
    const untold = { policyDetail: null as never, quoteStatus: 'A', VIVOD_STATUS: 'Under review' };
    const { found } = look(here(), { engineNumber: 'EN1' }, untold);
    expect(found.ok && found.value.parts.referral?.isNeeded).toBe(true);
  });
});
