import { inject, Injectable } from '@angular/core';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';
import { Globals } from '../session/globals';
import {
  canShowInBrowser,
  ChosenFile,
  getFileExtension,
  hasPictureExtension,
  readAsBase64,
  toBlob,
} from './document';
import { fileViewer, viewDownload } from './phone-viewer';
import { shrinkPicture } from './shrink-picture';

const MEGABYTE = 1024 * 1024;
const MAX_PICTURE_BYTES = 2 * MEGABYTE;
const CANNOT_OPEN_TEXT = "The document can't be opened";
const createFileRefusal = (message: string): Outcome<never> => ({ ok: false, messages: [message] });

/** Reads the files that users choose, and opens documents, in a browser and in the phone app. */
@Injectable({ providedIn: 'root' })
export class FilesService {
  private readonly messageService = inject(MessageService);
  private readonly globals = inject(Globals);

  /**
   * Reads a file that the user has chosen, and scales large pictures down. Refuses types and sizes that the back end
   * doesn't accept.
   */
  async readChosenFile(
    file: File,
    maxMegabytes = Infinity,
    allowedExtensions = this.getDefaultExtensions(),
  ): Promise<Outcome<ChosenFile>> {
    if (!allowedExtensions.includes(getFileExtension(file.name))) {
      const extensionsText = new Intl.ListFormat('en-GB').format(
        allowedExtensions.map((extension) => `.${extension}`),
      );
      return createFileRefusal(`Allowed File Formats are ${extensionsText}`);
    }
    const maxBytes = maxMegabytes * MEGABYTE;
    let { name } = file;
    let content: Blob = file;
    try {
      if (hasPictureExtension(name) && file.size > Math.min(maxBytes, MAX_PICTURE_BYTES)) {
        content = await shrinkPicture(file, Math.min(maxBytes, MAX_PICTURE_BYTES));
        name = name.replace(/\.\w+$/, '.jpg');
      }
      if (content.size > maxBytes) {
        return createFileRefusal(
          `Choose a file of up to ${maxMegabytes} MB, or use a photo of the document`,
        );
      }
      const data = await readAsBase64(content);
      return data ? { ok: true, value: { name, data } } : createFileRefusal('This file is empty');
    } catch {
      return createFileRefusal("We can't read this file. Choose another file");
    }
  }

  getDefaultExtensions(): readonly string[] {
    return [...this.globals.IMAGE_FILE_EXTENSION, ...this.globals.PDF_FILE_EXTENSION];
  }

  /**
   * Opens a document in a new window, or downloads it if the browser can't show it. The extension in `name` determines
   * the type.
   */
  async openDocument(data: string, name = 'PolicyDocument.pdf'): Promise<void> {
    await this.openFileOrShowError({ data, name }, { opensWindow: canShowInBrowser(name) });
  }

  /**
   * Downloads a document as a file with this name. Use this if the name matters, because `openDocument` doesn't keep
   * it.
   */
  async downloadDocument(data: string, name: string): Promise<void> {
    await this.openFileOrShowError({ data, name }, { opensWindow: false });
  }

  async openBundledPdf(fileName: string): Promise<void> {
    if (!isNativeApp()) window.open(`assets/pdf/${encodeURIComponent(fileName)}`);
    else if (!(await viewDownload(fileName))) this.messageService.show(CANNOT_OPEN_TEXT);
  }

  private async openFileOrShowError(
    file: ChosenFile,
    { opensWindow }: { opensWindow: boolean },
  ): Promise<void> {
    if (file.data && !(await this.openOrDownloadFile(file, opensWindow)))
      this.messageService.show(CANNOT_OPEN_TEXT);
  }

  private async openOrDownloadFile(file: ChosenFile, opensWindow: boolean): Promise<boolean> {
    let documentBlob: Blob;
    try {
      documentBlob = toBlob(file);
    } catch {
      return false;
    }
    if (isNativeApp()) return fileViewer(documentBlob, file.name, documentBlob.type);

    const address = URL.createObjectURL(documentBlob);
    if (!opensWindow || !window.open(address)) downloadFromUrl(address, file.name);
    setTimeout(() => URL.revokeObjectURL(address), 60_000);
    return true;
  }
}

/**
 * Whether the app runs as an installed phone app. Reads a global object, so that browsers needn't load the Capacitor
 * library.
 */
function isNativeApp(): boolean {
  const { Capacitor } = window as { Capacitor?: { isNativePlatform?(): boolean } };
  return !!Capacitor?.isNativePlatform?.();
}

/** Also used instead of a new window that the browser has blocked, for example after a slow reply. */
function downloadFromUrl(address: string, fileName: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = fileName;
  link.click();
}
