/** A file that somebody chose, as the back ends take it. */
export interface ChosenFile {
  name: string;
  /** Base64 */
  data: string;
}

/** The text after the last dot, in small letters. */
export function fileEnding(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1 || name.length).toLowerCase();
}

const PICTURES = ['png', 'jpg', 'jpeg', 'gif'];
const OFFICE = 'application/vnd.openxmlformats-officedocument';
/** What no browser shows. Phones choose by the type which app opens it. */
const OTHER_KINDS = new Map([
  ['csv', 'text/csv'],
  ['doc', 'application/msword'],
  ['docx', `${OFFICE}.wordprocessingml.document`],
  ['ini', 'text/plain'],
  ['jpe', 'image/jpeg'],
  ['ppt', 'application/vnd.ms-powerpoint'],
  ['pptx', `${OFFICE}.presentationml.presentation`],
  ['text', 'text/plain'],
  ['tif', 'image/tiff'],
  ['tiff', 'image/tiff'],
  ['txt', 'text/plain'],
  ['xls', 'application/vnd.ms-excel'],
  ['xlsx', `${OFFICE}.spreadsheetml.sheet`],
  ['xps', 'application/vnd.ms-xpsdocument'],
]);
/** For back ends that take more than pictures and PDF. */
export const ALL_ENDINGS: readonly string[] = ['pdf', ...PICTURES, ...OTHER_KINDS.keys()];

/** "JPG, PNG or PDF" */
export function formatsInWords(endings: readonly string[]): string {
  const names = endings.filter((ending) => ending !== 'jpeg').map((ending) => ending.toUpperCase());
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(names);
}

export function isPicture(name: string): boolean {
  return PICTURES.includes(fileEnding(name));
}

/** Else it can only be saved. Browsers on phones often show no PDF. */
export function canBeShown(name: string): boolean {
  if (isPicture(name)) return true;
  return !OTHER_KINDS.has(fileEnding(name)) && navigator.pdfViewerEnabled !== false;
}

/** What is shown is a picture or PDF: anything else could run as a page of the app, beside the seller's session. */
export function documentType(name: string): string {
  const ending = fileEnding(name);
  return isPicture(name) ? `image/${ending}` : (OTHER_KINDS.get(ending) ?? 'application/pdf');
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
