import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { EDITION, PRODUCT } from './edition';
import { VAREL_TOPUP } from './varel-topup.product';
import { SELLERS_EDITION } from './varel-topup.rules';
import { VarelTopupService } from './varel-topup.service';

const DECLARATIONS = { quoteId: 'VTU-1', hasUploadFile: false, isDigitalUpload: true };

it.each([
  [{ status: 'Payment is pending with customer' }, true],
  [{ status: 'Declarations are recorded' }, false],
  [null, false],
])(
  'takes declarations whatever is said, but lets a proposal follow only some words: %j',
  (reply, isFollowed) => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        VarelTopupService,
        { provide: PRODUCT, useValue: VAREL_TOPUP },
        { provide: EDITION, useValue: SELLERS_EDITION },
      ],
    });
    const topUp = TestBed.inject(VarelTopupService);
    const isTaken = (call: Observable<Outcome<string>>) => {
      let ok: boolean | undefined;
      call.subscribe((outcome) => (ok = outcome.ok));
      TestBed.inject(HttpTestingController)
        .expectOne(() => true)
        .flush(reply);
      return ok;
    };
    expect(isTaken(topUp.uploadDocument(DECLARATIONS))).toBe(true);
    expect(isTaken(topUp.forHandOver.uploadDocument(DECLARATIONS))).toBe(isFollowed);
  },
);
