/*
 * Runs the tax papers component against a sale whose record sits in session storage, and checks
 * when its form lets the sale go on. `open` prepares the storage, the form and the inputs, and
 * returns them once the component has settled. The cases then change the form or trigger the
 * upload, and compare the record with the form.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { STORAGE_FULL_MESSAGE } from '../record/drafts';
import { MessageService } from '../record/message.service';
import { CurrentSale } from '../record/current-sale';
import { Product } from '../product/product';
import { CheckPan, TaxPapersComponent, createTaxForm } from './tax-papers.component';
import { TaxPapers } from './tax-papers.rules';

/**
 * The papers are stored under the same key as the product's `recordKey`, which is how they become
 * the sale's record.
 */
async function open(papers: TaxPapers, paper: 'PAN' | 'Form 60', checkPan?: CheckPan<TaxPapers>) {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  sessionStorage.setItem('proposer', JSON.stringify(papers));
  const product = { recordKey: 'proposer', quoteId: () => '' } as unknown as Product<TaxPapers>;
  const screen = TestBed.createComponent(TaxPapersComponent<TaxPapers>);
  const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(product));
  const form = createTaxForm();
  // Setting `paper` also enables the field that belongs to it and disables the other one, so the
  // form's validity depends on this choice.
  form.setValue({ paper, panNumber: '', fileName: papers.fileName ?? '' });
  screen.componentRef.setInput('form', form);
  screen.componentRef.setInput('currentSale', currentSale);
  screen.componentRef.setInput('getTaxPapers', (proposer: TaxPapers) => proposer);
  screen.componentRef.setInput('checkPan', checkPan);
  // After this, `ngOnInit` has subscribed to the PAN field, so a later change of the PAN starts a
  // check.
  await screen.whenStable();
  return { form, record: currentSale, screen };
}

it.each([
  [acceptedOutcome(undefined), 1],
  [refusedOutcome('Another customer has this PAN', '', 'taken'), 0],
])('delays the next step until a new PAN is checked: %j', async (answer, times) => {
  // A subject leaves the check unanswered until the test emits, so the waiting state can be
  // observed.
  const checked = new Subject<Outcome>();
  const { form, record: currentSale } = await open({}, 'PAN', () => checked);
  const send = vi.fn(() => undefined);
  form.controls.panNumber.setValue('ABCPM4321K');
  currentSale.submit({ send }, form);
  expect([currentSale.busyText(), send.mock.calls.length]).toEqual(['One moment', 0]);
  // The waiting submission resumes by itself: an accepted PAN sends once, while a taken one makes
  // the field invalid and sends nothing.
  checked.next(answer);
  expect([currentSale.busyText(), send.mock.calls.length]).toEqual(['', times]);
});

// `open` passes an empty file name, which alone would be invalid. The validity comes from the name
// that `ngOnInit` derives from the record.
it.each<[TaxPapers, boolean]>([
  [{ form60: 'Yes' }, true],
  [{ form60: 'No' }, false],
])('accepts a recorded Form 60 without a file name: %j', async (papers, isThere) => {
  const { form } = await open(papers, 'Form 60');
  expect(form.valid).toBe(isThere);
});

it('keeps the old Form 60 when session storage has no room for a new one', async () => {
  const papers = { uploadForm: 'QQ==', fileName: 'a.pdf' };
  const { form, record: currentSale, screen } = await open(papers, 'Form 60');
  const choose = (name: string) =>
    screen.debugElement
      .query(By.css('ui-upload'))
      .triggerEventHandler('fileChosen', { name, data: 'Qg==' });
  // The error's name is the second argument of `DOMException`; the first is its message.
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  choose('b.pdf');
  expect(TestBed.inject(MessageService).messages()).toEqual([STORAGE_FULL_MESSAGE]);
  expect([currentSale.value().fileName, form.value.fileName]).toEqual(['a.pdf', 'a.pdf']);

  // Repeating the same choice with working storage shows that the failed attempt left nothing
  // behind that blocks a new one.
  full.mockRestore();
  choose('b.pdf');
  expect([currentSale.value().fileName, form.value.fileName]).toEqual(['b.pdf', 'b.pdf']);
});
