import { toSafeFileName } from './document';

/** Saves a document in the phone app's data folder and opens it. Returns whether that worked. */
export async function fileViewer(file: Blob, fileName: string, mimeType: string): Promise<boolean> {
  const { openFileOnPhone, saveFileOnPhone } = await import('./phone-files');
  let currentAction = 'writing';
  try {
    const fileUri = await saveFileOnPhone(file, toSafeFileName(fileName));
    currentAction = 'opening';
    await openFileOnPhone(fileUri, mimeType);
    return true;
  } catch {
    console.error(`Error ${currentAction} ${mimeType} file`);
    return false;
  }
}

/** Opens a PDF from assets/pdf in the phone app. Returns whether that worked. */
export async function viewDownload(fileName: string): Promise<boolean> {
  const { openFileOnPhone, saveFileOnPhone } = await import('./phone-files');
  const safeFileName = toSafeFileName(fileName);
  let currentAction = 'checking';
  try {
    const reply = await fetch(`assets/pdf/${encodeURIComponent(safeFileName)}`);
    if (!reply.ok) throw reply.status;
    currentAction = 'copying';
    const fileUri = await saveFileOnPhone(await reply.blob(), safeFileName);
    currentAction = 'opening';
    await openFileOnPhone(fileUri, 'application/pdf');
    return true;
  } catch {
    console.error(`Error ${currentAction} pdf file`);
    return false;
  }
}
