import { safeFileName } from './document';

/** Puts a document into the app's folder and opens it. Tells whether it was opened. */
export async function fileViewer(file: Blob, fileName: string, mimeType: string): Promise<boolean> {
  const { openOnPhone, writeOnPhone } = await import('./phone-files');
  let action = 'writing';
  try {
    const address = await writeOnPhone(file, safeFileName(fileName));
    action = 'opening';
    await openOnPhone(address, mimeType);
    return true;
  } catch {
    console.error(`Error ${action} ${mimeType} file`);
    return false;
  }
}

/** Opens a PDF document that came with the app. */
export async function viewDownload(fileName: string): Promise<boolean> {
  const { openOnPhone, writeOnPhone } = await import('./phone-files');
  const name = safeFileName(fileName);
  let action = 'checking';
  try {
    const reply = await fetch(`assets/pdf/${encodeURIComponent(name)}`);
    if (!reply.ok) throw reply.status;
    action = 'copying';
    const address = await writeOnPhone(await reply.blob(), name);
    action = 'opening';
    await openOnPhone(address, 'application/pdf');
    return true;
  } catch {
    console.error(`Error ${action} pdf file`);
    return false;
  }
}
