/** A file that somebody chose, as the back ends take it. */
export interface ChosenFile {
  name: string;
  /** Base64 */
  data: string;
}

/** The text after the last dot, in small letters. */
export function endingOf(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1 || name.length).toLowerCase();
}

/** Only pictures and PDF: anything else could run as a page of the app, beside the seller's session. */
export function documentType(name: string): string {
  const ending = endingOf(name);
  return ['png', 'jpg', 'jpeg'].includes(ending) ? `image/${ending}` : 'application/pdf';
}

/** Without folders and without characters that file systems reserve. */
export function safeFileName(name: string): string {
  const own = name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);
  return own.replace(/[\x00-\x1f<>:"|?*]/g, '_').replace(/^\.+/, '') || 'document';
}

/** Throws when the text is no Base64. */
export function documentFrom({ name, data }: ChosenFile): Blob {
  const bytes = Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0));
  return new Blob([bytes], { type: documentType(name) });
}

export async function asBase64(file: Blob): Promise<string> {
  const address = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  return address.slice(address.indexOf(',') + 1);
}
