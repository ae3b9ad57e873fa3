import { FileOpener } from '@capacitor-community/file-opener';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { readAsBase64 } from './document';

/** Saves a file in the phone app's data folder, and returns its URI. Replaces a file with the same name. */
export async function saveFileOnPhone(file: Blob, fileName: string): Promise<string> {
  const directory = Capacitor.getPlatform() === 'ios' ? Directory.Data : Directory.External;
  const { uri } = await Filesystem.writeFile({
    path: fileName,
    data: await readAsBase64(file),
    directory,
  });
  return uri;
}

export async function openFileOnPhone(fileUri: string, contentType: string): Promise<void> {
  await FileOpener.open({ filePath: fileUri, contentType });
}
