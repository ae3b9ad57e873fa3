import { inject, Injectable } from '@angular/core';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';
import { Globals } from '../session/globals';
import {
  canShowInBrowser,
  ChosenFile,
  fileExtension,
  isPicture,
  readAsBase64,
  toBlob,
} from './document';
import { fileViewer, viewDownload } from './phone-viewer';
import { shrinkPicture } from './shrink-picture';

const MEGABYTE = 1024 * 1024;
const MAX_PICTURE_BYTES = 2 * MEGABYTE;
const CANNOT_OPEN_TEXT = "The document can't be opened";
const refusedFile = (message: string): Outcome<never> => ({ ok: false, messages: [message] });

/** Documents as the customer hands them over, on a phone and in a browser. */
@Injectable({ providedIn: 'root' })
export class FilesService {
  private readonly messageService = inject(MessageService);
  private readonly globals = inject(Globals);

  /** Takes a chosen file if the back end accepts it. Large pictures are scaled down. */
  async readChosenFile(
    file: File,
    maxMegabytes = Infinity,
    extensions = this.defaultExtensions(),
  ): Promise<Outcome<ChosenFile>> {
    if (!extensions.includes(fileExtension(file.name))) {
      const extensionsText = new Intl.ListFormat('en-GB').format(
        extensions.map((extension) => `.${extension}`),
      );
      return refusedFile(`Allowed File Formats are ${extensionsText}`);
    }
    const maxBytes = maxMegabytes * MEGABYTE;
    let { name } = file;
    let content: Blob = file;
    try {
      if (isPicture(name) && file.size > Math.min(maxBytes, MAX_PICTURE_BYTES)) {
        content = await shrinkPicture(file, Math.min(maxBytes, MAX_PICTURE_BYTES));
        name = name.replace(/\.\w+$/, '.jpg');
      }
      if (content.size > maxBytes) {
        return refusedFile(
          `Choose a file of up to ${maxMegabytes} MB, or use a photo of the document`,
        );
      }
      const data = await readAsBase64(content);
      return data ? { ok: true, value: { name, data } } : refusedFile('This file is empty');
    } catch {
      return refusedFile("We can't read this file. Choose another file");
    }
  }

  /** Of pictures and PDF */
  defaultExtensions(): readonly string[] {
    return [...this.globals.IMAGE_FILE_EXTENSION, ...this.globals.PDF_FILE_EXTENSION];
  }

  /** Shows a document. What it is opened as follows from its name; without a dot it is a PDF. */
  async openDocument(data: string, name = 'PolicyDocument.pdf'): Promise<void> {
    await this.openOrWarn({ data, name }, { opensWindow: canShowInBrowser(name) });
  }

  /** Keeps the name of a document, which a window would lose. */
  async downloadDocument(data: string, name: string): Promise<void> {
    await this.openOrWarn({ data, name }, { opensWindow: false });
  }

  /** Shows a PDF document that came with the app. */
  async openAppDocument(name: string): Promise<void> {
    if (!isNativeApp()) window.open(`assets/pdf/${encodeURIComponent(name)}`);
    else if (!(await viewDownload(name))) this.messageService.show(CANNOT_OPEN_TEXT);
  }

  private async openOrWarn(
    file: ChosenFile,
    { opensWindow }: { opensWindow: boolean },
  ): Promise<void> {
    if (file.data && !(await this.openOrDownload(file, opensWindow)))
      this.messageService.show(CANNOT_OPEN_TEXT);
  }

  private async openOrDownload(file: ChosenFile, opensWindow: boolean): Promise<boolean> {
    let document: Blob;
    try {
      document = toBlob(file);
    } catch {
      return false;
    }
    if (isNativeApp()) return fileViewer(document, file.name, document.type);

    const address = URL.createObjectURL(document);
    if (!opensWindow || !window.open(address)) downloadFromUrl(address, file.name);
    setTimeout(() => URL.revokeObjectURL(address), 60_000);
    return true;
  }
}

/** The phone's bridge is there before the app starts; asking it needs no part of the library. */
function isNativeApp(): boolean {
  const { Capacitor } = window as { Capacitor?: { isNativePlatform?(): boolean } };
  return !!Capacitor?.isNativePlatform?.();
}

/** For browsers that open no new window once a reply had to be waited for. */
function downloadFromUrl(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
