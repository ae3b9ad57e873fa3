import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { STORE_FULL } from '../record/drafts';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Product } from '../record/product';
import { TaxPapersComponent, taxForm } from './tax-papers.component';
import { TaxPapers } from './tax-papers.rules';

it('keeps the Form 60 that is there when the store has no room for another', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  sessionStorage.setItem('proposer', JSON.stringify({ uploadForm: 'QQ==', fileName: 'a.pdf' }));
  const product = { recordKey: 'proposer', quoteId: () => '' } as unknown as Product<TaxPapers>;
  const screen = TestBed.createComponent(TaxPapersComponent<TaxPapers>);
  const record = TestBed.runInInjectionContext(() => new OpenRecord(product));
  const form = taxForm();
  form.setValue({ paper: 'Form 60', panNumber: '', fileName: 'a.pdf' });
  screen.componentRef.setInput('form', form);
  screen.componentRef.setInput('record', record);
  screen.componentRef.setInput('papers', (proposer: TaxPapers) => proposer);
  await screen.whenStable();

  const choose = (name: string) =>
    screen.debugElement
      .query(By.css('ui-upload'))
      .triggerEventHandler('chosen', { name, data: 'Qg==' });
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  choose('b.pdf');
  expect(TestBed.inject(MessageService).messages()).toEqual([STORE_FULL]);
  expect([record.value().fileName, form.value.fileName]).toEqual(['a.pdf', 'a.pdf']);

  full.mockRestore();
  choose('b.pdf');
  expect([record.value().fileName, form.value.fileName]).toEqual(['b.pdf', 'b.pdf']);
});
