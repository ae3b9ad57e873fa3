/*
 * Checks how the agents' edition of the top-up service fills its requests and judges the replies,
 * with Angular's HTTP testing back end in place of a server. Each test takes the service from
 * `service()`, then compares either the `ok` flag of the outcome or the body of the request. The
 * two upload calls build the same body but read the reply by different rules.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from './edition';
import { newVarelTopUpRecord } from './varel-topup.model';
import { VAREL_TOPUP } from './varel-topup.product';
import { SELLERS_TOP_UP_EDITION } from './varel-topup.rules';
import { VarelTopupService } from './varel-topup.service';

/**
 * Must equal the service's own text exactly, because the service compares the whole message with
 * `===`.
 */
const DECLINED =
  'Your pre-existing medical condition, as confirmed by you, is outside the underwriting acceptance norms set for this product and hence you cannot proceed.';
const DECLARATIONS = { quoteId: 'VTU-1', hasUploadFile: false, isDigitalUpload: true };

function service(): VarelTopupService {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      VarelTopupService,
      { provide: TOP_UP_PRODUCT, useValue: VAREL_TOPUP },
      { provide: TOP_UP_EDITION, useValue: SELLERS_TOP_UP_EDITION },
    ],
  });
  return TestBed.inject(VarelTopupService);
}

it.each([
  [{ status: 'Payment is pending with customer' }, true],
  [{ status: 'Declarations are recorded' }, false],
  [null, false],
])(
  'accepts any reply to the declarations, but sends a proposal after them only if they are confirmed: %j',
  (reply, isFollowed) => {
    // Both calls share one instance, because TestBed can't be configured again after something was
    // injected from it.
    const topUp = service();
    expect(answered(topUp.uploadDocument(DECLARATIONS), reply).ok).toBe(true);
    expect(answered(topUp.proposalRegistrationBackEnd.uploadDocument(DECLARATIONS), reply).ok).toBe(
      isFollowed,
    );
  },
);

// The service looks for the declining text before the status code, so S-1004 can't turn it into a
// success. With S-1004, a missing message is accepted, but an unknown one such as "Under review"
// is not.
it.each([
  [{ statusCode: 'S-1004', message: 'Successfully Updated Medical Question Details' }, true],
  [{ statusCode: 'S-1004' }, true],
  [{ statusCode: 'S-1004', message: 'Under review' }, false],
  [{ statusCode: 'S-1004', message: DECLINED }, false],
  [{ statusCode: 'E-1111', message: DECLINED }, false],
])('treats answers as saved only if the insurer confirms it: %j', (reply, isSaved) => {
  expect(answered(service().updatepolicy(newVarelTopUpRecord()), reply).ok).toBe(isSaved);
});

// The service spreads the upload over the edition's defaults, so a field in the upload replaces a
// default of the same name.
it.each([
  [{ fileData: 'JVBERg==' }, 'No'],
  [{}, undefined],
  [SELLERS_TOP_UP_EDITION.consentSettings!.declarationsUploadAfterOfflinePayment!, undefined],
])('for an upload with %j, sends `offlinePayment` as %s', (uploadFields, offlinePayment) => {
  service()
    .uploadDocument({ ...DECLARATIONS, ...uploadFields })
    .subscribe();
  // This also fails if the upload sent no request or more than one.
  const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
  expect((request.body as { offlinePayment?: string }).offlinePayment).toBe(offlinePayment);
});
