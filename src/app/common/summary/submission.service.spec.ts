/*
 * Runs the real SubmissionService against a back end of plain functions, which note each proposal
 * and upload in arrays and answer at once. The tests compare these arrays to see which requests an
 * operation sends, in what order and with which flags. isAccepted decides the reply to a proposal,
 * while the shared back end refuses uploads, so a successful outcome has to come from the proposal
 * itself. beforeEach replaces the arrays, the flag and the sale, so the counts start from zero in
 * each test.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, of } from 'rxjs';
import { GProposal, UploadFileData } from '../common.model';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { ProofsService } from '../saved-quote/proofs.service';
import { FORM_ONLY_RULES } from './documents.rules';
import { SubmissionService } from './submission.service';
import { SummarySettings } from './summary-settings';
import { SummaryRecord } from './summary.rules';

interface Quote extends SummaryRecord {
  price: number;
}

const PRODUCT = {
  recordKey: 'quote',
  agentKey: 'auth',
  consent: { key: 'Q' },
  newRecord: () => ({
    auth: { agentId: 'A1' },
    price: 500,
    documentUpload: 'No',
    isOfflinePaymentDone: 'No',
  }),
  quoteId: () => 'Q1',
  premium: ({ price }: Quote) => price,
  customer: () => ({ email: 'a@example.com' }),
} as unknown as Product<Quote>;

const SENT = { premium: 500, quoteId: 'Q1', emailId: 'a@example.com', referralStatus: 'STP' };

describe('SubmissionService', () => {
  let proposals: GProposal[];
  let uploads: UploadFileData[];
  let isAccepted: boolean;
  let currentSale: CurrentSale<Quote>;
  let service: SubmissionService;

  const settings = {
    documentRules: FORM_ONLY_RULES,
    getProposalFields: () => ({ referralStatus: 'STP' }),
    backEnd: {
      saveGProposerDetails: (proposal: GProposal) => {
        proposals.push(proposal);
        // isAccepted is read when the request is made, not when settings is created, so a test can
        // switch between refusal and acceptance from one call to the next.
        return of(isAccepted ? { ok: true, value: '' } : { ok: false, messages: ['No'] });
      },
      uploadDocument: (upload: UploadFileData) => {
        uploads.push(upload);
        return of({ ok: false, messages: ['Too late'] });
      },
    },
  } as unknown as SummarySettings<Quote>;

  beforeEach(() => {
    [proposals, uploads, isAccepted] = [[], [], true];
    service = TestBed.inject(SubmissionService);
    currentSale = TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));
  });

  // Undefined in a row means that the request lacks the field, as toEqual treats missing and
  // undefined fields alike. For example, sendProposalForm leaves out isOfflinePaymentDone, though
  // the record has 'No'.
  it.each([
    ['submitSummaryDetails', 'NO', 'Yes', 'No', undefined],
    ['sendProposalForm', 'NO', 'Yes', undefined, undefined],
    ['sendLink', 'YES', 'No', 'No', undefined],
    ['getconsent', undefined, undefined, 'No', 'Yes'],
  ] as const)(
    '%s sends the proposal with its own flags',
    (operation, link, form, isOfflinePaymentDone, offline) => {
      service[operation](currentSale, settings).subscribe();
      expect(proposals).toEqual([
        {
          ...SENT,
          authenticationData: { agentId: 'A1' },
          isOTPVerified: 'Yes',
          sendLinktoCustomer: link,
          sendProposerForm: form,
          isOfflinePaymentDone,
          offline,
        },
      ]);
    },
  );

  it('sends the proposal and the declarations after a signed form that the back end only stores', async () => {
    const submitsAfterConsent = vi.fn(() => true);
    const noting = {
      ...settings,
      submitsSignedProposalSeparately: true,
      submitsAfterConsent,
    } as const;
    await firstValueFrom(service.sendProposalForm(currentSale, noting));
    // The first request reports the form and lacks isOfflinePaymentDone; the second comes from
    // submitSummaryDetails and has 'No' from the record.
    expect(proposals.map((sent) => sent.isOfflinePaymentDone)).toEqual([undefined, 'No']);
    expect(uploads).toMatchObject([{ quoteId: 'Q1', declarations: 'Yes' }]);
    isAccepted = false;
    await firstValueFrom(service.sendProposalForm(currentSale, noting));
    // The refused form adds one request, 2 + 1 = 3, and stops there, without a second proposal or
    // upload.
    expect([proposals.length, uploads.length]).toEqual([3, 1]);
    isAccepted = true;
    submitsAfterConsent.mockReturnValue(false); // a bank decides about the proposal
    await firstValueFrom(service.sendProposalForm(currentSale, noting));
    // The form is accepted but adds just one request, 3 + 1 = 4, because submitsAfterConsent now
    // returns false.
    expect([proposals.length, uploads.length]).toEqual([4, 1]);
  });

  it('continues the sale while the request with the declarations hangs', async () => {
    vi.useFakeTimers();
    const backEnd = { ...settings.backEnd, uploadDocument: () => NEVER };
    const goOn = vi.fn();
    service.submitSummaryDetails(currentSale, { ...settings, backEnd }).subscribe(goOn);
    // The async variant also runs promise callbacks, which is needed because the follow-up
    // requests are wrapped in a promise. After 3000 ms the timeout has replaced the reply that
    // NEVER withholds.
    await vi.advanceTimersByTimeAsync(3000);
    expect(goOn).toHaveBeenCalledWith({ ok: true, value: '' });
    vi.useRealTimers();
  });

  it.each([undefined, true] as const)(
    'reports a signed form as a digital consent only if the product asks for that: %s',
    async (reportsDigitalConsent) => {
      // With a signed form on record, isDigitalUpload depends on reportsDigitalConsent alone:
      // undefined gives false, true gives true.
      currentSale.editRecord((copy) => void (copy.documentUpload = 'Yes'));
      const documentRules = { ...FORM_ONLY_RULES, reportsDigitalConsent };
      await firstValueFrom(
        service.submitSummaryDetails(currentSale, { ...settings, documentRules }),
      );
      expect(uploads).toMatchObject([{ isDigitalUpload: !!reportsDigitalConsent }]);
    },
  );

  it('reports that a seller has sent the proposal, not a customer', () => {
    // An agent in the session storage makes getAuthData() return a value, which changes
    // isOTPVerified from 'Yes' to 'Not'.
    sessionStorage.setItem('auth', '{"agentId":"A1"}');
    service.sendLink(currentSale, settings).subscribe();
    expect(proposals[0].isOTPVerified).toBe('Not');
  });

  it('uploads the declarations once the proposal is accepted', async () => {
    const proofs = TestBed.inject(ProofsService);
    isAccepted = false;
    service.submitSummaryDetails(currentSale, settings).subscribe();
    expect([proofs.isProposalAccepted('Q1'), uploads.length]).toEqual([false, 0]);

    isAccepted = true;
    const { ok } = await firstValueFrom(service.submitSummaryDetails(currentSale, settings));
    expect(ok).toBe(true);
    expect(uploads).toMatchObject([{ quoteId: 'Q1', declarations: 'Yes' }]);
    // Without document rules or a separate form request there are no follow-ups, so the accepted
    // proposal leaves the count of uploads at 1.
    const withoutDocuments = { ...settings, documentRules: undefined };
    await firstValueFrom(service.submitSummaryDetails(currentSale, withoutDocuments));
    expect(uploads).toHaveLength(1);
    expect(proofs.isProposalAccepted('Q1')).toBe(true);
  });
});
