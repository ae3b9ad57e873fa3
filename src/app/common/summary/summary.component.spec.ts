import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { accepted } from '../backend/outcome';
import { OpenRecord } from '../record/open-record';
import { Product } from '../record/product';
import { SALE_RULES, SaleRules } from '../record/sale-rules';
import { FORM_ONLY } from './documents.rules';
import { SummaryComponent } from './summary.component';
import { SummaryRecord } from './summary.rules';

const PRODUCT = {
  name: 'Quote',
  recordKey: 'quote',
  root: '/quote',
  steps: {},
  summaryScreen: 'summary',
  terms: 'terms.pdf',
  consent: { key: 'Q' },
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  premium: () => 500,
  term: () => '1 year',
  customer: () => ({ firstName: 'Arvind', mobile: '9822014321' }),
} as unknown as Product<SummaryRecord>;

const HOLD = { reason: 'Add the income proof', change: { label: 'Change the sum', screen: 'sum' } };

it.each([
  ['waits for a document', 'Q1', [], 0, 'Change the sum'],
  ['goes out once nothing is missing', 'Q1', ['Income proof'], 1, 'Pay now'],
  ['stays here when it was for another quote', 'Q2', ['Income proof'], 0, 'Submit the proposal'],
])('after the consent, a proposal %s', async (_, agreed, types, sent, next) => {
  sessionStorage.clear();
  sessionStorage.setItem('currentVMUser', 'key');
  sessionStorage.setItem('auth', '{"agentId":"A1"}');
  sessionStorage.setItem('quote', '{"otpVerified":true,"isPaymentDone":"No"}');
  sessionStorage.setItem('sendProposalForm', JSON.stringify(agreed));
  const saveGProposerDetails = vi.fn(() => of(accepted('')));
  const rules: SaleRules<SummaryRecord> = {
    saved: { retrieve: () => of(accepted({})), take: () => undefined },
    missingScreen: () => '',
  };
  await TestBed.configureTestingModule({
    imports: [SummaryComponent],
    providers: [provideHttpClient(), provideRouter([]), { provide: SALE_RULES, useValue: rules }],
  }).compileComponents(); // a part of it is loaded later
  const screen = TestBed.createComponent(SummaryComponent<SummaryRecord>);
  screen.componentRef.setInput(
    'record',
    TestBed.runInInjectionContext(() => new OpenRecord(PRODUCT)),
  );
  screen.componentRef.setInput('settings', {
    backEnd: {
      saveGProposerDetails,
      consentState: () => of(accepted('verified')),
      getDocumentDetails: () =>
        of(
          accepted(types.map((fileType) => ({ fileType, documentId: '1', documentName: 'a.pdf' }))),
        ),
      uploadDocument: () => of(accepted('')),
    },
    sections: () => [],
    hold: (_: SummaryRecord, onFile: readonly string[]) =>
      onFile.includes('Income proof') ? undefined : HOLD,
    documents: FORM_ONLY,
    declaredStatuses: [],
    proposal: () => ({}),
    submitsAfterConsent: () => true,
    asksByLink: () => false,
  });
  screen.detectChanges();

  const page = screen.nativeElement as HTMLElement;
  expect(saveGProposerDetails).toHaveBeenCalledTimes(sent);
  expect(page.textContent!.includes(HOLD.reason)).toBe(!types.length);
  expect(page.querySelector('.next')!.textContent).toContain(next);
});
