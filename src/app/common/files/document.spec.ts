/*
 * Checks what is derived from a file's name: its MIME type, whether a browser window can show it,
 * and the name for saving it.
 */
import { canShowInBrowser, toBlob, toSafeFileName } from './document';

// The part after the last dot counts, in any case. `png` has no dot and thus no extension, so it
// falls back to PDF.
it.each([
  ['proof.png', 'image/png'],
  ['PROOF.JPG', 'image/jpg'],
  ['my.scan.jpeg', 'image/jpeg'],
  ['form.pdf', 'application/pdf'],
  ['page.html', 'application/pdf'],
  ['a.xhtml+xml.pdf', 'application/pdf'],
  ['drawing.svg', 'application/pdf'],
  ['Bill.DOC', 'application/msword'],
  ['png', 'application/pdf'],
  ['', 'application/pdf'],
])('opens "%s" as %s', (name, type) => {
  expect(toBlob({ name, data: 'QQ==' }).type).toBe(type);
});

it.each([
  ['proof.pdf', true, true],
  ['proof.pdf', false, false],
  ['proof.png', false, true],
  ['proof.gif', false, true],
  ['Bill.DOC', true, false],
])(
  'opens "%s" in a window, if the browser shows PDFs (%s): %s',
  (name, pdfViewerEnabled, shown) => {
    vi.stubGlobal('navigator', { pdfViewerEnabled });
    expect(canShowInBrowser(name)).toBe(shown);
    vi.unstubAllGlobals();
  },
);

// Nothing follows the slash in `folder/`, and `..` loses its leading dots, so both get the
// fallback name.
it.each([
  ['proof.pdf', 'proof.pdf'],
  ['../../databases/app.db', 'app.db'],
  ['C:\\scans\\proof.pdf', 'proof.pdf'],
  ['quote 12:30?.pdf', 'quote 12_30_.pdf'],
  ['..', 'document'],
  ['folder/', 'document'],
])('saves "%s" under the name "%s"', (name, safe) => {
  expect(toSafeFileName(name)).toBe(safe);
});
