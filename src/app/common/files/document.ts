/** A file that somebody chose, as the back ends take it. */
export interface ChosenFile {
  name: string;
  /** Base64 */
  data: string;
}

/** The text after the last dot, in small letters. */
export function fileExtension(name: string): string {
  return name.slice(name.lastIndexOf('.') + 1 || name.length).toLowerCase();
}

const PICTURE_EXTENSIONS = ['png', 'jpg', 'jpeg', 'gif'];
const OFFICE_MIME_PREFIX = 'application/vnd.openxmlformats-officedocument';
/** What no browser shows. Phones choose by the type which app opens it. */
const UNVIEWABLE_TYPES = new Map([
  ['csv', 'text/csv'],
  ['doc', 'application/msword'],
  ['docx', `${OFFICE_MIME_PREFIX}.wordprocessingml.document`],
  ['ini', 'text/plain'],
  ['jpe', 'image/jpeg'],
  ['ppt', 'application/vnd.ms-powerpoint'],
  ['pptx', `${OFFICE_MIME_PREFIX}.presentationml.presentation`],
  ['text', 'text/plain'],
  ['tif', 'image/tiff'],
  ['tiff', 'image/tiff'],
  ['txt', 'text/plain'],
  ['xls', 'application/vnd.ms-excel'],
  ['xlsx', `${OFFICE_MIME_PREFIX}.spreadsheetml.sheet`],
  ['xps', 'application/vnd.ms-xpsdocument'],
]);
/** For back ends that take more than pictures and PDF. */
export const ALL_EXTENSIONS: readonly string[] = [
  'pdf',
  ...PICTURE_EXTENSIONS,
  ...UNVIEWABLE_TYPES.keys(),
];

/** "JPG, PNG or PDF" */
export function fileFormatsText(extensions: readonly string[]): string {
  const formats = extensions
    .filter((extension) => extension !== 'jpeg')
    .map((extension) => extension.toUpperCase());
  return new Intl.ListFormat('en-GB', { type: 'disjunction' }).format(formats);
}

export function isPicture(name: string): boolean {
  return PICTURE_EXTENSIONS.includes(fileExtension(name));
}

/** Else it can only be saved. Browsers on phones often show no PDF. */
export function canShowInBrowser(name: string): boolean {
  if (isPicture(name)) return true;
  return !UNVIEWABLE_TYPES.has(fileExtension(name)) && navigator.pdfViewerEnabled !== false;
}

/** What is shown is a picture or PDF: anything else could run as a page of the app, beside the seller's session. */
export function mimeTypeOf(name: string): string {
  const extension = fileExtension(name);
  return isPicture(name)
    ? `image/${extension}`
    : (UNVIEWABLE_TYPES.get(extension) ?? 'application/pdf');
}

/** Without folders and without characters that file systems reserve. */
export function safeFileName(name: string): string {
  const baseName = name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);
  return baseName.replace(/[\x00-\x1f<>:"|?*]/g, '_').replace(/^\.+/, '') || 'document';
}

/** Throws when the text is no Base64. */
export function toBlob({ name, data }: ChosenFile): Blob {
  const bytes = Uint8Array.from(atob(data), (letter) => letter.charCodeAt(0));
  return new Blob([bytes], { type: mimeTypeOf(name) });
}

export async function readAsBase64(file: Blob): Promise<string> {
  const dataUrl = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  return dataUrl.slice(dataUrl.indexOf(',') + 1);
}
