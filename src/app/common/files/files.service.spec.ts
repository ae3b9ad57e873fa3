/*
 * Tests the files service together with its real helpers, and fakes what lies outside: the
 * Capacitor bridge on `window`, `fetch` and the console. The phone tests install the bridge before
 * each test and remove it afterwards, because its presence decides between the browser and the
 * phone path. Outcomes are read from the recorded bridge calls and the messages shown.
 */
import { TestBed } from '@angular/core/testing';
import { LISTS } from '../../../environments/lists';
import { MessageService } from '../record/message.service';
import { Globals } from '../session/globals';
import { FilesService } from './files.service';
import { viewDownload } from './phone-viewer';

// `readChosenFile` takes its default extensions from `Globals`, so the lists have to be there
// first.
beforeEach(() => TestBed.inject(Globals).setFormLists(LISTS));

const messages = () => TestBed.inject(MessageService).messages();

// `page.pdf.html` counts as html, and `pdf` without a dot has no extension. The long file is one
// byte over the 1 MB limit that the test passes.
it.each([
  ['SCAN.PDF', 'text', { ok: true, value: { name: 'SCAN.PDF', data: 'dGV4dA==' } }],
  ['page.pdf.html', 'text', refusal('Allowed File Formats are .jpg, .jpeg, .png, .gif and .pdf')],
  ['pdf', 'text', refusal('Allowed File Formats are .jpg, .jpeg, .png, .gif and .pdf')],
  [
    'long.pdf',
    'x'.repeat(1024 * 1024 + 1),
    refusal('Choose a file of up to 1 MB, or use a photo of the document'),
  ],
  ['empty.pdf', '', refusal('This file is empty')],
])('accepts or refuses the chosen file %s', async (name, content, outcome) => {
  const file = new File([content], name);
  expect(await TestBed.inject(FilesService).readChosenFile(file, 1)).toEqual(outcome);
});

function refusal(message: string) {
  return { ok: false, messages: [message] };
}

it('shows an error for a damaged document', async () => {
  // `%%%` isn't Base64, so decoding throws and the service turns that into a message.
  await TestBed.inject(FilesService).openDocument('%%%', 'proof.pdf');
  expect(messages()).toEqual(["The document can't be opened"]);
});

describe('on a phone', () => {
  // One mock is shared and reset, not created anew, because the plugin modules load once and may
  // keep the first bridge.
  const asked = vi.fn();
  const bridge = window as { Capacitor?: object; androidBridge?: object };
  // Capacitor sends a method with the type 'promise' through `nativePromise`, where `asked`
  // records it.
  const method = (name: string) => ({ name, rtype: 'promise' });

  beforeEach(() => {
    asked.mockReset().mockResolvedValue({ uri: 'file:///data/proof.png' });
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // Makes Capacitor report Android, which is why the file goes to 'EXTERNAL' below.
    bridge.androidBridge = {};
    bridge.Capacitor = {
      isNativePlatform: () => true,
      nativePromise: asked,
      PluginHeaders: [
        { name: 'Filesystem', methods: [method('writeFile')] },
        { name: 'FileOpener', methods: [method('open')] },
      ],
    };
  });
  afterEach(() => {
    delete bridge.Capacitor;
    delete bridge.androidBridge;
  });

  it('writes the document into the data folder and opens it', async () => {
    // The data is decoded to a blob and encoded again on the way, and `../` is cut from the name.
    await TestBed.inject(FilesService).openDocument('QQ==', '../proof.png');
    expect(asked.mock.calls).toEqual([
      ['Filesystem', 'writeFile', { path: 'proof.png', data: 'QQ==', directory: 'EXTERNAL' }],
      ['FileOpener', 'open', { filePath: 'file:///data/proof.png', contentType: 'image/png' }],
    ]);
  });

  it('shows an error if the document could not be written', async () => {
    // The first bridge call, `writeFile`, fails, so `open` must not follow.
    asked.mockRejectedValue(new Error('full'));
    await TestBed.inject(FilesService).openDocument('QQ==', 'proof.png');
    expect(asked).toHaveBeenCalledTimes(1);
    expect(console.error).toHaveBeenCalledWith('Error writing image/png file');
    expect(messages()).toEqual(["The document can't be opened"]);
  });

  it('opens a document that is part of the app, but nothing if it is missing', async () => {
    const there = { ok: true, blob: async () => new Blob(['text']) } as Response;
    const fetched = vi.spyOn(window, 'fetch').mockResolvedValue(there);
    await viewDownload('terms of cover.pdf');
    expect(fetched).toHaveBeenCalledWith('assets/pdf/terms%20of%20cover.pdf');
    expect(asked.mock.calls.map(([, operation]) => operation)).toEqual(['writeFile', 'open']);

    fetched.mockResolvedValue({ ok: false, status: 404 } as Response);
    await viewDownload('terms of cover.pdf');
    // Still the two calls from the first half: a 404 reply stops the work before anything is
    // written.
    expect(asked).toHaveBeenCalledTimes(2);
    expect(console.error).toHaveBeenCalledWith('Error checking pdf file');
  });
});
