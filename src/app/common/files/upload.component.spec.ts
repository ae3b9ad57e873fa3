/*
 * Follows the keyboard focus through an upload. A fake files service leaves the read pending until
 * the test calls `finish`, and the subscription acts as the parent by passing the emitted name
 * back in as `fileName`.
 */
import { TestBed } from '@angular/core/testing';
import { FilesService } from './files.service';
import { UploadComponent } from './upload.component';

it('keeps the focus while a file is read, and after that', async () => {
  let finish!: () => void;
  const read = () =>
    new Promise((done) => {
      finish = () => done({ ok: true, value: { name: 'scan.pdf', data: 'JVBE' } });
    });
  const files = { readChosenFile: read, getDefaultExtensions: () => ['jpg', 'jpeg', 'gif', 'pdf'] };
  TestBed.configureTestingModule({ providers: [{ provide: FilesService, useValue: files }] });
  const upload = TestBed.createComponent(UploadComponent);
  const row = upload.nativeElement as HTMLElement;
  // An element can take the focus only while it is attached to the document.
  document.body.append(row);
  upload.componentRef.setInput('label', 'Income proof');
  upload.componentInstance.fileChosen.subscribe(({ name }) =>
    upload.componentRef.setInput('fileName', name),
  );
  const button = (name: string) => row.querySelector<HTMLElement>(`[aria-label="${name}"]`);
  const choose = async () => {
    const chooser = row.querySelector('input')!;
    // Scripts can't fill a file input with a plain array, so an own property shadows `files`.
    Object.defineProperty(chooser, 'files', { value: [new File(['%PDF'], 'scan.pdf')] });
    chooser.dispatchEvent(new Event('change'));
    await upload.whenStable();
  };
  await upload.whenStable();

  expect(row.textContent).toContain('JPG, GIF or PDF');
  expect(row.querySelector('input')!.accept).toBe('image/jpg,image/jpeg,image/gif,application/pdf');
  const add = button('Add Income proof')!;
  add.focus();
  await choose();
  // While reading, the button is disabled but stays focusable, because of `disabledInteractive`.
  expect(document.activeElement).toBe(add);
  finish();
  await vi.waitFor(() => expect(button('View Income proof')).toBeTruthy());
  // The "Add" button is gone now, so the component's effect has moved the focus to the row.
  expect(document.activeElement).toBe(row);
  expect(row.getAttribute('aria-label')).toBe('Income proof: scan.pdf');
});
