import { inject, Injectable } from '@angular/core';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';
import { Globals } from '../session/globals';
import { asBase64, canBeShown, ChosenFile, documentFrom, fileEnding, isPicture } from './document';
import { fileViewer, viewDownload } from './phone';
import { smallerPicture } from './picture';

const MEGABYTE = 1024 * 1024;
const LARGEST_PICTURE = 2 * MEGABYTE;
const CANNOT_OPEN = "The document can't be opened";
const refusal = (message: string): Outcome<never> => ({ ok: false, messages: [message] });

/** Documents as the customer hands them over, on a phone and in a browser. */
@Injectable({ providedIn: 'root' })
export class FilesService {
  private readonly messages = inject(MessageService);
  private readonly globals = inject(Globals);

  /** Takes a chosen file if the back end accepts it. Large pictures are scaled down. */
  async read(
    file: File,
    mostMegabytes = Infinity,
    endings = this.usualEndings(),
  ): Promise<Outcome<ChosenFile>> {
    if (!endings.includes(fileEnding(file.name))) {
      const list = new Intl.ListFormat('en-GB').format(endings.map((ending) => `.${ending}`));
      return refusal(`Allowed File Formats are ${list}`);
    }
    const most = mostMegabytes * MEGABYTE;
    let { name } = file;
    let content: Blob = file;
    try {
      if (isPicture(name) && file.size > Math.min(most, LARGEST_PICTURE)) {
        content = await smallerPicture(file, Math.min(most, LARGEST_PICTURE));
        name = name.replace(/\.\w+$/, '.jpg');
      }
      if (content.size > most) {
        return refusal(
          `Choose a file of up to ${mostMegabytes} MB, or use a photo of the document`,
        );
      }
      const data = await asBase64(content);
      return data ? { ok: true, value: { name, data } } : refusal('This file is empty');
    } catch {
      return refusal("We can't read this file. Choose another file");
    }
  }

  /** Of pictures and PDF */
  usualEndings(): readonly string[] {
    return [...this.globals.IMAGE_FILE_EXTENSION, ...this.globals.PDF_FILE_EXTENSION];
  }

  /** Shows a document. What it is opened as follows from its name; without a dot it is a PDF. */
  async open(data: string, name = 'PolicyDocument.pdf'): Promise<void> {
    await this.handOut({ data, name }, { inWindow: canBeShown(name) });
  }

  /** Keeps the name of a document, which a window would lose. */
  async download(data: string, name: string): Promise<void> {
    await this.handOut({ data, name }, { inWindow: false });
  }

  /** Shows a PDF document that came with the app. */
  async openOwn(name: string): Promise<void> {
    if (!onPhone()) window.open(`assets/pdf/${encodeURIComponent(name)}`);
    else if (!(await viewDownload(name))) this.messages.show(CANNOT_OPEN);
  }

  private async handOut(file: ChosenFile, { inWindow }: { inWindow: boolean }): Promise<void> {
    if (file.data && !(await this.show(file, inWindow))) this.messages.show(CANNOT_OPEN);
  }

  private async show(file: ChosenFile, inWindow: boolean): Promise<boolean> {
    let document: Blob;
    try {
      document = documentFrom(file);
    } catch {
      return false;
    }
    if (onPhone()) return fileViewer(document, file.name, document.type);

    const address = URL.createObjectURL(document);
    if (!inWindow || !window.open(address)) download(address, file.name);
    setTimeout(() => URL.revokeObjectURL(address), 60_000);
    return true;
  }
}

/** The phone's bridge is there before the app starts; asking it needs no part of the library. */
function onPhone(): boolean {
  const { Capacitor } = window as { Capacitor?: { isNativePlatform?(): boolean } };
  return !!Capacitor?.isNativePlatform?.();
}

/** For browsers that open no new window once a reply had to be waited for. */
function download(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
