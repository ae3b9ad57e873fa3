import { FileOpener } from '@capacitor-community/file-opener';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { readAsBase64 } from './document';

/** Writes a file into the app's data folder, over any file of the same name, and returns its address. */
export async function writeOnPhone(file: Blob, name: string): Promise<string> {
  const directory = Capacitor.getPlatform() === 'ios' ? Directory.Data : Directory.External;
  const { uri } = await Filesystem.writeFile({
    path: name,
    data: await readAsBase64(file),
    directory,
  });
  return uri;
}

export async function openOnPhone(address: string, contentType: string): Promise<void> {
  await FileOpener.open({ filePath: address, contentType });
}
